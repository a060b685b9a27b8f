import { catchUp, describeActivity, isBusy } from '#platform/headless/activity'
import type { ClockPort } from '#platform/ports'

interface Waiting {
  fn: () => void
  at: number
  order: number
}

const FRAME = 1000 / 60
/** Virtual time runs at most this much faster than real time while something real is under way. */
const MOST_SPEED = 20
/** More timers than this without any time passing: one of them sets itself again with 0 ms, for ever. */
const MOST_TIMERS_AT_ONCE = 100_000

/** A clock that only moves when a test says so. */
export class SteppedClock implements ClockPort {
  private time = 0
  private order = 0
  /** Real ms that virtual time still has to be held back. */
  private ahead = 0
  private nextFrame = FRAME
  private frameListener: (() => void) | null = null
  private readonly timers = new Set<Waiting>()

  constructor(private readonly start = Date.UTC(2026, 0, 15, 4)) {}

  now(): number {
    return this.time
  }

  wall(): number {
    return Math.floor(this.start + this.time)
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

  /** Timers and frames in order of time, 60 frames a second. */
  advance(ms: number): void {
    const end = this.time + ms
    while (this.nextFrame <= end) {
      this.runTimers(this.nextFrame)
      this.time = Math.max(this.time, this.nextFrame)
      this.nextFrame += FRAME
      this.frameListener?.()
    }
    this.runTimers(end)
    this.time = Math.max(this.time, end)
  }

  /** Exactly one frame, after the timers that are due by then. */
  frame(dtMs = FRAME): void {
    const at = this.time + dtMs
    this.runTimers(at)
    this.time = Math.max(this.time, at)
    this.nextFrame = this.time + FRAME
    this.frameListener?.()
  }

  /** Time passes inside a call: nothing runs. */
  spend(ms: number): void {
    this.time += ms
  }

  /** Steps frames and lets real input and output through between them until `done` answers true. */
  async until(done: () => boolean, limitMs = 60_000): Promise<void> {
    const end = this.time + limitMs
    let realBefore = performance.now()
    while (!done()) {
      if (this.time >= end) throw new Error(`still waiting after ${limitMs} ms; ${this.describe()}`)
      this.frame()
      await catchUp()
      if (isBusy()) {
        this.ahead = Math.max(0, this.ahead + FRAME / MOST_SPEED - (performance.now() - realBefore))
        realBefore = performance.now()
        // Saved up, because no real timer is shorter.
        if (this.ahead >= 1) {
          await new Promise<void>((resolve) => setTimeout(resolve, this.ahead))
          this.ahead -= performance.now() - realBefore
        }
      }
      realBefore = performance.now()
    }
  }

  /** Runs one timer after another, so that each sees those that an earlier one has set or cleared. */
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
      if (runs > MOST_TIMERS_AT_ONCE) throw new Error(`a timer sets itself again with 0 ms, for ever: ${next.fn}`)
      this.time = Math.max(this.time, next.at)
      next.fn()
    }
  }

  private describe(): string {
    const activity = describeActivity()
    return `under way: ${activity.length > 0 ? activity.join(', ') : 'nothing'}; ${this.timers.size} timers wait`
  }
}

/** For playing from Node in real time. */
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
