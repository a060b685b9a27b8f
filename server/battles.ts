/** The ways back into a battle and out of it. A battle is a match with its host, or whatever a test scripts. */
import type { Answer, Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import type { Refusal } from '#server/battle/refusals'
import { replyTo } from '#server/battle/refusals'
import { updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'

export interface Battle {
  readonly battleData: Body
  readonly loadData?: Body
  /** Missing where a test scripts the battle. */
  readonly host?: BattleHost
  /** Goes with the address: `clientType`, `clientBattleType`. */
  way?: Body
}

export const BATTLE_IS_OVER = '战斗已结束'
const REJOIN = 1

export function battleHostOf(player: Player, game: Game): BattleHost | undefined {
  return game.battles.get(player)?.host
}

/** For players who are in a match. */
export function inMatch(answer: (host: BattleHost, player: Player, request: Request, game: Game) => Refusal): Answer {
  return (player, request, game) => {
    const host = battleHostOf(player, game)
    return replyTo(host ? answer(host, player, request, game) : BATTLE_IS_OVER)
  }
}

/** Puts the player into a battle, or takes him out of his. His client and his room learn of it. */
export function setBattle(player: Player, battle: Battle | undefined, game: Game): void {
  if (battle) game.battles.set(player, battle)
  else game.battles.delete(player)
  updateUser(player, { isInBattle: !!battle }, game)
}

/** Sends the player into a battle that a test scripts. */
export function sendIntoBattle(player: Player, battle: Battle, game: Game): void {
  setBattle(player, battle, game)
  game.push(player, 'initBattleServerInfo', addressFor(player, game))
}

/** After a login or a reconnect. */
export function offerRejoin(player: Player, game: Game): void {
  const battle = game.battles.get(player)
  player.userInfo.isInBattle = !!battle
  if (!battle) return
  const { mode, battleType } = battle.battleData
  game.push(player, 'SELECT_RECONNECT', { mode, battleType })
}

export const selectReconnect: Answer = (player, { isReconnect }, game) => {
  if (!game.battles.has(player)) return refuse(BATTLE_IS_OVER)
  if (isReconnect === REJOIN) game.push(player, 'LOGIN_BATTLE', addressFor(player, game))
  else leaveBattle(player, game)
}

/** Whoever gives up his match also leaves the room. His client gets no push about that, because it would report it as an error. */
export function leaveBattle(player: Player, game: Game): void {
  const host = battleHostOf(player, game)
  if (!host?.keepsRoomOf(player)) game.rooms.leave(player)
  if (host) host.leave(player)
  else setBattle(player, undefined, game)
}

function addressFor(player: Player, game: Game): Body {
  return { host: game.hostOf(player), port: game.ports.battle, ...game.battles.get(player)?.way }
}
