import type { Body } from '#server/answers'
import { changeAmount, grant } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rowOf } from '#server/tables'

/** Material that has nothing left to raise or make is bought back, the whole stack at once. */
export function exchangeForMoney(player: Player, stack: Body, game: Game): void {
  const money = stack.amount * (rowOf('item', stack.id)?.exchangeMoney ?? 0)
  changeAmount(player, stack, -stack.amount, game)
  grant(player, { money }, game)
}
