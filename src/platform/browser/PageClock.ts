import type { ClockPort } from '#platform/ports'

export class PageClock implements ClockPort {
  now(): number {
    return performance.now()
  }

  wall(): number {
    return Date.now()
  }

  setTimer(fn: () => void, ms: number): number {
    return window.setTimeout(fn, ms)
  }

  clearTimer(handle: unknown): void {
    window.clearTimeout(handle as number)
  }

  /** The next frame is asked for first: no exception can end the loop. */
  onFrame(fn: () => void): void {
    const frame = () => {
      requestAnimationFrame(frame)
      fn()
    }
    requestAnimationFrame(frame)
  }
}
