import { CombatApi } from '#battle/context/CombatApi'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { ECSEngine } from '#battle/ecs/ECSEngine'
import { HinderType, QuadTreeType } from '#battle/geometry/HinderType'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import { MathUtil } from '#common/MathUtil'

/** The rectangle around a box or a scene element that roles can't walk through. */
export class ObstacleComp extends BaseComponent {
  static override readonly field = 'obstacleComp'

  width = 0
  height = 0
  /** Roles with a smaller radius can walk through. */
  crossRange = 0
  private poly: PolyDefault | null = null

  override initComponent(engine: ECSEngine): void {
    super.initComponent(engine)
    this.place()
  }

  /** Puts the obstacle around the entity's present position. */
  place(): void {
    this.lift()
    const { x, y } = this.entity.positionComp!
    const { pointList } = MathUtil.getPathAreaPoly({ x: x - this.width / 2, y: y - this.height / 2 }, { x: x + this.width / 2, y: y + this.height / 2 })
    this.poly = CombatApi.meshMap.addHinder(pointList, HinderType.TABLE, CombatApi.sceneProxy.mapId, [QuadTreeType.DYNAMIC])
    if (this.crossRange) this.poly.crossRange = this.crossRange
  }

  override dispose(): void {
    // At the end of a battle, the whole mesh map is emptied anyway.
    if (!this.engine.isDisposed) this.lift()
    super.dispose()
  }

  private lift(): void {
    if (this.poly) CombatApi.meshMap.delHinder(this.poly.id)
    this.poly = null
  }
}
