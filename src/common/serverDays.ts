/** Rules that go by the servers' calendar, wherever the device is. */
import { DateUtil } from '#common/DateUtil'
import { DAY_MS, UTC8_MS } from '#common/durations'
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

/**
 * For what the player doesn't want to see or be asked again today. The mark is kept on the device, where others may play too: the key has to hold
 * the player's id, as in `${userInfo.uid}name`.
 */
export function markToday(storageKey: string): void {
  storage.setItem(storageKey, String(ServerTime.instance.getTimeStamp()))
}

export function unmarkToday(storageKey: string): void {
  storage.removeItem(storageKey)
}

export function isMarkedToday(storageKey: string): boolean {
  return daysSince(Number(storage.getItem(storageKey)) / 1000) === 0
}
