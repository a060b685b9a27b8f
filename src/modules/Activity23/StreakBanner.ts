import { UIDefine } from '#common/define/UIDefine'
import { softenQualityColors } from '#common/qualityColors'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Tagged } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'

export interface Streak {
  userName: string
  cnt: number
}

/** Number of lines that are visible at once. */
const LINES_IN_VIEW = 3
const BRIGHT_COLORS = ['#00fe18', '#3bf2fe', '#e764fc', '#fefc2c']
/** Has the first of the colours; longer streaks have the next ones. */
const SHORTEST_COLORED = 7
softenQualityColors(BRIGHT_COLORS)

export function streakLine({ userName, cnt }: Streak): Tagged {
  return tagged`${userName} 在套娃里幸运地开了[color=${BRIGHT_COLORS[cnt - SHORTEST_COLORED] ?? '#ffffff'}]${cnt}次[/color]`
}

/** Shows the streaks of other players. If not all lines fit, the list holds them twice, so that it can start over unnoticed. */
export class StreakBanner {
  private bannerList: readonly Streak[] = []
  private bannerIdx = 0
  /** Seconds until the next step. */
  private nextT = 0

  constructor(private readonly list: FuiList) {
    list.defaultItem = FuiPackage.itemUrl(UIDefine.Activity23, 'comBanner')
    list.itemRenderer = (index, line) => {
      line.text = streakLine(this.bannerList[index % this.bannerList.length])
    }
    list.setVirtual()
  }

  show(streaks: readonly Streak[] = this.bannerList): void {
    this.bannerList = streaks
    this.bannerIdx = 0
    this.list.numItems = streaks.length * (streaks.length > LINES_IN_VIEW ? 2 : 1)
    this.list.scrollPane?.scrollToTop()
    this.startPause()
  }

  step(dt: number): void {
    this.nextT -= dt
    if (this.bannerList.length <= LINES_IN_VIEW || this.nextT > 0) return
    this.bannerIdx++
    if (this.bannerIdx + LINES_IN_VIEW > this.list.numItems) {
      // Too few lines are left, but all of them stand in the first half too.
      this.bannerIdx -= this.bannerList.length
      this.list.scrollToView(this.bannerIdx - 1, false, true)
    }
    this.list.scrollToView(this.bannerIdx, true, true)
    this.startPause()
  }

  private startPause(): void {
    this.nextT = 1 + Math.random()
  }
}
