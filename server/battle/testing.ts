/** Battles for tests, without a room and without matching. */
import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { BattleHost } from '#server/battle/BattleHost'
import type { Entrant } from '#server/battle/seating'
import { battleCardOf, botCard, isTeamBattle } from '#server/battle/seating'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rowOf } from '#server/tables'

interface Sitter {
  player: Player
  /** Human unless said otherwise; where teams play, `camp` is the team, at first 1. */
  as?: 'human' | 'ghost'
  camp?: number
  /** Owned or not; else the role played last. */
  roleId?: number
  skinId?: number
  itemIds?: readonly number[]
}

interface BattleWish {
  battleType?: number
  mode?: number
  mapId?: number
  /** Only for trials: the id in `ATTask`. */
  taskId?: number
  seed?: number
  /** Roles that bots play in a standard battle. The seed draws those of the others, and draws anew when a role is added. */
  bots?: readonly number[]
  /** The bots stand still. */
  quiet?: boolean
}

/** What tests say when a single player enters. By default he is a human in a standard battle, among bots that play. */
export type BattleOptions = Partial<Omit<Sitter, 'player'>> & BattleWish

/** Sends players who are in the lobby into a new battle; bots take the other seats. */
export function seatInBattle(game: Game, sitters: readonly Sitter[], wish: BattleWish = {}): BattleHost {
  const { battleType = TypeDefine.BATTLE_TYPE_NORMAL, mode = GameModeID.free, mapId, taskId, seed = 1, bots = [], quiet } = wish
  const entrants = sitters.map(({ player, as, camp, roleId, skinId, itemIds }): Entrant => {
    const side = as === 'ghost' ? RoleType.GHOST : RoleType.HUMAN
    const last = player.userInfo.useRole[side]
    const role = roleId ? { roleId, skinId } : { roleId: last?.roleID, skinId: skinId ?? last?.skinID }
    return { userID: player.userID, card: battleCardOf(player), camp: camp ?? (isTeamBattle(battleType) ? 1 : side), isBot: false, ...role, itemIds }
  })
  for (const [i, roleId] of bots.entries()) {
    entrants.push({ userID: `AI${i + 1}`, card: botCard(seed + i + 1), camp: rowOf('role', roleId)!.type!, isBot: true, roleId })
  }
  return game.matchmaker.open({ mode, battleType, mapId, taskId }, entrants, [], { seed, quiet })
}

/**
 * From now on all matches are taken, and players wait in a popup, outside of their rooms, as on real servers. The returned function ends that, but not yet
 * the waiting.
 */
export function takeAllMatches(game: Game): () => void {
  const { matchmaker } = game
  const { enter } = matchmaker
  matchmaker.enter = (room, player) => {
    const objection = matchmaker.objectionTo(room, player)
    if (!objection) for (const { userID } of room.info.userArr) game.push(game.findPlayer(userID)!, 'MSG_MATCH_WAIT')
    return objection
  }
  return () => {
    matchmaker.enter = enter
  }
}
