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
  private _now = 0
  private _order = 0
  /** Real ms that virtual time still has to be held back. */
  private _ahead = 0
  private _nextFrame = FRAME
  private _frame: (() => void) | null = null
  private readonly _timers = new Set<Waiting>()

  constructor(private readonly _start = Date.UTC(2026, 0, 15, 4)) {}

  now(): number {
    return this._now
  }

  wall(): number {
    return Math.floor(this._start + this._now)
  }

  setTimer(fn: () => void, ms: number): Waiting {
    const timer = { fn, at: this._now + Math.max(0, ms), order: ++this._order }
    this._timers.add(timer)
    return timer
  }

  clearTimer(handle: unknown): void {
    this._timers.delete(handle as Waiting)
  }

  onFrame(fn: () => void): void {
    this._frame = fn
  }

  /** Timers and frames in order of time, 60 frames a second. */
  advance(ms: number): void {
    const end = this._now + ms
    while (this._nextFrame <= end) {
      this._runTimers(this._nextFrame)
      this._now = Math.max(this._now, this._nextFrame)
      this._nextFrame += FRAME
      this._frame?.()
    }
    this._runTimers(end)
    this._now = Math.max(this._now, end)
  }

  /** Exactly one frame, after the timers that are due by then. */
  frame(dtMs = FRAME): void {
    const at = this._now + dtMs
    this._runTimers(at)
    this._now = Math.max(this._now, at)
    this._nextFrame = this._now + FRAME
    this._frame?.()
  }

  /** Time passes inside a call: nothing runs. */
  spend(ms: number): void {
    this._now += ms
  }

  /** Steps frames and lets real input and output through between them until `done` answers true. */
  async until(done: () => boolean, limitMs = 60_000): Promise<void> {
    const end = this._now + limitMs
    let realBefore = performance.now()
    while (!done()) {
      if (this._now >= end) throw new Error(`still waiting after ${limitMs} ms; ${this._describe()}`)
      this.frame()
      await catchUp()
      if (isBusy()) {
        this._ahead = Math.max(0, this._ahead + FRAME / MOST_SPEED - (performance.now() - realBefore))
        realBefore = performance.now()
        // Saved up, because no real timer is shorter.
        if (this._ahead >= 1) {
          await new Promise<void>((resolve) => setTimeout(resolve, this._ahead))
          this._ahead -= performance.now() - realBefore
        }
      }
      realBefore = performance.now()
    }
  }

  /** Runs one timer after another, so that each sees those that an earlier one has set or cleared. */
  private _runTimers(until: number): void {
    let runs = 0
    for (;;) {
      let next: Waiting | null = null
      for (const timer of this._timers) {
        if (timer.at > until) continue
        if (!next || timer.at < next.at || (timer.at === next.at && timer.order < next.order)) next = timer
      }
      if (!next) return
      this._timers.delete(next)
      runs = next.at > this._now ? 0 : runs + 1
      if (runs > MOST_TIMERS_AT_ONCE) throw new Error(`a timer sets itself again with 0 ms, for ever: ${next.fn}`)
      this._now = Math.max(this._now, next.at)
      next.fn()
    }
  }

  private _describe(): string {
    const activity = describeActivity()
    return `under way: ${activity.length > 0 ? activity.join(', ') : 'nothing'}; ${this._timers.size} timers wait`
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
