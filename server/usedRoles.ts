/** The role and skin with which a player goes into battles, for each camp. */
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { least } from '#server/battle/points'
import { isOwned, updateRole, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { rowOf } from '#server/tables'

const firstSkinOf = (roleID: number): number => rowOf('role', roleID)?.skinList[0]
/** The skin that the player has chosen for the role, while he owns it. */
const skinOf = ({ id, skins, useSkinID }: Body, game: Game): number => (isOwned(skins[useSkinID], game) ? useSkinID : firstSkinOf(id))
const campOf = (roleID: unknown) => String(rowOf('role', Number(roleID))?.type)

/** His seat in a room, which he also keeps while he is in the lobby. */
const seatOf = (player: Player, game: Game) => game.rooms.of(player)?.members.get(player)

const highestOf = (roles: readonly Body[]) => least(roles, ({ level }) => -level)

export function canWear(player: Player, { roleID, skinID }: Pick<Request, 'roleID' | 'skinID'>, game: Game): boolean {
  const role: Body | undefined = player.userInfo.roleData[Number(roleID)]
  return isOwned(role, game) && isOwned(role?.skins[Number(skinID)], game)
}

function objectionTo(player: Player, wanted: Request, game: Game): Reply | undefined {
  return canWear(player, wanted, game) ? undefined : refuse('尚未拥有该角色或皮肤')
}

/** The role becomes that of its camp, and wears the skin. `isLast`: the lobby shows it, and it leads into rooms. */
export function useRole(player: Player, request: Request, game: Game, isLast = true): Reply | undefined {
  const objection = objectionTo(player, request, game)
  if (objection) return objection
  const { roleID = 0, skinID = 0 } = request
  const used = { roleID, skinID }
  const { useRole: inUse } = player.userInfo
  // The account is updated first. If the role book got the role's change before that, it would select the old skin again.
  updateUser(player, { useRole: { ...inUse, [campOf(roleID)]: used, last: isLast ? used : inUse.last } }, game)
  updateRole(player, used.roleID, { useSkinID: used.skinID }, game)
  if (String(seatOf(player, game)?.camp) === campOf(roleID)) game.rooms.of(player)?.takeRole(player, used)
}

/** A role that is in use takes its new skin into the next battle. */
export function wearSkin(player: Player, request: Request, game: Game): Reply | undefined {
  const { roleID = 0, skinID } = request
  const { useRole: inUse } = player.userInfo
  if (inUse[campOf(roleID)]?.roleID === roleID) return useRole(player, request, game, inUse.last?.roleID === roleID)
  const objection = objectionTo(player, request, game)
  if (objection) return objection
  updateRole(player, roleID, { useSkinID: skinID }, game)
  if (seatOf(player, game)?.roleID === roleID) game.rooms.of(player)?.takeRole(player, { roleID, skinID })
}

/** What was owned for a time and has run out is no longer worn, also on a seat: a role's first skin takes the place of another, and the highest role of its camp that of the role. */
export function takeOffExpired(player: Player, game: Game): void {
  const { roleData, useRole: inUse } = player.userInfo
  const owned = Object.values<Body>(roleData).filter((role) => isOwned(role, game))
  const expired = Object.entries<Body>(inUse).filter(([, used]) => !canWear(player, used, game))
  const instead = expired.flatMap(([place, { roleID }]) => {
    const next = owned.find(({ id }) => id === roleID) ?? highestOf(owned.filter(({ id }) => campOf(id) === campOf(roleID)))
    return next ? [[place, { roleID: next.id, skinID: skinOf(next, game) }]] : []
  })
  if (instead.length > 0) updateUser(player, { useRole: { ...inUse, ...Object.fromEntries(instead) } }, game)
  // While it is 1, the client counts what the role wears as worn. The role is owned again if the clock of this computer was ahead.
  for (const role of Object.values<Body>(roleData)) {
    const canUse = Number(isOwned(role, game))
    if (role.canUse !== canUse) updateRole(player, role.id, { canUse }, game)
  }
  for (const { id, skins, useSkinID } of owned) if (useSkinID && !isOwned(skins[useSkinID], game)) updateRole(player, id, { useSkinID: firstSkinOf(id) }, game)
  const seat = seatOf(player, game)
  const taken = instead.find(([camp]) => camp === String(seat?.camp) && inUse[String(camp)].roleID === seat?.roleID)
  if (taken) game.rooms.of(player)?.takeRole(player, taken[1] as Body)
}
