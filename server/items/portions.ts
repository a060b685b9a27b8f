/** What a request names of the bag, checked before anything is taken. */
import type { Body } from '#server/answers'
import { changeAmount, findItem } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Row } from '#server/tables'
import { rowOf } from '#server/tables'

export const NOT_ENOUGH = '物品数量不足'

/** An amount of one entry of the bag. */
export interface Portion {
  item: Body
  row: Row<'item'>
  amount: number
}

export function isCount(amount: unknown): amount is number {
  return Number.isSafeInteger(amount) && Number(amount) > 0
}

export function portionOf(player: Player, { rid, amount }: Body): Portion | undefined {
  const item = findItem(player, rid)
  const row = rowOf('item', item?.id)
  return item && row && isCount(amount) && amount <= item.amount ? { item, row, amount } : undefined
}

/** Nothing unless the player has all of them and names each entry once. */
export function portionsOf(player: Player, itemList: unknown): Portion[] | undefined {
  if (!Array.isArray(itemList) || itemList.length === 0) return undefined
  const portions = itemList.flatMap((wanted) => portionOf(player, wanted ?? {}) ?? [])
  return new Set(portions.map(({ item }) => item)).size === itemList.length ? portions : undefined
}

export function countOf(portions: readonly Portion[]): number {
  return portions.reduce((sum, { amount }) => sum + amount, 0)
}

/** Over all entries of the bag. */
export function amountHeld(player: Player, id: number): number {
  return player.userInfo.packData.reduce((sum: number, item: Body) => sum + (item.id === id ? item.amount : 0), 0)
}

/** From as many entries as it takes, beginning with `first`. The caller has seen that there are enough. */
export function takeItems(player: Player, id: number, amount: number, game: Game, first?: Body): void {
  const others: Body[] = player.userInfo.packData.filter((item: Body) => item.id === id && item !== first)
  let left = amount
  for (const item of first ? [first, ...others] : others) {
    const taken = Math.min(left, item.amount)
    if (taken > 0) changeAmount(player, item, -taken, game)
    left -= taken
  }
}
