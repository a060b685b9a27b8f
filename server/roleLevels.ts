/** How roles rise: by experience, or straight to a level. */
import { RoleType } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { isOwned, updateRole, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rowOf, rows } from '#server/tables'

/** Experience from that level to the next; endless at the top. */
function costOf(roleID: number, level: number): number {
  return (level < (rowOf('role', roleID)?.maxLevel ?? 0) && rowOf('roleLevelUpExp', level)?.levelUpExp) || Number.POSITIVE_INFINITY
}

export function isAtTopLevel({ id, level }: Body): boolean {
  return costOf(id, level) === Number.POSITIVE_INFINITY
}

/** Level and experience of a role's record after this gain. */
export function withExp({ id, level: from, exp: had }: Body, gain: number): { level: number; exp: number } {
  let [level, exp] = [from, had + gain]
  while (exp >= costOf(id, level)) exp -= costOf(id, level++)
  return { level, exp }
}

/** Changes the role's record, with a sign if that opens a slot for equipment, and the account's highest levels. */
export function raiseRole(player: Player, id: number, fields: Body & { level: number }, game: Game): void {
  const before = player.userInfo.roleData[id].level
  const { level } = fields
  const camp = Number(rowOf('role', id)?.type)
  const slots = rows(camp === RoleType.HUMAN ? 'equipSlotHuman' : 'equipSlotGhost')
  const opensSlot = slots.some(({ roleLevel = 0 }) => before < roleLevel && roleLevel <= level)
  updateRole(player, id, opensSlot ? { ...fields, newSlot: 1 } : fields, game)
  const { maxRoleLevel, campMaxRoleLevel } = player.userInfo
  if (level <= campMaxRoleLevel[camp]) return
  updateUser(player, { maxRoleLevel: Math.max(maxRoleLevel, level), campMaxRoleLevel: { ...campMaxRoleLevel, [camp]: level } }, game)
}

/** The record of a role that the player owns now, for ever or for a time. */
export function ownedRole(player: Player, id: unknown, game: Game): Body | undefined {
  const role = player.userInfo.roleData[Number(id)]
  return isOwned(role, game) ? role : undefined
}
