/** Steps that set what the player's hero has to do, and what he reads when he does something else. */
import type { GuideComp } from '#battle/comps/GuideComp'
import { CombatApi } from '#battle/context/CombatApi'
import { heroOf, playerOf } from '#battle/extras/guide/actors'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'

/** `type` of `setForbitDesc` for items. Any other value is about moving. */
const ABOUT_ITEMS = 1

/** The tasks of the player's hero. Returns undefined if the role that the step names has no hero. */
function guideFor({ guideUid }: DirectorStep): GuideComp | undefined {
  return playerOf(guideUid) && !heroOf(guideUid) ? undefined : CombatApi.controlEntity?.guideComp
}

export function setGuidePointDistance(step: DirectorStep): void {
  const guide = guideFor(step)
  if (guide) guide.guidePointDiatance = { posX: 0, posY: 0, distance: 0, ...step }
}

export function setMoveToArea(step: DirectorStep): void {
  const guide = guideFor(step)
  if (guide) guide.guideArea = { posX: 0, posY: 0, width: 0, height: 0, ...step }
}

export function removeMoveToArea(step: DirectorStep): void {
  const guide = guideFor(step)
  if (guide) guide.guideArea = null
}

export function setForbitDesc({ guideUid, type, desc }: DirectorStep): void {
  const guide = heroOf(guideUid)?.guideComp
  if (guide) guide[type === ABOUT_ITEMS ? 'forbitUseItemDesc' : 'forbitMoveDesc'] = desc === 'remove' ? '' : (desc ?? '')
}

export function setTrapData({ guideId, data }: DirectorStep): void {
  const guide = heroOf(guideId)?.guideComp
  if (guide) guide.trapData = data ?? null
}
