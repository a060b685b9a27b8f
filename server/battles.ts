/** The ways back into a battle and out of it. A battle is a match with its host, or whatever a test scripts. */
import type { Answer, Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

export interface Battle {
  readonly battleData: Body
  readonly loadData?: Body
  /** Goes with the address: `clientType`, `clientBattleType`. */
  way?: Body
}

export const BATTLE_IS_OVER = '战斗已结束'
const REJOIN = 1

export function battleHostOf(player: Player, game: Game): BattleHost | undefined {
  return [...game.matchmaker.hosts].find((host) => host === game.battles.get(player))
}

/** Sends the player into a battle that a test scripts. */
export function sendIntoBattle(player: Player, battle: Battle, game: Game): void {
  game.battles.set(player, battle)
  player.userInfo.isInBattle = true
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
  else {
    game.battles.delete(player)
    player.userInfo.isInBattle = false
  }
}

function addressFor(player: Player, game: Game): Body {
  return { host: game.hostOf(player), port: game.ports.battle, ...game.battles.get(player)?.way }
}
