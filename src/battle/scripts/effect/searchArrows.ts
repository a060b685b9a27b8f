/** Arrows at a role's feet that point at the nearest thing of some kind. */

import { COFFER_STAGES } from '#battle/comps/BoxComp'
import { RenderNode } from '#battle/comps/nodes'
import type { PositionComp } from '#battle/comps/PositionComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { EntityType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { Compass } from '#battle/scripts/Compass'
import { EffectScript, setTransparent } from '#battle/scripts/effect/EffectScript'
import { Needle, skeletonOf } from '#battle/scripts/pointing'

/** Hidden while the viewed role is busy, if there is no target, and within `distance` of the target, which is squared. */
abstract class GuideArrow<Param> extends EffectScript<Param & { distance?: number }> {
  private readonly needle = new Needle()

  protected abstract isWanted(entity: CoreEntity): boolean

  protected override step(): boolean {
    const target = CombatApi.viewEntity?.roleActionComp?.isActing ? undefined : this.findTarget()
    setTransparent(this.m_pEntity, 'guide_arrow', !target)
    if (target) this.needle.point(skeletonOf(this.m_pEntity), target, this.m_pEntity.positionComp)
    return false
  }

  protected override release(): void {
    this.needle.release()
  }

  private findTarget(): PositionComp | undefined {
    let nearest: PositionComp | undefined
    let least = Number.POSITIVE_INFINITY
    for (let node = this.m_pCreator.getNodeList(RenderNode).head; node; node = node.next) {
      if (!this.isWanted(node.entity)) continue
      const squaredDistance = CombatMath.getDistance(this.m_pEntity.positionComp, node.positionComp)
      if (squaredDistance >= least) continue
      least = squaredDistance
      nearest = node.positionComp
    }
    return least < (this.m_pParam.distance ?? 0) ? undefined : nearest
  }
}

/** Points to the nearest entity of a type. */
class effect_1006 extends GuideArrow<{ type: EntityType }> {
  protected isWanted(entity: CoreEntity): boolean {
    return entity.type === this.m_pParam.type
  }
}

/** Points to the nearest coffer that one of the player's keys can still open. */
class effect_1007 extends GuideArrow<unknown> {
  protected isWanted({ boxComp: box, key }: CoreEntity): boolean {
    const { battleProxy } = CombatApi
    return !!box && box.openCount < COFFER_STAGES && battleProxy.getCofferboxIdList().includes(key) && !!battleProxy.getMyRoleInfo()?.hasKeyColor(box.color)
  }
}

/** A compass to the nearest role of a camp. */
class effect_2004 extends EffectScript<{ selfCamp?: number }> {
  private compass: Compass | undefined

  protected override step(): boolean {
    this.compass ??= new Compass(this.m_pEntity, this.m_pParam.selfCamp)
    this.compass.update(this.m_pEntity, this.source)
    return false
  }

  protected override release(): void {
    this.compass?.release()
  }
}

registerScripts({ effect_1006, effect_1007, effect_2004 })
