/** The servers' date and time, which the lobby's rules use. */
import { DateUtil } from '#common/DateUtil'
import { ServerTime } from '#common/ServerTime'

/** The current time as a number, for comparisons: "yyyyMMdd" gives 20240131. */
export function serverDigits(pattern: string): number {
  return Number(DateUtil.millisecondsToDate(ServerTime.instance.getServerDateValue(), pattern))
}

/** Calendar days since a time stamp in seconds; 0 is today. */
export function daysSince(stamp: number): number {
  return DateUtil.getDaysDiff(DateUtil.stampToDate(stamp), ServerTime.instance.getServerDate())
}
