import { ports } from '#platform/engine/current'
import { input } from '#platform/engine/input'
import { now } from '#platform/engine/time'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import { uiStage } from '#platform/ui/stage'
import type { Vec2 } from '#platform/util/geometry'

/** Units that a finger or the mouse may move before it scrolls. A tap with a finger is less exact. */
const DRAG_START_FINGER = 10
const DRAG_START_MOUSE = 5

interface Grip {
  id: number
  x: number
  y: number
  scrolls: boolean
  /** True if the touch has stopped a movement. When it ends, the content still has to move to a page or row. */
  hasStoppedMovement: boolean
}

const point: Vec2 = { x: 0, y: 0 }

/** Handles the finger and the mouse wheel on a scroll pane. */
export class ScrollTouch {
  private grip: Grip | null = null

  constructor(private readonly pane: FuiScrollPane) {
    const { owner } = pane
    owner.on(FuiEvents.TOUCH_BEGIN, this.begin, this)
    owner.on(FuiEvents.TOUCH_MOVE, this.move, this)
    owner.on(FuiEvents.TOUCH_END, this.end, this)
    owner.on(FuiEvents.TOUCH_CANCEL, this.end, this)
    owner.on(FuiEvents.WHEEL, this.wheel, this)
  }

  get scrolls(): boolean {
    return this.grip?.scrolls ?? false
  }

  letGo(): void {
    this.grip = null
  }

  /** Called when code has scrolled during a drag: the drag goes on from the new position. */
  restartDrag(): void {
    if (this.grip?.scrolls) this.pane.fuiGrab(this.grip.x, this.grip.y, now())
  }

  private begin(event: FuiEvent): void {
    // A child may have stopped the event that ended the last touch.
    if (this.grip && !input.isTracked(this.grip.id)) this.grip = null
    if (!this.pane.touchEnabled || this.grip || event.button > 0) return
    const caught = this.pane.fuiIsMoving
    // A touch that stops a fast list isn't a click on the row under the finger.
    if (this.pane.fuiIsFast) uiStage.root?.input.cancelClick(event.id)
    this.pane.fuiHalt()
    const { x, y } = this.pane.owner.globalToLocal(event.pos.x, event.pos.y, point)
    this.grip = { id: event.id, x, y, scrolls: false, hasStoppedMovement: caught }
  }

  private move(event: FuiEvent): void {
    const grip = this.grip
    if (!grip || event.id !== grip.id) return
    const { x, y } = this.pane.owner.globalToLocal(event.pos.x, event.pos.y, point)
    if (!grip.scrolls) {
      if (this.isDrag(x - grip.x, y - grip.y)) this.startScrolling(grip, x, y)
      return
    }
    grip.x = x
    grip.y = y
    this.pane.fuiDrag(x, y, now())
  }

  private isDrag(dx: number, dy: number): boolean {
    const least = ports().facts.isMobile ? DRAG_START_FINGER : DRAG_START_MOUSE
    const { fuiX, fuiY } = this.pane
    return (fuiX.movable && Math.abs(dx) >= least) || (fuiY.movable && Math.abs(dy) >= least)
  }

  /** From here on the content follows the finger. The units moved so far are left out, or it would jump. */
  private startScrolling(grip: Grip, x: number, y: number): void {
    if (!uiStage.root?.input.fuiTakeTouch(grip.id, this.pane.owner)) {
      this.release(grip)
      return
    }
    grip.x = x
    grip.y = y
    grip.scrolls = true
    this.restartDrag()
  }

  private end(event: FuiEvent): void {
    if (this.grip && event.id === this.grip.id) this.release(this.grip)
  }

  private release(grip: Grip): void {
    this.grip = null
    if (grip.scrolls || grip.hasStoppedMovement) this.pane.fuiRelease(grip.scrolls ? now() : null)
  }

  /** If the pane can't scroll that way, the pane around it gets the wheel. */
  private wheel(event: FuiEvent): void {
    if (this.pane.wheelEnabled && !this.grip && event.wheelDelta !== 0 && this.pane.fuiRoll(event.wheelDelta)) event.stopPropagation()
  }
}
