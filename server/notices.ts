/** The notice for a ban from matching. Nothing on this server causes one, so the manager's account gets it for trying out. */
import type { Reply } from '#net/reply'
import { refuse } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

/** The ban ends this long after the player's first login: soon, because managers also try out battles. */
const BAN_SECONDS = 30

const banOf = (player: Player, game: Game) => player.part('ban', () => ({ endTime: game.seconds + BAN_SECONDS }))

/** true: he is banned, and has been told until when. */
export function announceBan(player: Player, game: Game): boolean {
  if (player.kind !== 'manager') return false
  const { endTime } = banOf(player, game)
  if (endTime <= game.seconds) return false
  game.push(player, 'msgPunishCredit', { matchPunishTime: endTime })
  return true
}

export function refuseBanned(players: readonly Player[], game: Game): Reply | undefined {
  return players.filter((player) => announceBan(player, game)).length > 0 ? refuse('有玩家正在禁赛中') : undefined
}
