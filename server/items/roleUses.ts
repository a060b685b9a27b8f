/** Items that raise roles. Their experience doesn't count towards the week's limit, which is the battles'. */
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { isCount } from '#server/belongings'
import type { ItemUse, Usage } from '#server/items/uses'
import { isAtTopLevel, ownedRole, raiseRole, withExp } from '#server/roleLevels'
import { rowOf } from '#server/tables'

const NOT_OWNED = '尚未拥有该角色'

/** How the items are shared out: all to one role, which is the item's own if it has one, or split among several. */
function sharesOf({ row, amount, request }: Usage): Body[] {
  const { selectRoleIDs, roleID } = request
  if (row.useArg?.roleID || !selectRoleIDs) return [{ roleID: row.useArg?.roleID ?? roleID, amount }]
  return selectRoleIDs.filter((share) => share.amount !== 0)
}

export const giveExp: ItemUse = (usage) => {
  const { player, row, amount, game } = usage
  const shares = sharesOf(usage)
  if (!shares.every((share) => isCount(share.amount)) || shares.reduce((sum, share) => sum + share.amount, 0) !== amount) return refuse('参数错误')
  for (const { roleID } of shares) {
    const role = ownedRole(player, roleID, game)
    if (!role) return refuse(NOT_OWNED)
    if (isAtTopLevel(role)) return refuse('该角色等级已达上限')
    if (row.useArg?.roleType && row.useArg.roleType !== rowOf('role', role.id)?.type) return refuse('该角色不能使用这件物品')
  }
  for (const share of shares) {
    const role = player.userInfo.roleData[share.roleID]
    raiseRole(player, role.id, withExp(role, Number(row.exp) * share.amount), game)
  }
  return undefined
}

/** The receiver rises to the card's level; the giver only has to be there already. */
export const copyLevel: ItemUse = ({ player, row, amount, request, game }) => {
  const { level } = row.judgeArg
  const [giver, receiver] = [request.roleID, request.copyRoleID].map((id) => ownedRole(player, id, game))
  if (!giver || !receiver) return refuse(NOT_OWNED)
  if (amount !== 1 || giver.level < level || receiver.level >= level) return refuse('角色等级不符合复制条件')
  return raiseRole(player, receiver.id, { level, exp: 0 }, game)
}
