/** Days and weeks change at midnight in UTC+8, where the servers stand. Times are in seconds. */
import { mondayOf } from '#content/tables/calendar'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

export const DAY = 86_400
export const UTC8 = 8 * 3600

export function midnightBefore(seconds: number): number {
  return seconds - ((seconds + UTC8) % DAY)
}

export function mondayBefore(seconds: number): number {
  return mondayOf(seconds * 1000) / 1000
}

/**
 * True once a day for each feature name. So the daily part of a feature is renewed at the first login of a day, or at the first deed of a player
 * who has stayed over midnight; a later login that day doesn't reset it again.
 */
export function turnsDay(player: Player, feature: string, game: Game): boolean {
  return turns(player, `${feature}Day`, midnightBefore, game)
}

/** The same for weeks. */
export function turnsWeek(player: Player, feature: string, game: Game): boolean {
  return turns(player, `${feature}Week`, mondayBefore, game)
}

function turns(player: Player, part: string, dayOf: (seconds: number) => number, game: Game): boolean {
  const today = dayOf(game.seconds)
  const last = player.part(part, () => ({ day: dayOf(player.userInfo.loginTime) }))
  const isNew = last.day !== today
  last.day = today
  return isNew
}
