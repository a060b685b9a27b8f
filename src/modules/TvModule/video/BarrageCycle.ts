import { ArrayUtil } from '#common/ArrayUtil'
import type { IBarrageItem } from '#models/vo/videos'
import { now } from '#platform/engine/time'
import { CommunityVideoHandler } from '#session/handlers/CommunityVideoHandler'

/** ms between two comments: the least, and the most that chance adds. */
const PAUSE = { least: 2000, chance: 3000 }
/** Phones can't tell how far a video is. All comments belong to its beginning, so that everybody sees those of everybody. */
export const ALL_TIMES = 0

/** The comments of one video. They come round and round, after the first time in any order. */
export class BarrageCycle {
  private list: IBarrageItem[] = []
  private cursor = 0
  private nextBarrageTime = 0

  constructor(videoID: number) {
    void CommunityVideoHandler.instance.contentList(videoID, ALL_TIMES).then(({ code, list }) => {
      if (!code && list) this.list.push(...list)
    })
  }

  /** The comment whose turn it is, if any. */
  next(): IBarrageItem | undefined {
    if (this.list.length === 0 || now() < this.nextBarrageTime) return undefined
    if (this.cursor >= this.list.length) {
      this.list = ArrayUtil.shuffleArray(this.list)
      this.cursor = 0
    }
    this.nextBarrageTime = now() + PAUSE.least + PAUSE.chance * Math.random()
    return this.list[this.cursor++]
  }

  /** One that has just been shown; its turn comes in the next round. */
  add(comment: IBarrageItem): void {
    this.list.splice(this.cursor++, 0, comment)
  }
}
