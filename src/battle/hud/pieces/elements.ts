import type { AttributeComp } from '#battle/comps/AttributeComp'
import { InViewKnowColor } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { FallKnowFive } from '#battle/define/BattleEnums'
import type { Id } from '#battle/define/snapshot'
import { RoleType } from '#common/define/Enums'

/** Whether the viewer was told a human's element or has worked it out. A new ghost is taught it when the human before this one falls. */
export function viewerKnowsElement({ preFallDownKnowFive }: AttributeComp, userID: Id): boolean {
  if (CombatApi.battleProxy.getRoleInfo(CombatApi.viewOwnerUserId)?.getFiveElemId(userID)) return true
  return CombatApi.viewEntity?.roleType === RoleType.GHOST && preFallDownKnowFive === FallKnowFive.knowShow && !InViewKnowColor()
}
