import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { Resident } from '#server/residents'
import { speakerOf } from '#server/social/ties'

const MAX_UNREAD = 100

/** Private lines that came while the player was away, by sender. */
export function unreadOf(player: Player): Record<string, { content: string; createTime: number }[]> {
  return player.part('unread', () => ({}))
}

export function leaveLine(sender: Player, receiver: Player, content: string, game: Game): void {
  const unread = unreadOf(receiver)
  unread[sender.userID] = [...(unread[sender.userID] ?? []), { content, createTime: game.seconds }].slice(-MAX_UNREAD)
}

/** The line appears for both players. */
export function sendLine(sender: Player, receiver: Player, content: string, game: Game): void {
  const message = { ...speakerOf(sender), content, createTime: game.seconds, sendId: sender.userID, recvId: receiver.userID }
  if (game.isOnline(receiver)) game.push(receiver, 'FRIEND_NEW_CHAT', message)
  else if (!(receiver instanceof Resident)) leaveLine(sender, receiver, content, game)
  if (game.isOnline(sender)) game.push(sender, 'FRIEND_NEW_CHAT', message)
}
