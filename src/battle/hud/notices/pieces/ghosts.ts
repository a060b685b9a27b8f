/*
 * Measures how near the closest ghost is by walking the linked list of role nodes. The caller's
 * predicate decides which ghosts are left out; `raisesNoWarning` has the form of such a predicate.
 */
import { RoleNode } from '#battle/comps/nodes'
import type { StatusComp } from '#battle/comps/StatusComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { StatusDefine } from '#common/define/StatusDefine'

/** To the nearest ghost that isn't hidden; Infinity without one. */
export function squaredDistanceToGhost(from: CoreEntity, isHidden: (statuses: StatusComp) => boolean): number {
  // Larger than any distance, so without a match a test such as `nearest < limit` simply fails.
  let nearest = Number.POSITIVE_INFINITY
  for (let node = CombatApi.creator.getNodeList(RoleNode).head; node; node = node.next) {
    const { subType, statusComp, positionComp } = node.entity
    // The predicate needs a status component, so a ghost without one is left out too.
    if (subType !== EntitySubType.Ghost || !statusComp || isHidden(statusComp)) continue
    nearest = Math.min(nearest, CombatMath.getDistance(from.positionComp, positionComp))
  }
  return nearest
}

/**
 * Either of the two rules is enough.
 */
export function raisesNoWarning(statuses: StatusComp): boolean {
  return statuses.hasClientRuleType(StatusDefine.STATUS_TYPE_SKILL_YIRONG) || statuses.hasClientRuleType(StatusDefine.STATUS_NO_SHOW_DANGERWARN)
}
