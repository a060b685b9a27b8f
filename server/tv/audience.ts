/** Who watches whom. Each player of a battle has a chat channel, which he shares with his spectators. */
import type { Match } from '#server/battle/Match'
import { battleHostOf } from '#server/battles'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { WATCH_DELAY } from '#server/tv/liveBattles'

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

/** Whoever has left the match doesn't play there any more, though he still has a seat. */
export function playsIn(match: Match, player: Player, game: Game): boolean {
  return battleHostOf(player, game)?.match === match
}

export function spectatorsOf({ match, userID }: Channel, game: Game): Player[] {
  const follows = (channel: Channel) => channel.match === match && channel.userID === userID
  return [...audienceOf(game)].flatMap(([player, channel]) => (follows(channel) && game.isOnline(player) && !playsIn(match, player, game) ? player : []))
}

/** Spectators see the end up to two minutes later. By then he has stopped, though his client may not have said so. */
export function isWatching(player: Player, game: Game): boolean {
  const match = audienceOf(game).get(player)?.match
  return !!match && game.now() < match.toServerTime() + 2 * WATCH_DELAY * 1000
}

/** Who is followed, while he is in that battle. */
function followedOf({ match, userID }: Channel, game: Game): Player | undefined {
  const followed = game.findPlayer(userID)
  return followed && playsIn(match, followed, game) ? followed : undefined
}

/** The spectators, and the followed player while he is in that battle. */
export function listenersOf(channel: Channel, game: Game): Player[] {
  return [...spectatorsOf(channel, game), followedOf(channel, game) ?? []].flat()
}

/** Lets the player follow a channel, or none, and tells the followed players how many watch them now. */
export function follow(player: Player, channel: Channel | undefined, game: Game): void {
  const audience = audienceOf(game)
  const left = audience.get(player)
  audience.delete(player)
  if (channel) audience.set(player, channel)
  for (const changed of [left, channel]) {
    const followed = changed && followedOf(changed, game)
    if (followed) game.push(followed, 'BATTLE_UPDATE_AUDIENCE_NUM', { audienceNum: spectatorsOf(changed, game).length }, 'battle')
  }
}
