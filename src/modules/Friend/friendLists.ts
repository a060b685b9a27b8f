/** The order of the friend window's lists, and what their rows say of time. */
import { USER_STATUS } from '#common/define/Enums'
import type { FriendRecord } from '#models/vo/friends'
import { sortedBy } from '#widgets/features/social/sorting'

export type Listed = FriendRecord & { isNew?: boolean }

/** By `status`: who is free comes first, then those in a room, watching, in a battle, away. */
const REACH = [0, 4, 2, 1, 3]
const STATUS_WORDS = ['', '空闲中', '观战中', '比赛中', '组队中']
const PRONOUNS = ['Ta', '他', '她']
const HOUR = 3600
/** ms after its start from which a battle can be watched. */
const WATCH_DELAY = 60_000

const reach = ({ status = 0 }: Listed) => REACH[status] ?? 0
const byUserID = ({ userID }: Listed) => -Number(userID)

/** `newestFirst` in that order; the first `newCount` of them are marked. */
export function orderMarked(newestFirst: readonly Listed[], newCount: number): Listed[] {
  const marked = newestFirst.map((record, i) => ({ ...record, isNew: i < newCount }))
  return sortedBy<Listed>(
    marked,
    ({ isNew }) => isNew,
    reach,
    ({ lastLogoutTime }) => lastLogoutTime,
  )
}

export function orderFollows(records: Iterable<Listed>, newCount: number): Listed[] {
  return orderMarked(
    sortedBy<Listed>(records, ({ createTime }) => newCount > 0 && createTime, byUserID),
    newCount,
  )
}

export function orderBlocked(records: Iterable<Listed>): Listed[] {
  return sortedBy(records, reach, byUserID)
}

/** `now` in s, as in all of these. */
export function statusText({ status = 0, lastLogoutTime = 0 }: Pick<Listed, 'status' | 'lastLogoutTime'>, now: number): string {
  if (status) return STATUS_WORDS[status] ?? ''
  const hours = (now - lastLogoutTime) / HOUR
  if (hours <= 1) return '刚刚在线'
  if (hours <= 24) return `${Math.floor(hours)}小时前登录`
  if (hours <= 168) return `${Math.floor(hours / 24)}天前登录`
  return hours <= 720 ? `${Math.floor(hours / 168)}周前登录` : '很久未登录'
}

function agoText(seconds: number): string {
  const minutes = Math.floor(seconds / 60)
  const hours = Math.floor(minutes / 60)
  const days = Math.floor(hours / 24)
  if (minutes <= 1) return '刚刚'
  if (minutes <= 60) return `${minutes}分钟前，`
  if (hours < 24) return `${hours}小时前，`
  if (days <= 7) return `${days}天前，`
  return days <= 30 ? `${Math.floor(days / 7)}周前，` : '很久前，'
}

export function likeText({ time, sex }: { time: number; sex: number }, now: number): string {
  return `${agoText(now - time)}${PRONOUNS[sex] ?? PRONOUNS[0]}为你点赞`
}

export function canBeWatched({ status, humanStar = 0, ghostStar = 0, battleStartTime }: Listed, leastStars: number, now: number): boolean {
  return status === USER_STATUS.OnlineBattle && Math.max(humanStar, ghostStar) >= leastStars && !!battleStartTime && now * 1000 - battleStartTime > WATCH_DELAY
}
