import { ShowReasons } from '#battle/comps/ShowReasons'
import { CombatApi } from '#battle/context/CombatApi'
import type { ScenePlace } from '#battle/context/CombatMath'
import { MustVisible } from '#battle/define/BattleEnums'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import { Vector2 } from '#battle/geometry/Vector2'
import { MathUtil } from '#common/MathUtil'
import { MyBoolean } from '#common/MyBoolean'
import type { Vec2 } from '#platform/util/geometry'

type UserId = string | number

/** Whether the entity's display is shown, and the shape that must be in sight for that: a circle or a turning rectangle. */
export class VisibleComp extends BaseComponent {
  static override readonly field = 'visibleComp'

  /** Holds the reasons for hiding the entity. */
  readonly visibleBool = new MyBoolean(true)
  mustVisible = MustVisible.Free
  /** A new display stays hidden for this many updates of `VisibleSystem`. */
  delayShowFrame = 1
  /** The effect over a player in the hunting mode. */
  huntEyeEntityKey = ''

  /** The rectangle's corners, its pivot and its centre, relative to the entity. */
  localViewData: readonly Vec2[] | undefined = undefined
  viewPivot: Vec2 | undefined = undefined
  localViewCenterPoint: Vec2 | undefined = undefined
  /** The corners in scene coordinates, turned with the display. */
  rotatePointViewData: Vector2[] | undefined = undefined
  /** The turned centre, relative to the entity. */
  rotateViewCenterPoint: Vector2 | undefined = undefined
  /** Half the rectangle's diagonal. */
  boundsRadius = 0
  private radius = 0
  /** The place and angle of the last `updateShape`. NaN forces the next one. */
  private readonly shapeAt = { x: 0, y: 0, angle: Number.NaN }

  private readonly inScene = new ShowReasons()
  private readonly onMinimap = new ShowReasons()

  get visible(): boolean {
    return this.mustVisible === MustVisible.Free ? this.visibleBool.value : this.mustVisible === MustVisible.Shown
  }

  /** Above 0 for a round shape. */
  get viewRadius(): number {
    return this.radius
  }

  set viewRadius(radius: number) {
    this.radius = Number(radius) || 0
  }

  /** Gives the entity a rectangular shape, relative to its position. Without a pivot the rectangle doesn't turn. */
  setViewRect(left: number, top: number, width: number, height: number, pivot?: Vec2): void {
    this.localViewData = MathUtil.getPathAreaPoly({ x: left, y: top }, { x: left + width, y: top + height }).pointList
    this.localViewCenterPoint = { x: left + width / 2, y: top + height / 2 }
    this.viewPivot = pivot
    this.shapeAt.angle = Number.NaN
    this.boundsRadius = Math.hypot(width, height) / 2
  }

  addShowInScene(userId: UserId, reason: string): void {
    this.inScene.add(userId, reason)
  }

  delShowInScene(userId: UserId, reason: string): void {
    this.inScene.delete(userId, reason)
  }

  getShowInScene(userId: UserId): boolean {
    return this.inScene.hasAny(userId)
  }

  getShowInSceneByKey(userId: UserId, part: string): boolean {
    return this.inScene.hasPart(userId, part)
  }

  getShowInSceneByFlag(part: string): boolean {
    return this.inScene.anyUserHasPart(part)
  }

  addShowInSmallMap(userId: UserId, reason: string): void {
    this.onMinimap.add(userId, reason)
  }

  delShowInSmallMap(userId: UserId, reason: string): void {
    this.onMinimap.delete(userId, reason)
  }

  getShowInSmallMap(userId: UserId): boolean {
    return this.onMinimap.hasAny(userId)
  }

  getShowInSmallMapByFlag(part: string): boolean {
    return this.onMinimap.anyUserHasPart(part)
  }

  /** Brings a rectangular shape to the entity's place and to the angle of its display, in degrees. */
  updateShape({ sceneX, sceneY }: ScenePlace, { angle }: { readonly angle: number }): void {
    const { localViewData: corners, localViewCenterPoint: centre, shapeAt } = this
    if (!corners || !centre) return
    if (this.rotatePointViewData && shapeAt.x === sceneX && shapeAt.y === sceneY && shapeAt.angle === angle) return
    shapeAt.x = sceneX
    shapeAt.y = sceneY
    shapeAt.angle = angle
    this.rotatePointViewData ??= Array.from(corners, newPoint)
    for (let i = 0; i < corners.length; i++) {
      const corner = this.turn(corners[i], angle, this.rotatePointViewData[i])
      corner.set(corner.x + sceneX, corner.y + sceneY)
    }
    if (!this.viewPivot) return
    this.rotateViewCenterPoint ??= newPoint()
    this.turn(centre, angle, this.rotateViewCenterPoint)
  }

  removeHuntEye(): void {
    if (!this.huntEyeEntityKey) return
    CombatApi.creator?.removeEntityByGroup(this.huntEyeEntityKey)
    this.huntEyeEntityKey = ''
  }

  override dispose(): void {
    this.removeHuntEye()
    super.dispose()
  }

  /** Display angles run counter-clockwise. */
  private turn(point: Vec2, angle: number, out: Vector2): Vector2 {
    const pivot = this.viewPivot
    if (!pivot || angle === 0) return out.set(point.x, point.y)
    out.set(point.x - pivot.x, point.y - pivot.y).rotateAroundOrigin(MathUtil.deg2Rad(angle), true)
    return out.set(out.x + pivot.x, out.y + pivot.y)
  }
}

function newPoint(): Vector2 {
  return new Vector2()
}
