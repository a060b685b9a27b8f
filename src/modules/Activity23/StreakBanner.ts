import { softerQualityColors } from '#common/qualityColors'
import { showColorAs } from '#platform/ui/color'
import type { FuiList } from '#platform/ui/FuiList'
import { escapeMarkup } from '#platform/ui/text/markup'

export interface Streak {
  userName: string
  cnt: number
}

/** Number of lines that are visible at once. */
const IN_VIEW = 3
const LOUD = ['#00fe18', '#3bf2fe', '#e764fc', '#fefc2c']
const COLORS: Record<number, string | undefined> = Object.fromEntries(LOUD.map((color, i) => [7 + i, color]))
// Shown in the colours of the four better qualities
for (const [i, shown] of Object.values(softerQualityColors).entries()) showColorAs(LOUD[i], shown)

export function streakLine({ userName, cnt }: Streak): string {
  return `${escapeMarkup(userName)} 在套娃里幸运地开了[color=${COLORS[cnt] ?? '#ffffff'}]${cnt}次[/color]`
}

/** Other players' luck. More lines than fit stand twice in the list, which lets it go round without a seam. */
export class StreakBanner {
  private bannerList: readonly Streak[] = []
  private bannerIdx = 0
  /** s until the next step. */
  private nextT = 0

  constructor(private readonly list: FuiList) {
    list.itemRenderer = (index, line) => {
      line.text = streakLine(this.bannerList[index % this.bannerList.length])
    }
    list.setVirtual()
  }

  show(streaks: readonly Streak[] = this.bannerList): void {
    this.bannerList = streaks
    this.bannerIdx = 0
    this.list.numItems = streaks.length * (streaks.length > IN_VIEW ? 2 : 1)
    this.list.scrollPane?.scrollToTop()
    this.rest()
  }

  step(dt: number): void {
    this.nextT -= dt
    if (this.bannerList.length <= IN_VIEW || this.nextT > 0) return
    if (++this.bannerIdx >= this.list.numItems - 2) {
      this.bannerIdx = this.bannerList.length - 2
      this.list.scrollToView(this.bannerIdx - 1, false, true)
    }
    this.list.scrollToView(this.bannerIdx, true, true)
    this.rest()
  }

  private rest(): void {
    this.nextT = 1 + Math.random()
  }
}
