import { DateUtil } from '#common/DateUtil'
import type { ChatMessage } from '#models/vo/chat'

/** Adds entries and removes the oldest ones beyond `limit`. */
export function appendBounded<T>(list: T[], entries: readonly T[], limit: number): void {
  list.push(...entries)
  list.splice(0, Math.max(0, list.length - limit))
}

/** How often the text was written within the last `seconds`. */
export function countRecent(lists: readonly (readonly ChatMessage[])[], text: string, seconds: number): number {
  const isOld = ({ createTime }: ChatMessage) => createTime !== undefined && DateUtil.secondsLeft(createTime + seconds) < 0
  const recent = lists.flatMap((list) => list.slice(list.map(isOld).lastIndexOf(true) + 1))
  return recent.filter((line) => line.createTime !== undefined && line.content === text).length
}
