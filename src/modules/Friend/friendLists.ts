/** The order of the friend window's lists, and the texts about time in their rows. */
import { USER_STATUS } from '#common/define/Enums'
import type { FriendRecord } from '#models/vo/friends'
import { sortedBy } from '#widgets/features/social/sorting'

export type Listed = FriendRecord & { isNew?: boolean }

/** Sort key for each `status`: free players come first, then those in a room, watching, in a battle, offline. */
const AVAILABILITY = [0, 4, 2, 1, 3]
const STATUS_TEXTS = ['', '空闲中', '观战中', '比赛中', '组队中']
const PRONOUNS = ['Ta', '他', '她']
const HOUR = 3600
/** A battle can be watched from this time after its start. */
const WATCH_DELAY_MS = 60_000

const availability = ({ status = 0 }: Listed) => AVAILABILITY[status] ?? 0
const newestUserFirst = ({ userID }: Listed) => -Number(userID)

/** Marks the first `newCount` records as new, and puts those first. */
export function orderMarked(newestFirst: readonly Listed[], newCount: number): Listed[] {
  const marked = newestFirst.map((record, i) => ({ ...record, isNew: i < newCount }))
  return sortedBy<Listed>(
    marked,
    ({ isNew }) => isNew,
    availability,
    ({ lastLogoutTime }) => lastLogoutTime,
  )
}

export function orderFollows(records: Iterable<Listed>, newCount: number): Listed[] {
  return orderMarked(
    sortedBy<Listed>(records, ({ createTime }) => newCount > 0 && createTime, newestUserFirst),
    newCount,
  )
}

export function orderBlocked(records: Iterable<Listed>): Listed[] {
  return sortedBy(records, availability, newestUserFirst)
}

export function statusText({ status = 0, lastLogoutTime = 0 }: Pick<Listed, 'status' | 'lastLogoutTime'>, nowSeconds: number): string {
  if (status) return STATUS_TEXTS[status] ?? ''
  const hours = (nowSeconds - lastLogoutTime) / HOUR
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

export function likeText({ time, sex }: { time: number; sex: number }, nowSeconds: number): string {
  return `${agoText(nowSeconds - time)}${PRONOUNS[sex] ?? PRONOUNS[0]}为你点赞`
}

export function canBeWatched({ status, humanStar = 0, ghostStar = 0, battleStartTime }: Listed, minStars: number, nowSeconds: number): boolean {
  if (status !== USER_STATUS.OnlineBattle || !battleStartTime) return false
  return Math.max(humanStar, ghostStar) >= minStars && nowSeconds * 1000 - battleStartTime > WATCH_DELAY_MS
}
