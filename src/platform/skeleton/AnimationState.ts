import type { AnimationData } from '#platform/skeleton/data'

/** One playing of an animation. Not reused, so callers can keep it and check it later. */
export class AnimationState {
  timeScale = 1
  /** 0: endless. */
  readonly playTimes: number
  /** Whether the animation changes slots. */
  displayControl = true
  readonly engData: AnimationData
  /** The last key found in each track, where the next search begins. */
  readonly engCursors: Uint16Array
  private time = 0
  private played = 0
  private running = true
  private completed = false
  private live = true

  /** -1: as often as the animation itself says. */
  constructor(data: AnimationData, times: number) {
    this.engData = data
    this.engCursors = new Uint16Array(data.cursors)
    this.playTimes = times < 0 ? data.times : times
  }

  get name(): string {
    return this.engData.name
  }

  /** Seconds of one play. */
  get totalTime(): number {
    return this.engData.seconds
  }

  /** Seconds inside the current play. */
  get currentTime(): number {
    return this.time
  }

  set currentTime(seconds: number) {
    const total = this.totalTime
    const held = Math.max(0, seconds)
    this.time = this.playTimes === 0 && total > 0 ? held % total : Math.min(held, total)
  }

  /** True when all repetitions are over. The last frame stays. */
  get isCompleted(): boolean {
    return this.completed
  }

  /** False when another animation has replaced this one. */
  get isLive(): boolean {
    return this.live
  }

  stop(): void {
    this.running = false
  }

  get engRunning(): boolean {
    return this.live && this.running && !this.completed
  }

  engReplace(): void {
    this.live = false
  }

  /** Advances by any time, even longer than a repetition. Returns whether the animation has ended now. */
  engAdvance(seconds: number): boolean {
    const total = this.totalTime
    const time = this.time + seconds * this.timeScale
    if (time >= 0 && time < total) {
      this.time = time
      return false
    }
    const plays = total > 0 ? Math.floor(time / total) : 1
    this.played += plays
    if (this.playTimes > 0 && this.played >= this.playTimes) {
      this.time = total
      this.completed = true
      return true
    }
    this.time = total > 0 ? time - plays * total : 0
    return false
  }
}
