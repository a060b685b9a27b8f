import { describeActivity, finishRealWork, isBusy } from '#platform/headless/activity'
import type { ClockPort } from '#platform/ports'

interface Waiting {
  fn: () => void
  at: number
  order: number
}

const FRAME = 1000 / 60
/** While real requests are under way, the clock runs at most this much faster than real time. */
const MAX_SPEED = 20
/** With more timers than this at the same time, one of them must be setting itself again without a delay. */
const MAX_TIMERS_AT_ONCE = 100_000

/** A clock that only advances when a test says so. */
export class SteppedClock implements ClockPort {
  /** How long a frame lasts. */
  frameMs = FRAME
  private time = 0
  private order = 0
  /** ms of real time that the clock still has to wait. */
  private heldBack = 0
  private nextFrame = FRAME
  private frameListener: (() => void) | null = null
  private readonly timers = new Set<Waiting>()

  constructor(private start = Date.UTC(2026, 0, 15, 4)) {}

  now(): number {
    return this.time
  }

  wall(): number {
    return Math.floor(this.start + this.time)
  }

  /** Sets the date and time of day. `now()` runs on evenly. */
  setWall(ms: number): void {
    this.start = ms - this.time
  }

  setTimer(fn: () => void, ms: number): Waiting {
    const timer = { fn, at: this.time + Math.max(0, ms), order: ++this.order }
    this.timers.add(timer)
    return timer
  }

  clearTimer(handle: unknown): void {
    this.timers.delete(handle as Waiting)
  }

  onFrame(fn: () => void): void {
    this.frameListener = fn
  }

  /** Runs timers and frames, in order of time. */
  advance(ms: number): void {
    const end = this.time + ms
    while (this.nextFrame <= end) {
      this.runTimers(this.nextFrame)
      this.time = Math.max(this.time, this.nextFrame)
      this.nextFrame += this.frameMs
      this.frameListener?.()
    }
    this.runTimers(end)
    this.time = Math.max(this.time, end)
  }

  /** Runs a single frame, after the timers that are due by then. */
  frame(dtMs = this.frameMs): void {
    const at = this.time + dtMs
    this.runTimers(at)
    this.time = Math.max(this.time, at)
    this.nextFrame = this.time + this.frameMs
    this.frameListener?.()
  }

  /** Advances the time without running anything, as slow code does. */
  spend(ms: number): void {
    this.time += ms
  }

  /** Runs frames until `done` returns true. Between two frames, real requests and connections get time. */
  async until(done: () => boolean, limitMs = 60_000): Promise<void> {
    const end = this.time + limitMs
    let realBefore = performance.now()
    while (!done()) {
      if (this.time >= end) throw new Error(`still waiting after ${limitMs} ms; ${this.describe()}`)
      this.frame()
      await finishRealWork()
      if (isBusy()) {
        this.heldBack = Math.max(0, this.heldBack + FRAME / MAX_SPEED - (performance.now() - realBefore))
        realBefore = performance.now()
        // Waits only when a whole millisecond has added up, because real timers can't be shorter.
        if (this.heldBack >= 1) {
          await new Promise<void>((resolve) => setTimeout(resolve, this.heldBack))
          this.heldBack -= performance.now() - realBefore
        }
      }
      realBefore = performance.now()
    }
  }

  /** Runs timers one by one, because each may set or clear others. */
  private runTimers(until: number): void {
    let runs = 0
    for (;;) {
      let next: Waiting | null = null
      for (const timer of this.timers) {
        if (timer.at > until) continue
        if (!next || timer.at < next.at || (timer.at === next.at && timer.order < next.order)) next = timer
      }
      if (!next) return
      this.timers.delete(next)
      runs = next.at > this.time ? 0 : runs + 1
      if (runs > MAX_TIMERS_AT_ONCE) throw new Error(`a timer sets itself again with 0 ms, for ever: ${next.fn}`)
      this.time = Math.max(this.time, next.at)
      next.fn()
    }
  }

  private describe(): string {
    const activity = describeActivity()
    return `under way: ${activity.length > 0 ? activity.join(', ') : 'nothing'}; ${this.timers.size} timers wait`
  }
}

/** Real time, for running the client in Node. */
export class RealClock implements ClockPort {
  now(): number {
    return performance.now()
  }

  wall(): number {
    return Date.now()
  }

  setTimer(fn: () => void, ms: number): unknown {
    return setTimeout(fn, ms)
  }

  clearTimer(handle: unknown): void {
    clearTimeout(handle as NodeJS.Timeout)
  }

  onFrame(fn: () => void): void {
    setInterval(fn, FRAME).unref()
  }
}
