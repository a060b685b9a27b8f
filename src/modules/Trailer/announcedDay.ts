import { DateUtil } from '#common/DateUtil'
import { ServerTime } from '#common/ServerTime'
import { activityRecord } from '#tables/activityRecord'

export const TRAILER = 26
const DAYS_AHEAD = 3

/** The first moment of that day, in the servers' calendar. */
export function announcedDay(): Date {
  const start = DateUtil.stampToDate(activityRecord(TRAILER)?.startTime ?? 0)
  return new Date(start.getFullYear(), start.getMonth(), start.getDate() + DAYS_AHEAD)
}

export function checkActEnd(): boolean {
  return !!activityRecord(TRAILER)?.flag || ServerTime.instance.getServerDateValue() >= announcedDay().getTime()
}
