import { DateUtil } from '#common/DateUtil'
import type { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { StarSeasonConfig } from '#tables/readers/StarSeasonConfig'
import { selectPage } from '#widgets/selectPage'

/** Shows for how many days the season goes on, 0 on its last day, and at which time the next one opens. */
export class SeasonCountdown {
  private season = StarSeasonConfig.inst.curSeason
  private days = 0

  constructor(private readonly window: MyModuleWindow) {
    window.schedule(() => {
      if (this.days !== 0) this.show()
    }, 1000)
  }

  /** The season is that of the moment, and stays when it ends. */
  start(): void {
    this.season = StarSeasonConfig.inst.curSeason
    this.show()
  }

  get endTimeMs(): number {
    return this.season?.endTimeMs ?? 0
  }

  private show(): void {
    const { season, window } = this
    if (!season) return
    this.days = DateUtil.getDaysLeftByMilisecond(season.endTimeMs)
    selectPage(window.getChildRecursive<FuiComponent>('content'), 'todayOpen', this.days === 0)
    window.getChildRecursive('txtDaysLeft').text = this.days
    window.getChildRecursive('txtOpenTime').text = DateUtil.millisecondsToDate(season.nextSeason?.startTimeMs ?? season.endTimeMs, 'h:mm')
  }
}
