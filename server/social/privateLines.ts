import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { Resident } from '#server/residents'
import { pushLine } from '#server/social/missedLines'
import { speakerOf } from '#server/social/ties'

interface UnreadLine {
  content: string
  createTime: number
}

const MAX_UNREAD = 100

/** Private lines whose conversation the player hasn't opened since they came, by sender. */
export function unreadOf(player: Player): Record<string, UnreadLine[]> {
  return player.part('unread', () => ({}))
}

function leaveLines(sender: Player, receiver: Player, lines: readonly UnreadLine[]): void {
  const unread = unreadOf(receiver)
  const all = [...(unread[sender.userID] ?? []), ...lines].sort((a, b) => a.createTime - b.createTime)
  unread[sender.userID] = all.slice(-MAX_UNREAD)
}

export function leaveLine(sender: Player, receiver: Player, content: string, game: Game, createTime = game.seconds): void {
  leaveLines(sender, receiver, [{ content, createTime }])
}

/** For the answer to the receiver. Each line is handed out once, unless that answer is lost. Who closes the page has read them. */
export function takeUnread(sender: Player, receiver: Player, game: Game): UnreadLine[] {
  const unread = unreadOf(receiver)
  const lines = unread[sender.userID] ?? []
  delete unread[sender.userID]
  if (lines.length > 0) game.ifLost(receiver, (isPageClosed) => isPageClosed || leaveLines(sender, receiver, lines))
  return lines
}

/** The line appears for both players. The receiver's is also left for him: he may close the page before he has opened the conversation. */
export function sendLine(sender: Player, receiver: Player, content: string, game: Game): void {
  const message = { ...speakerOf(sender), content, createTime: game.seconds, sendId: sender.userID, recvId: receiver.userID }
  if (!(receiver instanceof Resident)) {
    // With the same time, by which the client recognises a line that it has already.
    leaveLine(sender, receiver, content, game, message.createTime)
    game.push(receiver, 'FRIEND_NEW_CHAT', message)
  }
  pushLine(sender, 'FRIEND_NEW_CHAT', message, game)
}
