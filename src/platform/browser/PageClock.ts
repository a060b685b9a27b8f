import type { ClockPort } from '#platform/ports'

export class PageClock implements ClockPort {
  /** Timers without delay, by handles below 0. The browser's own would wait for 4 ms each when one sets the next, and on a busy page for a frame. */
  private readonly turns = new Map<number, () => void>()
  private readonly channel = new MessageChannel()
  private lastTurn = 0

  constructor() {
    this.channel.port1.onmessage = ({ data }) => {
      const fn = this.turns.get(data)
      this.turns.delete(data)
      fn?.()
    }
  }

  now(): number {
    return performance.now()
  }

  wall(): number {
    return Date.now()
  }

  setTimer(fn: () => void, ms: number): number {
    if (ms > 0) return window.setTimeout(fn, ms)
    this.turns.set(--this.lastTurn, fn)
    this.channel.port2.postMessage(this.lastTurn)
    return this.lastTurn
  }

  clearTimer(handle: unknown): void {
    if (!this.turns.delete(handle as number)) window.clearTimeout(handle as number)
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
