/** The ways into a battle and back into it. What happens inside one is up to whoever has started it. */
import type { Answer, Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

export interface Battle {
  battleData: Body
  loadData?: Body
  /** Goes with the address: `clientType`, `clientBattleType`. */
  way?: Body
}

const REJOIN = 1

export function sendIntoBattle(player: Player, battle: Battle, game: Game): void {
  game.battle = battle
  player.userInfo.isInBattle = true
  game.push(player, 'initBattleServerInfo', addressFor(player, game))
}

/** After a login or a reconnect. */
export function offerRejoin(player: Player, game: Game): void {
  if (!game.battle) player.userInfo.isInBattle = false
  else if (player.userInfo.isInBattle) {
    const { mode, battleType } = game.battle.battleData
    game.push(player, 'SELECT_RECONNECT', { mode, battleType })
  }
}

export const selectReconnect: Answer = (player, { isReconnect }, game) => {
  if (!game.battle || !player.userInfo.isInBattle) return refuse('战斗已结束')
  if (isReconnect === REJOIN) game.push(player, 'LOGIN_BATTLE', addressFor(player, game))
  else player.userInfo.isInBattle = false
}

function addressFor(player: Player, game: Game): Body {
  return { host: game.hostOf(player), port: game.ports.battle, ...game.battle?.way }
}
