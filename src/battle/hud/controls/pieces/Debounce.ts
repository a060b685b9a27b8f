import { now } from '#platform/engine/time'

/** ms of engine time in which a second press is ignored. */
const PAUSE = 300

/** Makes one press of a double tap. */
export class Debounce {
  private lastPress = Number.NEGATIVE_INFINITY

  accepts(): boolean {
    if (now() - this.lastPress < PAUSE) return false
    this.lastPress = now()
    return true
  }

  reset(): void {
    this.lastPress = Number.NEGATIVE_INFINITY
  }
}
