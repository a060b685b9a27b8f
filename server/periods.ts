/** Weeks, months and seasons end for everybody at once, with the first player whose day begins after them: so nobody's place depends on who comes back first. */
import type { Game } from '#server/Game'

type Period = 'week' | 'month' | 'season'

const present = new WeakMap<Game, Partial<Record<Period, number>>>()

/**
 * Whether this period is another one than at the last call. The first call after a start of the server says so too, so an end must do no harm when it
 * comes twice.
 */
export function hasBegun(period: Period, id: number, game: Game): boolean {
  const ids = present.get(game) ?? {}
  present.set(game, { ...ids, [period]: id })
  return ids[period] !== id
}
