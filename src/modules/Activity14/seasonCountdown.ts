import { DateUtil } from '#common/DateUtil'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { StarSeasonConfig } from '#tables/readers/StarSeasonConfig'
import { selectPage } from '#widgets/selectPage'

/** Shows for how many days the season goes on, 0 on its last day, and at which time the next one opens. */
export function updateTimeLeft(window: BaseWindow): void {
  const season = StarSeasonConfig.inst.curSeason
  if (!season) return
  const days = DateUtil.getDaysLeftByMilisecond(season.endTimeMs)
  selectPage(window.contentPane, 'todayOpen', days === 0)
  window.getChildRecursive('txtDaysLeft').text = days
  window.getChildRecursive('txtOpenTime').text = DateUtil.millisecondsToDate(season.nextSeason?.startTimeMs ?? season.endTimeMs, 'h:mm')
}
