import { GlobalValue } from '#common/GlobalValue'
import { isAccepted } from '#net/reply'
import { now } from '#platform/engine/time'
import type { FuiList } from '#platform/ui/FuiList'
import { TreasureHandler } from '#session/handlers/TreasureHandler'
import type { TreasureTypeData } from '#tables/readers/TreasureConfig'
import type { BannerLine, Win } from '#widgets/features/shop/treasure/BannerLine'

/** Pause between two requests. */
const FETCH_PAUSE_MS = 10_000
/** Up to this number of wins, the banner stands still. */
const MAX_WINS_WITHOUT_SCROLLING = 4
const LINES_IN_VIEW = 3
/** The player's own win is inserted this many lines ahead, so that it soon appears. */
const OWN_WIN_OFFSET = 5

export function placeOfOwnWin(firstInView: number, count: number): number {
  const ahead = firstInView + OWN_WIN_OFFSET
  const place = ahead > count ? ahead - count : ahead
  return place >= count ? OWN_WIN_OFFSET : place
}

/** Shows who has won what, and moves on by one line every second or two. The list holds the wins twice, so that it can go back to its first half unnoticed. */
export class WinBanner {
  private bannerMap: Win[] = []
  private bannerIdx = 0
  /** Seconds to the next step. */
  private nextT: number | undefined
  private mOldTime = Number.NEGATIVE_INFINITY

  constructor(private readonly list: FuiList) {
    list.setVirtual()
    list.itemRenderer = (index, line: BannerLine) => line.setData(this.bannerMap[index % this.bannerMap.length])
  }

  async getBro(): Promise<void> {
    if (now() - this.mOldTime < FETCH_PAUSE_MS) return
    this.mOldTime = now()
    const reply = await TreasureHandler.instance.getBro()
    if (!isAccepted(reply) || this.list.isDisposed) return
    this.bannerMap = [...(reply.arr ?? [])].reverse()
    this.bannerIdx = 0
    this.fill()
    this.list.scrollToView(0, false, true)
  }

  /** Adds those of the player's own prizes that are worth announcing. */
  setbonus(prizes: readonly TreasureTypeData[]): void {
    for (const { broColor, name } of prizes.filter((prize) => prize.broColor >= 1)) {
      const place = placeOfOwnWin(this.bannerIdx, this.bannerMap.length)
      this.bannerMap.splice(place, 0, { broColor, userName: GlobalValue.userInfo.userName, itemName: name })
    }
    this.fill()
  }

  private fill(): void {
    const { length } = this.bannerMap
    this.list.numItems = length > MAX_WINS_WITHOUT_SCROLLING ? 2 * length : length
  }

  onFrame(seconds: number): void {
    if (this.bannerMap.length <= MAX_WINS_WITHOUT_SCROLLING) return
    if (this.nextT !== undefined) {
      this.nextT -= seconds
      if (this.nextT > 0) return
      this.step()
    }
    this.nextT = 1 + Math.random()
  }

  private step(): void {
    const { list } = this
    if (++this.bannerIdx >= list.numItems - LINES_IN_VIEW) {
      this.bannerIdx = this.bannerMap.length - LINES_IN_VIEW
      list.scrollToView(this.bannerIdx - 1, false, true)
    }
    list.scrollToView(this.bannerIdx, true, true)
  }
}
