/** Notices for a new season and for a ban from matching. Nothing on this server causes them, so the manager's account gets them for trying out. */
import { GameModeID } from '#common/define/Enums'
import type { Reply } from '#net/reply'
import { refuse } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

/** The ban ends this long after the player's first login: soon, because managers also try out battles. */
const BAN_SECONDS = 30

const seasonOf = (player: Player) => player.part('season', () => ({ isSeen: false }))
const banOf = (player: Player, game: Game) => player.part('ban', () => ({ endTime: game.seconds + BAN_SECONDS }))

/** The season's reset has halved the stars. Sent at every login until the player has confirmed it. */
export function announceSeason(player: Player, game: Game): void {
  if (player.kind !== 'manager' || seasonOf(player).isSeen) return
  const { humanStar, ghostStar } = player.userInfo.modeData[GameModeID.match5v1]
  game.push(player, 'MsgResetDan', { oldHumanStar: 2 * humanStar, newHumanStar: humanStar, oldGhostStar: 2 * ghostStar, newGhostStar: ghostStar })
}

export function confirmSeason(player: Player): void {
  seasonOf(player).isSeen = true
}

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
