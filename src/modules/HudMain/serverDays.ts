/** The servers' calendar, as far as the lobby's rules go by it. */
import { DateUtil } from '#common/DateUtil'
import { ServerTime } from '#common/ServerTime'

/** Now as a number that sorts like the time it stands for: "yyyyMMdd" gives 20240131. */
export function serverDigits(pattern: string): number {
  return Number(DateUtil.millisecondsToDate(ServerTime.instance.getServerDateValue(), pattern))
}

/** Calendar days since a time stamp in seconds; 0 is today. */
export function daysSince(stamp: number): number {
  return DateUtil.getDaysDiff(DateUtil.stampToDate(stamp), ServerTime.instance.getServerDate())
}
