import { guard } from '#platform/engine/current'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiGauge } from '#platform/ui/FuiGauge'
import type { FuiObject } from '#platform/ui/FuiObject'
import { registerKind } from '#platform/ui/kinds'
import type { Vec2 } from '#platform/util/geometry'

/** A touch that moves the grip: its start, and the fraction of the range at that point. */
interface SliderDrag {
  id: number
  at: Vec2
  fraction: number
}

/** A slider. The package's relations keep its child "grip" at the end of the bar. */
export class FuiSlider extends FuiGauge {
  wholeNumbers = false
  /** If true, a press beside the grip moves it there. */
  changeOnClick = true
  private _reverse = false
  private drag: SliderDrag | null = null

  get reverse(): boolean {
    return this._reverse
  }

  set reverse(on: boolean) {
    if (on === this._reverse) return
    this._reverse = on
    this.fuiShow()
  }

  protected override get fuiBackwards(): boolean {
    return this._reverse
  }

  override fuiEmit(type: string, event: FuiEvent): void {
    guard(this.react, this, type, event)
    super.fuiEmit(type, event)
  }

  private react(type: string, event: FuiEvent): void {
    if (type === FuiEvents.TOUCH_BEGIN) this.begin(event)
    else if (event.id !== this.drag?.id) return
    else if (type === FuiEvents.TOUCH_MOVE) this.pullTo(this.drag, this.globalToLocal(event.pos.x, event.pos.y))
    else if (type === FuiEvents.TOUCH_END || type === FuiEvents.TOUCH_CANCEL) this.drag = null
  }

  private begin(event: FuiEvent): void {
    if (event.button !== 0 || this.drag) return
    const grip = this.findChild('grip')
    event.fuiAt(this).captureTouch()
    // The game listens for the touch's end on the grip. It gets that wherever the finger began and ends.
    if (grip) event.fuiAt(grip).captureTouch()
    this.root?.input.fuiKeepTouch(event.id)
    const at = this.globalToLocal(event.pos.x, event.pos.y)
    const isOnGrip = !!grip && event.initiator.isWithin(grip)
    const from = grip && this.changeOnClick && !isOnGrip ? this.centreOf(grip) : at
    this.drag = { id: event.id, at: from, fraction: this.fuiFraction }
    this.pullTo(this.drag, at)
  }

  private centreOf(grip: FuiObject): Vec2 {
    const { x, y } = grip.localToGlobal(grip.width / 2, grip.height / 2)
    return this.globalToLocal(x, y)
  }

  private pullTo(pull: SliderDrag, at: Vec2): void {
    const track = this.fuiTrack
    if (!track || track.length <= 0) return
    const way = (at[track.axis] - pull.at[track.axis]) / track.length
    this.change(pull.fraction + (this._reverse ? -way : way))
  }

  /** Called for changes by the player. Only these are sent to listeners. */
  private change(fraction: number): void {
    const exact = this.min + Math.max(0, Math.min(1, fraction)) * (this.max - this.min)
    const value = this.wholeNumbers ? Math.round(exact) : exact
    if (value === this.value) return
    this.value = value
    this.fuiNotify(FuiEvents.STATUS_CHANGED)
  }
}

registerKind('slider', FuiSlider)
