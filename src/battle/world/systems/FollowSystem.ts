/*
 * A follower with a target first takes over its visibility, then alpha and angle if wanted, and
 * then its place, with the offset added. With a delay, the place comes from the target's recorded
 * moves instead of its current position.
 */
import { FollowNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { MustVisible } from '#battle/define/BattleEnums'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { passedTime } from '#common/BattleTime'
import { StatusDefine } from '#common/define/StatusDefine'

/** Moves followers to their targets, and removes them when the target was removed. */
export class FollowSystem extends NodeSystem<FollowNode> {
  protected readonly nodeClass = FollowNode

  protected updateNode({ entity, followComp: follow, positionComp: position }: FollowNode): void {
    const { target, followTarget: at, followDis } = follow
    if (!target) {
      // An effect that is already ending stays where it is, so that `EffectSystem` can play its
      // end and remove it.
      if (!entity.effectComp?.willEnd) this.engine.removeEntity(entity)
      return
    }
    const { displayComp: display, visibleComp: visible } = entity
    // With `flowVisible` the result overrides the follower's visibility. Otherwise it is one flag,
    // with the `FollowComp` as its key.
    if (visible && follow.flowVisible) visible.mustVisible = isShown(entity, target) ? MustVisible.Shown : MustVisible.Hidden
    else visible?.visibleBool.setFlagValue(follow, !isHiddenByTarget(entity, target))
    if (display && followDis) {
      display.isUseAlpha = follow.flowAlpha
      if (follow.flowAlpha) display.mustAlpha = followDis.alpha
      if (follow.flowAngle) display.mustAngle = followDis.angle
    }
    if (follow.flowDelayTime <= 0) {
      position.moveTo(at.sceneX + follow.disX, at.sceneY + follow.disY)
      return
    }
    const past = at.getMoveData(passedTime() - follow.flowDelayTime)
    // If no move is recorded for that time, the follower keeps its place.
    if (past) position.moveTo(past.x + follow.disX, past.y + follow.disY)
  }
}

function isShown(follower: CoreEntity, target: CoreEntity): boolean {
  return target.visibleComp?.visible !== false && !follower.effectComp?.isResting && !isHiddenByTarget(follower, target)
}

/** Whether a status of the target hides its effects from this viewer. */
function isHiddenByTarget({ effectComp: effect }: CoreEntity, { statusComp: statuses, attributeComp: attributes, camp }: CoreEntity): boolean {
  if (!effect) return false
  if (effect.typeData.followInfloorHide && attributes?.hurtInfloor) return true
  if (!statuses || effect.typeData.ignoreStateVisible) return false
  if (statuses.hasClientRuleType(StatusDefine.STATUS_TYPE_HIDE_FLOWW_EFFECT_ALL)) return true
  // Unlike the status above, this one hides the effect just from viewers of another camp.
  return statuses.hasClientRuleType(StatusDefine.STATUS_TYPE_HIDE_FLOWW_EFFECT) && camp !== CombatApi.viewEntity?.camp
}
