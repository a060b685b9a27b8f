import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { midnightBefore } from '#server/PlayerActivity'

/**
 * True once a day for each feature name. So the daily part of a feature is renewed at the first login of a day, or at the first deed of a player
 * who has stayed over midnight; a later login that day doesn't reset it again.
 */
export function turnsDay(player: Player, feature: string, game: Game): boolean {
  const today = midnightBefore(game.seconds)
  const last = player.part(`${feature}Day`, () => ({ day: midnightBefore(player.userInfo.loginTime) }))
  const isNew = last.day !== today
  last.day = today
  return isNew
}
