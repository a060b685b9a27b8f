import { now } from '#platform/engine/time'

/** A second press within this time is ignored. */
const DOUBLE_TAP_MS = 300

/** Accepts only the first press of a double tap. */
export class Debounce {
  private lastPress = Number.NEGATIVE_INFINITY

  accepts(): boolean {
    if (now() - this.lastPress < DOUBLE_TAP_MS) return false
    this.lastPress = now()
    return true
  }

  reset(): void {
    this.lastPress = Number.NEGATIVE_INFINITY
  }
}
