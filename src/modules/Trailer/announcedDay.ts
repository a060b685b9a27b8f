import { DateUtil } from '#common/DateUtil'
import { ServerTime } from '#common/ServerTime'
import { activityRecord } from '#tables/activityRecord'

export const TRAILER_ACTIVITY = 26
const DAYS_AHEAD = 3

/** The start of the announced day, in the servers' time zone. */
export function announcedDay(): Date {
  const start = DateUtil.stampToDate(activityRecord(TRAILER_ACTIVITY)?.startTime ?? 0)
  return new Date(start.getFullYear(), start.getMonth(), start.getDate() + DAYS_AHEAD)
}

export function checkActEnd(): boolean {
  return !!activityRecord(TRAILER_ACTIVITY)?.flag || ServerTime.instance.getServerDateValue() >= announcedDay().getTime()
}
