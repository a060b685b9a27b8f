import { CombatApi } from '#battle/context/CombatApi'
import type { RawTouch } from '#platform/engine/input'
import type { TimerId } from '#platform/engine/time'
import { FuiRoot } from '#platform/ui/FuiRoot'

/** A touch and where it started, in the engine's coordinates. */
export interface TouchRecord {
  id: number
  xpos: number
  ypos: number
}

/** A finger may move less than 5 units. */
const MAX_DRIFT_SQUARED = 25

/** Closes a tip when the touch that opened it ends or moves away. Other fingers don't count. */
export class TipsCloser {
  private touch: TouchRecord | null = null
  private closing: TimerId = 0

  constructor(private readonly close: () => void) {}

  watch(touch: TouchRecord, closeOnRelease: boolean, closeOnMove: boolean): void {
    this.stop()
    this.touch = touch
    const { node } = FuiRoot.inst
    if (closeOnRelease) for (const end of ['touch-end', 'touch-cancel']) node.on(end, this.onEnd, this)
    if (closeOnMove) node.on('touch-move', this.onMove, this)
  }

  stop(): void {
    FuiRoot.inst.node.offOwner(this)
    CombatApi.scope.cancel(this.closing)
  }

  private onMove(touch: RawTouch): void {
    if (this.touch && (touch.x - this.touch.xpos) ** 2 + (touch.y - this.touch.ypos) ** 2 >= MAX_DRIFT_SQUARED) this.onEnd(touch)
  }

  /** The tip closes after this event, so that the other listeners of the touch still find it. */
  private onEnd(touch: RawTouch): void {
    if (touch.id !== this.touch?.id) return
    this.stop()
    this.closing = CombatApi.scope.once(this.close)
  }
}
