/** What a notice may tell about the player it is from. */

import type { AttributeComp } from '#battle/comps/AttributeComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { Id } from '#battle/define/snapshot'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { RoleType } from '#common/define/Enums'

export interface Sender {
  role: BattleRoleInfo
  hero: AttributeComp
}

export function heroOf(role: BattleRoleInfo | undefined): AttributeComp | undefined {
  return role && CombatApi.creator.getEntity(role.heroUid)?.attributeComp
}

/** undefined for a player without a hero. */
export function senderOf(userId: Id): Sender | undefined {
  const role = CombatApi.battleProxy.getRoleInfo(userId)
  const hero = heroOf(role)
  return role && hero && { role, hero }
}

export function seatTitle({ role, hero }: Sender): string {
  return `${hero.index || role.index}号`
}

export function stateOf(sender: Sender | undefined): string {
  if (sender?.hero.isOver) return '(旁观)'
  return sender && sender.hero.hp <= 0 ? '(倒地)' : ''
}

export function elementName({ role }: Sender): string {
  return CombatDefine.FIVE_NAME[role.fiveElemId] ?? ''
}

/** True if the elements of all other humans are known, so that only one is left for this player. */
export function isElementDeduced({ role }: Sender): boolean {
  return CombatApi.battleProxy.roles.every((other) => other === role || other.roleType !== RoleType.HUMAN || heroOf(other)?.isElementExposed)
}
