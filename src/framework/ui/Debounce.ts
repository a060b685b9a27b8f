import { now } from '#platform/engine/time'

const DOUBLE_TAP_MS = 300

/** Accepts a press only if the last accepted one is some time ago, by default the time of a double tap. */
export class Debounce {
  private lastPress = Number.NEGATIVE_INFINITY

  constructor(private readonly pauseMs = DOUBLE_TAP_MS) {}

  accepts(): boolean {
    if (now() - this.lastPress < this.pauseMs) return false
    this.lastPress = now()
    return true
  }

  reset(): void {
    this.lastPress = Number.NEGATIVE_INFINITY
  }
}
