/** Rules that go by the servers' calendar, wherever the device is. */
import { DateUtil } from '#common/DateUtil'
import { DAY_MS, UTC8_MS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { storage } from '#platform/engine/storage'

/** The current time as a number, for comparisons: "yyyyMMdd" gives 20240131. */
export function serverDigits(pattern: string): number {
  return Number(DateUtil.millisecondsToDate(ServerTime.instance.getServerDateValue(), pattern))
}

/** For what asks in every frame whether a new day has begun, because it makes no dates. */
export function daysSince1970(): number {
  return Math.floor((ServerTime.instance.getTimeStamp() + UTC8_MS) / DAY_MS)
}

/** A day as yyyyMMdd; today without a date. */
export function dayNumber(date = ServerTime.instance.getServerDate()): number {
  return date.getFullYear() * 10_000 + (date.getMonth() + 1) * 100 + date.getDate()
}

/** "3月5日" for a day as yyyyMMdd. */
export function monthAndDay(day: number): string {
  return `${Math.floor(day / 100) % 100}月${day % 100}日`
}

/** Days as yyyyMMdd; both ends count. */
export function isDayWithin(day: number, window: { startTime: number; endTime: number } | undefined): boolean {
  return !!window && window.startTime <= day && day <= window.endTime
}

/** Calendar days since a time stamp in seconds; 0 is today. */
export function daysSince(stamp: number): number {
  return DateUtil.getDaysDiff(DateUtil.stampToDate(stamp), ServerTime.instance.getServerDate())
}

/** Older marks, whose keys end with the player's id. */
const ID_LAST = ['boxLimitNoPrompt', '_dayFirstWinOpen']

/** Others may play on the same device. */
function keyOf(mark: string): string {
  const { uid, userID } = GlobalValue.userInfo
  return ID_LAST.includes(mark) ? mark + userID : uid + mark
}

/** For what the player doesn't want to see or be asked again today. It is remembered on the device. */
export function markToday(mark: string): void {
  storage.setItem(keyOf(mark), String(ServerTime.instance.getTimeStamp()))
}

export function unmarkToday(mark: string): void {
  storage.removeItem(keyOf(mark))
}

export function isMarkedToday(mark: string): boolean {
  return daysSince(Number(storage.getItem(keyOf(mark))) / 1000) === 0
}
