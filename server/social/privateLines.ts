import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { Resident } from '#server/residents'
import { pushLine } from '#server/social/missedLines'
import { speakerOf } from '#server/social/ties'

const MAX_UNREAD = 100

/** Private lines that came while the player was away, by sender. Those that were on their way when he lost his connection are among them. */
export function unreadOf(player: Player): Record<string, { content: string; createTime: number }[]> {
  return player.part('unread', () => ({}))
}

export function leaveLine(sender: Player, receiver: Player, content: string, game: Game, createTime = game.seconds): void {
  const unread = unreadOf(receiver)
  unread[sender.userID] = [...(unread[sender.userID] ?? []), { content, createTime }].slice(-MAX_UNREAD)
}

/** The line appears for both players. */
export function sendLine(sender: Player, receiver: Player, content: string, game: Game): void {
  const message = { ...speakerOf(sender), content, createTime: game.seconds, sendId: sender.userID, recvId: receiver.userID }
  const keep = () => leaveLine(sender, receiver, content, game, message.createTime)
  if (!(receiver instanceof Resident)) game.pushOrElse(receiver, 'FRIEND_NEW_CHAT', message, keep)
  pushLine(sender, 'FRIEND_NEW_CHAT', message, game)
}
