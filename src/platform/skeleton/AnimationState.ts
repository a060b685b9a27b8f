import type { AnimationData } from '#platform/skeleton/data'

/** A single run of an animation. Never pooled, so that its caller can keep it and ask later. */
export class AnimationState {
  timeScale = 1
  /** 0: endless. */
  readonly playTimes: number
  /** Whether this state may change slots. */
  displayControl = true
  readonly engData: AnimationData
  /** For each track the key that was found last. */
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

  /** All its plays are over; the last frame stays. */
  get isCompleted(): boolean {
    return this.completed
  }

  /** False once another state has replaced this one. */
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

  /** A step may be longer than several plays. Returns whether the last one has ended in it. */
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
