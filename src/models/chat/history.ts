import { DateUtil } from '#common/DateUtil'
import { isMe, isSameUser } from '#common/users'
import type { ChatMessage } from '#models/vo/chat'

/** Adds entries and removes the oldest ones beyond `limit`. */
export function appendBounded<T>(list: T[], entries: readonly T[], limit: number): void {
  list.push(...entries)
  list.splice(0, Math.max(0, list.length - limit))
}

const senderOf = ({ sendId, userID }: Partial<ChatMessage>) => sendId ?? userID

/** Whether the line stands there already. After a reconnect a server sends those again of which it can't know whether they have arrived. */
export function hasLine(lines: readonly ChatMessage[], line: ChatMessage): boolean {
  const { createTime, content, shareType } = line
  const says = (one: ChatMessage) => one.createTime === createTime && one.content === content && one.shareType === shareType
  const isSame = (one: ChatMessage) => says(one) && isSameUser(senderOf(one), senderOf(line))
  return createTime !== undefined && lines.some(isSame)
}

/** The player's own lines with these words. */
export function ownLines(lists: readonly (readonly ChatMessage[])[], text: string): ChatMessage[] {
  return lists.flat().filter((line) => line.content === text && isMe(senderOf(line)))
}

/** How often the text was written within the last `seconds`. */
export function countRecent(lists: readonly (readonly ChatMessage[])[], text: string, seconds: number): number {
  const isOld = ({ createTime }: ChatMessage) => createTime !== undefined && DateUtil.secondsLeft(createTime + seconds) < 0
  const recent = lists.flatMap((list) => list.slice(list.map(isOld).lastIndexOf(true) + 1))
  return recent.filter((line) => line.createTime !== undefined && line.content === text).length
}
