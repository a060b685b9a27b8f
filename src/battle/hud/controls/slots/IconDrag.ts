import { lift, putBack } from '#battle/hud/controls/pieces/lifting'
import type { RawTouch } from '#platform/engine/input'
import { now } from '#platform/engine/time'
import type { FuiObject } from '#platform/ui/FuiObject'

/** A finger that has moved this far from its press drags the icon. */
const DRAG_DISTANCE = 72
/** So does one that rests on the slot for longer than this. */
const DRAG_DELAY_MS = 1500

/** Follows the finger that presses a slot, and moves the slot's icon with it during a drag. */
export class IconDrag {
  private pressTime = 0
  /** Touches count y upwards. */
  private readonly pressPos = { x: 0, y: 0 }
  private readonly moved = { x: 0, y: 0 }
  /** The icon's position before the drag. */
  private readonly home = { x: 0, y: 0 }

  /** From the press to the finger's last position. */
  get moveDist(): number {
    return Math.hypot(this.moved.x, this.moved.y)
  }

  /** Whether the finger has moved or rested enough to start a drag. */
  get isDue(): boolean {
    return this.moveDist > DRAG_DISTANCE || now() - this.pressTime > DRAG_DELAY_MS
  }

  press({ x, y }: RawTouch): void {
    this.pressTime = now()
    this.pressPos.x = x
    this.pressPos.y = y
    this.moved.x = this.moved.y = 0
  }

  move({ x, y }: RawTouch): void {
    this.moved.x = x - this.pressPos.x
    this.moved.y = y - this.pressPos.y
  }

  /** Starts the drag, with the icon above its siblings. */
  pickUp(icon: FuiObject): void {
    this.home.x = icon.x
    this.home.y = icon.y
    lift(icon)
  }

  followFinger(icon: FuiObject): void {
    icon.setPosition(this.home.x + this.moved.x, this.home.y - this.moved.y)
  }

  putBack(icon: FuiObject): void {
    icon.setPosition(this.home.x, this.home.y)
    putBack(icon)
  }
}
