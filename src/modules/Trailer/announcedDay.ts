/*
 * Works out the announced day and whether it is over, for the icon and the window alike.
 */
import { DateUtil } from '#common/DateUtil'
import { ActivityId } from '#common/define/Enums'
import { ServerTime } from '#common/ServerTime'
import { activityRecord } from '#tables/activityRecord'

const DAYS_AHEAD = 3

/** The start of the announced day, in the servers' time zone. */
export function announcedDay(): Date {
  const start = DateUtil.stampToDate(activityRecord(ActivityId.Trailer)?.startTime ?? 0)
  // Drops the time of day. A day past the month's end rolls over: 30 January gives 2 February.
  return new Date(start.getFullYear(), start.getMonth(), start.getDate() + DAYS_AHEAD)
}

export function checkActEnd(): boolean {
  // Without a record the start is stamp 0, so the announcement counts as over.
  return !!activityRecord(ActivityId.Trailer)?.flag || ServerTime.instance.getServerDateValue() >= announcedDay().getTime()
}
