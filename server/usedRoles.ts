/** The role and skin with which a player goes into battles, for each camp. */
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { rowOf } from '#server/battle/rowOf'
import { updateRole, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

const campOf = (roleID: unknown) => String(rowOf('role', Number(roleID))?.type)

function objectionTo(player: Player, { roleID, skinID }: Body): Reply | undefined {
  return player.userInfo.roleData[Number(roleID)]?.skins[Number(skinID)] ? undefined : refuse('尚未拥有该角色或皮肤')
}

/** The role becomes that of its camp, and wears the skin. */
export function useRole(player: Player, request: Body, game: Game): Reply | undefined {
  const objection = objectionTo(player, request)
  if (objection) return objection
  const used = { roleID: Number(request.roleID), skinID: Number(request.skinID) }
  // The account is updated first: a role book that hears of the role before that would return to the skin that was in use.
  updateUser(player, { useRole: { ...player.userInfo.useRole, [campOf(used.roleID)]: used, last: used } }, game)
  updateRole(player, used.roleID, { useSkinID: used.skinID }, game)
}

/** A role that is in use takes its new skin into the next battle. */
export function wearSkin(player: Player, request: Body, game: Game): Reply | undefined {
  const roleID = Number(request.roleID)
  if (player.userInfo.useRole[campOf(roleID)]?.roleID === roleID) return useRole(player, request, game)
  const objection = objectionTo(player, request)
  if (!objection) updateRole(player, roleID, { useSkinID: Number(request.skinID) }, game)
  return objection
}
