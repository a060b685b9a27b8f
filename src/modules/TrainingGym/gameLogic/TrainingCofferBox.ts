import type { BoxEntry } from '#battle/define/snapshot'
import { battleTimeOf } from '#common/BattleTime'
import type { Vec2 } from '#platform/util/geometry'
import type { AudioItem } from '#services/sound/AudioItem'

const OPENINGS_TO_COMPLETE = 3

/** A coffer of the replayed battle. */
export class TrainingCofferBox {
  /** The coffer's element, 1 to 5. */
  readonly color: number
  pos: Vec2
  openTimes: number
  isOpening: boolean
  /** Percent, and percent a second. */
  openProgress: number
  openSpeed: number
  /** Battle time; 0: it has never been blocked. */
  blockEndTime: number
  /** The coffer's place among the completed ones, from 0. */
  openIndex = 0
  /** Which of the progress thresholds have been announced. */
  readonly progressTipsFlag: boolean[] = []
  sound: AudioItem | undefined

  constructor({ color, pos, openedCount = 0, progress = 0, speed = 0, blockEndTime }: BoxEntry) {
    this.color = color
    this.pos = pos
    this.openTimes = openedCount
    this.openProgress = progress
    this.openSpeed = speed
    this.isOpening = speed !== 0
    this.blockEndTime = battleTimeOf(blockEndTime)
  }

  get isFull(): boolean {
    return this.openTimes === OPENINGS_TO_COMPLETE
  }

  endOpening(): void {
    this.isOpening = false
    this.openProgress = this.openSpeed = 0
    this.sound?.stopEffect()
  }
}
