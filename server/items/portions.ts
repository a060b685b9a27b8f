/** What a request names of the bag, checked before anything is taken. */
import type { Body } from '#server/answers'
import { findItem, isCount } from '#server/belongings'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import type { Row } from '#server/tables'
import { rowOf } from '#server/tables'

export const NOT_ENOUGH = '物品数量不足'

/** An amount of one entry of the bag. */
export interface Portion {
  item: Body
  row: Row<'item'>
  amount: number
}

export function portionOf(player: Player, { rid, amount }: Request): Portion | undefined {
  const item = findItem(player, rid)
  const row = rowOf('item', item?.id)
  return item && row && isCount(amount) && amount <= item.amount ? { item, row, amount } : undefined
}

/** Nothing unless the player has all of them and names each entry once. */
export function portionsOf(player: Player, itemList: readonly Request[] = []): Portion[] | undefined {
  if (itemList.length === 0) return undefined
  const portions = itemList.flatMap((wanted) => portionOf(player, wanted) ?? [])
  return new Set(portions.map(({ item }) => item)).size === itemList.length ? portions : undefined
}

export function countOf(portions: readonly Portion[]): number {
  return portions.reduce((sum, { amount }) => sum + amount, 0)
}
