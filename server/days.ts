import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { midnightBefore } from '#server/PlayerActivity'

/**
 * True once a day for each feature that asks by its name. So what is for a day begins anew with the first login, or with
 * the first deed of a player who has stayed over midnight, who then keeps his new progress at his next login.
 */
export function turnsDay(player: Player, feature: string, game: Game): boolean {
  const today = midnightBefore(game.seconds)
  const last = player.part(`${feature}Day`, () => ({ day: midnightBefore(player.userInfo.loginTime) }))
  const isNew = last.day !== today
  last.day = today
  return isNew
}
