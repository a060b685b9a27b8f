/** Decorations and titles that have run out. They are kept, because they aren't over yet if the clock of this computer was ahead. */
import type { Body } from '#server/answers'
import { isOwned } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

type Kind = 'frames' | 'titles'

function lapsedOf(player: Player, kind: Kind): Record<number, Body> {
  return player.part(`lapsed ${kind}`, () => ({}))
}

export function takeAway(player: Player, kind: Kind, id: number): void {
  const owned = player.userInfo[kind]
  lapsedOf(player, kind)[id] = owned[id]
  delete owned[id]
}

/** Gives back those whose time runs again, unless the player has got them anew, and returns their ids. */
export function giveBack(player: Player, kind: Kind, game: Game): number[] {
  const owned = player.userInfo[kind]
  const lapsed = lapsedOf(player, kind)
  const running = Object.keys(lapsed)
    .map(Number)
    .filter((id) => isOwned(lapsed[id], game))
  const returned = running.filter((id) => !owned[id])
  for (const id of returned) owned[id] = lapsed[id]
  for (const id of running) delete lapsed[id]
  return returned
}
