import type { ClockPort } from '#platform/ports'

/** Runs the function in a later task; an urgent one comes before pending frames. */
type TaskQueue = (fn: () => void, isUrgent: boolean) => void

interface Scheduler {
  postTask(fn: () => void, options: { priority: 'user-blocking' | 'user-visible' }): Promise<unknown>
}

/** ms after a frame in which timers without delay come before the next frame. */
const FRAME_DELAY_MS = 30

function taskQueue(): TaskQueue {
  const { scheduler } = globalThis as { scheduler?: Scheduler }
  if (scheduler) return (fn, isUrgent) => void scheduler.postTask(fn, { priority: isUrgent ? 'user-blocking' : 'user-visible' })
  const { port1, port2 } = new MessageChannel()
  const waiting: (() => void)[] = []
  port1.onmessage = () => waiting.shift()?.()
  return (fn) => {
    waiting.push(fn)
    port2.postMessage(null)
  }
}

export class PageClock implements ClockPort {
  /** Timers without delay. Their handles are below 0. */
  private readonly immediateTimers = new Map<number, () => void>()
  private lastTurn = 0
  private readonly runLater = taskQueue()
  private frameEnd = 0
  private frameTime = 0

  now(): number {
    return performance.now()
  }

  wall(): number {
    return Date.now()
  }

  /**
   * Browsers delay timers that set each other by 4 ms, and by a whole frame if the page draws all the time, which would
   * slow down loading. So timers without delay don't use the browser's timers, and get as much time between two frames
   * as a frame takes.
   */
  setTimer(fn: () => void, ms: number): number {
    if (ms > 0) return window.setTimeout(fn, ms)
    const handle = --this.lastTurn
    this.immediateTimers.set(handle, fn)
    const run = () => {
      const turn = this.immediateTimers.get(handle)
      this.immediateTimers.delete(handle)
      turn?.()
    }
    this.runLater(run, performance.now() - this.frameEnd < Math.max(FRAME_DELAY_MS, this.frameTime))
    return handle
  }

  clearTimer(handle: unknown): void {
    if (!this.immediateTimers.delete(handle as number)) window.clearTimeout(handle as number)
  }

  /** Requests the next frame first, so that an exception doesn't end the loop. */
  onFrame(fn: () => void): void {
    const frame = () => {
      requestAnimationFrame(frame)
      const start = performance.now()
      try {
        fn()
      } finally {
        this.frameEnd = performance.now()
        this.frameTime = this.frameEnd - start
      }
    }
    requestAnimationFrame(frame)
  }
}
