import { KICK_TYPE, LOGIN_ERROR_CODE } from '#common/define/Enums'
import { PUNISHED_FOR_EVER } from '#models/isPunished'
import type { Reply } from '#net/reply'
import { leaveBattle } from '#server/battles'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

export const SEALED = { isFreezed: 1, kick: KICK_TYPE.GM_SEAL, code: LOGIN_ERROR_CODE.FREEZED }
export const KICKED = { isFreezed: 2, kick: KICK_TYPE.GM_KICK, code: LOGIN_ERROR_CODE.BE_KICK }

/** Ends the player's session, and keeps him out until then (s). */
export function lockOut(player: Player, { isFreezed, kick }: typeof SEALED, sealEndTime: number, sealReason: string, game: Game): void {
  // A new cookie, so that the client can't come back by a reconnect.
  Object.assign(player.userInfo, { isFreezed, sealEndTime, sealReason, loginCookie: crypto.randomUUID() })
  game.push(player, 'msgSeal', { isFreezed, sealEndTime, sealReason })
  game.rooms.leave(player)
  if (game.battles.has(player)) leaveBattle(player, game)
  game.kick(player, kick)
  game.drop(player, 'battle')
}

export function letIn({ userInfo }: Player): void {
  Object.assign(userInfo, { isFreezed: 0, sealEndTime: 0, sealReason: '' })
}

/** The answer to the login of an account that is locked out. */
export function sealRefusal(player: Player | undefined, game: Game): Reply | undefined {
  if (!player?.userInfo.isFreezed) return
  const { isFreezed, sealEndTime, sealReason } = player.userInfo
  if (sealEndTime !== PUNISHED_FOR_EVER && sealEndTime <= game.seconds) return void letIn(player)
  const { code } = isFreezed === KICKED.isFreezed ? KICKED : SEALED
  // In this refusal `errMsg` is a record; in all others it is a text.
  return { code, errMsg: { freezedInfo: { sealEndTime, sealReason } } as unknown as string }
}
