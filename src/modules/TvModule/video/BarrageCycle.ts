import { ArrayUtil } from '#common/ArrayUtil'
import type { IBarrageItem } from '#models/vo/videos'
import { now } from '#platform/engine/time'
import { CommunityVideoHandler } from '#session/handlers/CommunityVideoHandler'

/** The time between two comments: at least `min`, plus a random time up to `random`. */
const PAUSE_MS = { min: 2000, random: 3000 }
/** Comments are stored for a time in the video. Phones don't know the current time of a video, so this one is used for all comments. */
export const ALL_TIMES = 0

/** Repeats the comments of one video: first in their order, then in a random one. */
export class BarrageCycle {
  private list: IBarrageItem[] = []
  private cursor = 0
  private nextBarrageTime = 0

  constructor(videoID: number) {
    void CommunityVideoHandler.instance.contentList(videoID, ALL_TIMES).then(({ code, list }) => {
      if (!code && list) this.list.push(...list)
    })
  }

  /** The next comment, or undefined if it is too early for one. */
  next(): IBarrageItem | undefined {
    if (this.list.length === 0 || now() < this.nextBarrageTime) return undefined
    if (this.cursor >= this.list.length) {
      this.list = ArrayUtil.shuffleArray(this.list)
      this.cursor = 0
    }
    this.nextBarrageTime = now() + PAUSE_MS.min + PAUSE_MS.random * Math.random()
    return this.list[this.cursor++]
  }

  /** Adds a comment that was already shown. It is repeated in the next round. */
  add(comment: IBarrageItem): void {
    this.list.splice(this.cursor++, 0, comment)
  }
}
