import { input } from '#platform/engine/input'
import { timers } from '#platform/engine/time'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'

/** Pause between two looks whether the finger is still there. */
const LOOK_MS = 50

/**
 * For a list whose entries change by themselves, as a channel's lines do. While a finger lies on it, its rows stay as they are, because the tap is meant
 * for what the player saw there when the finger came down.
 */
export class SteadyList {
  private touchID = 0
  private waiting: (() => void) | null = null

  constructor(private readonly view: FuiList) {
    view.on(FuiEvents.TOUCH_BEGIN, ({ id }: FuiEvent) => {
      this.touchID = id
    })
  }

  get isHeld(): boolean {
    return input.isTracked(this.touchID)
  }

  /** Fills the rows: at once, or when the finger has gone. A later call then replaces this one. */
  fill(fill: () => void): void {
    const waits = this.waiting !== null
    this.waiting = fill
    if (!waits) this.run()
  }

  private run(): void {
    const { waiting } = this
    if (this.view.isDisposed) return
    if (this.isHeld) timers.once(() => this.run(), LOOK_MS)
    else {
      this.waiting = null
      waiting?.()
    }
  }
}
