import { DateUtil } from '#common/DateUtil'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { StarSeasonConfig } from '#tables/readers/StarSeasonConfig'
import { selectPage } from '#widgets/selectPage'

/** The days until the season that runs now is over, and when the next one opens. The last day counts 0. */
export function updateTimeLeft(window: BaseWindow): void {
  const season = StarSeasonConfig.inst.curSeason
  if (!season) return
  const days = DateUtil.getDaysLeftByMilisecond(season.endTimeMs)
  selectPage(window.contentPane, 'todayOpen', days === 0)
  window.getChildRecursive('txtDaysLeft').text = days
  window.getChildRecursive('txtOpenTime').text = DateUtil.millisecondsToDate(season.nextSeason?.startTimeMs ?? season.endTimeMs, 'h:mm')
}
