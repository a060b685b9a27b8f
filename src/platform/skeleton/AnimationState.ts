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
  private _time = 0
  private _played = 0
  private _running = true
  private _completed = false
  private _live = true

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
    return this._time
  }

  set currentTime(seconds: number) {
    const total = this.totalTime
    const held = Math.max(0, seconds)
    this._time = this.playTimes === 0 && total > 0 ? held % total : Math.min(held, total)
  }

  /** All its plays are over; the last frame stays. */
  get isCompleted(): boolean {
    return this._completed
  }

  /** False once another state has replaced this one. */
  get isLive(): boolean {
    return this._live
  }

  stop(): void {
    this._running = false
  }

  get engRunning(): boolean {
    return this._live && this._running && !this._completed
  }

  engReplace(): void {
    this._live = false
  }

  /** A step may be longer than several plays. Returns whether the last one has ended in it. */
  engAdvance(seconds: number): boolean {
    const total = this.totalTime
    const time = this._time + seconds * this.timeScale
    if (time >= 0 && time < total) {
      this._time = time
      return false
    }
    const plays = total > 0 ? Math.floor(time / total) : 1
    this._played += plays
    if (this.playTimes > 0 && this._played >= this.playTimes) {
      this._time = total
      this._completed = true
      return true
    }
    this._time = total > 0 ? time - plays * total : 0
    return false
  }
}
