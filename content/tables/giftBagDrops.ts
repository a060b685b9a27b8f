/** What the bags of equipment hold. Each drop has the id of its bag. */
import { ItemSubType, RoleType } from '#common/define/Enums'
import type { TableRow } from '#tables/tableColumns'
import { LEVEL_ODDS, roleBagOf, SKILL_BAGS } from './giftBags'
import items from './rows/item'
import roles from './rows/role'

type Piece = TableRow<'item'>

const BASE = { [RoleType.HUMAN]: ItemSubType.Dao, [RoleType.GHOST]: ItemSubType.Gui } as Record<number, ItemSubType>
const SKILL = { [RoleType.HUMAN]: ItemSubType.ShuFive, [RoleType.GHOST]: ItemSubType.ShuJudge } as Record<number, ItemSubType>

/**
 * Only levels with odds get in, so pieces of level 4 and 5 never drop, nor do items without a
 * level. Each piece carries the full figure of its level: 4002, of level 2, becomes [4002, 1, 25].
 */
function drop(dropID: number, isInside: (piece: Piece) => boolean) {
  const pieces = (items.rows as Piece[]).filter((piece) => piece.level <= LEVEL_ODDS.length && isInside(piece))
  return { dropID, dropItems: pieces.map(({ id, level }) => [id, 1, LEVEL_ODDS[level - 1]]) }
}

/**
 * Object.entries turns the camps into strings, hence Number(camp). The bag of a role adds to its
 * camp's base pieces the skill pieces that it owns.
 */
export const giftBagDrops = [
  ...Object.entries(SKILL_BAGS).map(([camp, id]) => drop(id, ({ subType }) => subType === BASE[Number(camp)])),
  ...(roles.rows as TableRow<'role'>[])
    .filter((role) => role.isShow)
    .map(({ id, type }) => drop(roleBagOf(id), ({ subType, owner }) => subType === BASE[type] || (subType === SKILL[type] && owner === id))),
]
