/** Checks for scripts that only run for one player, such as those that change the view. */

import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero, isViewedUser } from '#battle/context/player'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { LastingScript } from '#battle/scripts/LastingScript'

export function isOwnerInControl(entity: CoreEntity): boolean {
  return entity.ownerBattleUserId === CombatApi.controlEntity?.ownerBattleUserId
}

export function isOwnHeroInView(entity: CoreEntity): boolean {
  return checkIsMyControlHero(entity.key) && isViewedUser(entity.ownerBattleUserId)
}

/** Whether the entity has had this script since before the present table cell. */
export function hasEarlier({ scriptComp }: CoreEntity, name: string): boolean {
  const script = scriptComp?.getScript(name)
  return script instanceof LastingScript && script.isUnderWay
}
