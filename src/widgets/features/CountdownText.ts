import { DateUtil } from '#common/DateUtil'
import type { FuiObject } from '#platform/ui/FuiObject'

/**
 * Shows the time that is left until a time stamp of the server. Its owner calls `update` from `onFrame`, so there
 * is no timer to stop; the text is written once a second.
 */
export class CountdownText {
  private shown = Number.NaN

  constructor(
    private readonly field: FuiObject,
    /** Gets whole seconds, never below 0. */
    private readonly format: (seconds: number) => string = (seconds) => DateUtil.formatTime(seconds, 3, true),
  ) {}

  /** `stamp` in seconds. false once it has passed. */
  update(stamp: number): boolean {
    const left = DateUtil.secondsLeft(stamp)
    const seconds = Math.floor(left)
    if (seconds !== this.shown) {
      this.shown = seconds
      this.field.text = this.format(Math.max(0, seconds))
    }
    return left > 0
  }

  /** To be called when other code has written into the field, so that the next `update` writes again. */
  reset(): void {
    this.shown = Number.NaN
  }
}
