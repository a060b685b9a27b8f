import type { ClockPort } from '#platform/ports'

/** Runs the function in a later task of the page, ahead of frames that are due if it is urgent. */
type TaskQueue = (fn: () => void, isUrgent: boolean) => void

interface Scheduler {
  postTask(fn: () => void, options: { priority: 'user-blocking' | 'user-visible' }): Promise<unknown>
}

/** ms for which frames may be put off at least. */
const PATIENCE = 30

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
  /** Timers without delay, by handles below 0. */
  private readonly turns = new Map<number, () => void>()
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
   * Where the browser's own timers are set one by the next, as in loading, each waits for 4 ms, and for a whole frame on a page that draws without
   * a pause. So those without delay get as much time between two frames as a frame takes.
   */
  setTimer(fn: () => void, ms: number): number {
    if (ms > 0) return window.setTimeout(fn, ms)
    const handle = --this.lastTurn
    this.turns.set(handle, fn)
    const run = () => {
      const turn = this.turns.get(handle)
      this.turns.delete(handle)
      turn?.()
    }
    this.runLater(run, performance.now() - this.frameEnd < Math.max(PATIENCE, this.frameTime))
    return handle
  }

  clearTimer(handle: unknown): void {
    if (!this.turns.delete(handle as number)) window.clearTimeout(handle as number)
  }

  /** The next frame is asked for first: no exception can end the loop. */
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
