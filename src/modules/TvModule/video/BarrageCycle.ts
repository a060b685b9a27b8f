import { ArrayUtil } from '#common/ArrayUtil'
import type { IBarrageItem } from '#models/vo/videos'
import { now } from '#platform/engine/time'
import { CommunityVideoHandler } from '#session/handlers/CommunityVideoHandler'

/** ms between two comments: the least, and the most that chance adds. */
const PAUSE = { least: 2000, chance: 3000 }

interface Bucket {
  list: IBarrageItem[]
  cursor: number
}

/** The comments of one video, by minute. Those of the current minute come round and round, after the first time in any order. */
export class BarrageCycle {
  private readonly buckets = new Map<number, Bucket>()
  private nextBarrageTime = 0

  constructor(private readonly videoID: number) {}

  /** The comment whose turn it is, if any. */
  next(videoTime: number): IBarrageItem | undefined {
    if (now() < this.nextBarrageTime) return undefined
    const bucket = this.bucketAt(videoTime)
    if (bucket.list.length === 0) return undefined
    if (bucket.cursor >= bucket.list.length) {
      bucket.list = ArrayUtil.shuffleArray(bucket.list)
      bucket.cursor = 0
    }
    this.nextBarrageTime = now() + PAUSE.least + PAUSE.chance * Math.random()
    return bucket.list[bucket.cursor++]
  }

  add(comment: IBarrageItem): void {
    const { list } = this.bucketAt(comment.videoTime)
    const later = list.findIndex(({ videoTime }) => videoTime >= comment.videoTime)
    list.splice(later < 0 ? list.length : later, 0, comment)
  }

  /** Each minute is asked for once; a refused one stays empty. */
  private bucketAt(videoTime: number): Bucket {
    const minute = Math.floor(videoTime / 60)
    const known = this.buckets.get(minute)
    if (known) return known
    const bucket: Bucket = { list: [], cursor: 0 }
    this.buckets.set(minute, bucket)
    void CommunityVideoHandler.instance.contentList(this.videoID, minute).then(({ code, list }) => {
      if (!code && list) bucket.list = list
    })
    return bucket
  }
}
