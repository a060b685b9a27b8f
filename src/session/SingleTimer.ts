import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'

/** A timer of which at most one runs: setting it again cancels the earlier one. */
export class SingleTimer {
  private id: TimerId = 0

  set(ms: number, callback: () => void): void {
    this.cancel()
    this.id = timers.once(callback, ms)
  }

  cancel(): void {
    timers.clear(this.id)
  }
}
