import { ports } from '#platform/engine/current'
import { input } from '#platform/engine/input'
import { now } from '#platform/engine/time'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import { uiStage } from '#platform/ui/stage'
import type { Vec2 } from '#platform/util/geometry'

/** A finger needs a little room to tap; a mouse stands still. */
const DRAG_START_FINGER = 10
const DRAG_START_MOUSE = 5

interface Grip {
  id: number
  x: number
  y: number
  scrolls: boolean
  /** This touch has stopped a movement, so its release has to bring the content to rest. */
  caught: boolean
}

const point: Vec2 = { x: 0, y: 0 }

/** The finger on a scroll pane, and the wheel over it. */
export class ScrollTouch {
  private _grip: Grip | null = null

  constructor(private readonly _pane: FuiScrollPane) {
    const { owner } = _pane
    owner.on(FuiEvents.TOUCH_BEGIN, this._begin, this)
    owner.on(FuiEvents.TOUCH_MOVE, this._move, this)
    owner.on(FuiEvents.TOUCH_END, this._end, this)
    owner.on(FuiEvents.TOUCH_CANCEL, this._end, this)
    owner.on(FuiEvents.WHEEL, this._wheel, this)
  }

  get scrolls(): boolean {
    return this._grip?.scrolls ?? false
  }

  letGo(): void {
    this._grip = null
  }

  /** Code has put the content elsewhere: the drag goes on from there. */
  regrip(): void {
    if (this._grip?.scrolls) this._pane.fuiGrab(this._grip.x, this._grip.y, now())
  }

  private _begin(event: FuiEvent): void {
    // A child may have kept the end of the last touch to itself.
    if (this._grip && !input.isTracked(this._grip.id)) this._grip = null
    if (!this._pane.touchEnabled || this._grip || event.button > 0) return
    const caught = this._pane.fuiIsMoving
    // A touch that stops a list in full flight isn't meant for the row under the finger.
    if (this._pane.fuiFlies) uiStage.root?.input.cancelClick(event.id)
    this._pane.fuiHalt()
    const { x, y } = this._pane.owner.globalToLocal(event.pos.x, event.pos.y, point)
    this._grip = { id: event.id, x, y, scrolls: false, caught }
  }

  private _move(event: FuiEvent): void {
    const grip = this._grip
    if (!grip || event.id !== grip.id) return
    const { x, y } = this._pane.owner.globalToLocal(event.pos.x, event.pos.y, point)
    if (!grip.scrolls) {
      if (this._isDrag(x - grip.x, y - grip.y)) this._take(grip, x, y)
      return
    }
    grip.x = x
    grip.y = y
    this._pane.fuiDrag(x, y, now())
  }

  private _isDrag(dx: number, dy: number): boolean {
    const least = ports().facts.isMobile ? DRAG_START_FINGER : DRAG_START_MOUSE
    const { fuiX, fuiY } = this._pane
    return (fuiX.movable && Math.abs(dx) >= least) || (fuiY.movable && Math.abs(dy) >= least)
  }

  /** The content follows from here on, without a jump over the first units. */
  private _take(grip: Grip, x: number, y: number): void {
    if (!uiStage.root?.input.fuiTakeTouch(grip.id, this._pane.owner)) {
      this._release(grip)
      return
    }
    grip.x = x
    grip.y = y
    grip.scrolls = true
    this.regrip()
  }

  private _end(event: FuiEvent): void {
    if (this._grip && event.id === this._grip.id) this._release(this._grip)
  }

  private _release(grip: Grip): void {
    this._grip = null
    if (grip.scrolls || grip.caught) this._pane.fuiRelease(grip.scrolls ? now() : null)
  }

  /** What can't move lets the wheel through to the pane around it. */
  private _wheel(event: FuiEvent): void {
    if (this._pane.wheelEnabled && !this._grip && event.wheelDelta !== 0 && this._pane.fuiRoll(event.wheelDelta)) event.stopPropagation()
  }
}
