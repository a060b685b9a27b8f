/** Who watches whom. Each player of a battle has a chat channel, which he shares with his spectators. */
import type { Match } from '#server/battle/Match'
import { battleHostOf } from '#server/battles'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

export interface Channel {
  match: Match
  /** The followed player, or a bot. */
  userID: string
}

const audiences = new WeakMap<Game, Map<Player, Channel>>()

export function audienceOf(game: Game): Map<Player, Channel> {
  return audiences.get(game) ?? audiences.set(game, new Map()).get(game)!
}

/** The channel that a spectator follows, or a player's own. */
export function channelOf(player: Player, game: Game): Channel | undefined {
  const match = battleHostOf(player, game)?.match
  return match?.seatOf(player.userID) ? { match, userID: player.userID } : audienceOf(game).get(player)
}

export function spectatorsOf({ match, userID }: Channel, game: Game): Player[] {
  const follows = (channel: Channel) => channel.match === match && channel.userID === userID
  return [...audienceOf(game)].flatMap(([player, channel]) => (follows(channel) && game.isOnline(player) && !match.seatOf(player.userID) ? player : []))
}

/** The spectators, and the followed player while he is in that battle. */
export function listenersOf(channel: Channel, game: Game): Player[] {
  const followed = game.findPlayer(channel.userID)
  const isPlaying = followed && battleHostOf(followed, game)?.match === channel.match
  return [...spectatorsOf(channel, game), ...(isPlaying ? [followed] : [])]
}
