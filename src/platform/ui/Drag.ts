import type { RawTouch } from '#platform/engine/input'
import { input } from '#platform/engine/input'
import type { SceneNode } from '#platform/engine/SceneNode'
import { view } from '#platform/engine/view'
import type { FuiObject } from '#platform/ui/FuiObject'
import { uiStage } from '#platform/ui/stage'
import type { Vec2 } from '#platform/util/geometry'

/** Moves an object along with one finger. It uses raw touches, which come even while the UI root takes no touches. */
export class Drag {
  /** From the finger to the object's position, in its parent. It doesn't change, so a listener may keep the object within limits. */
  private readonly offset: Vec2
  private readonly finger: Vec2 = { x: 0, y: 0 }

  /** null when that finger isn't down. */
  static begin(object: FuiObject, touchId = input.latestId): Drag | null {
    const place = input.isTracked(touchId) ? input.position(touchId) : null
    if (!place || !uiStage.root) return null
    uiStage.root.input.fuiKeepTouch(touchId)
    return new Drag(object, touchId, place, uiStage.root.node)
  }

  private constructor(
    private readonly object: FuiObject,
    private readonly touchId: number,
    place: Vec2,
    private readonly root: SceneNode,
  ) {
    const { x, y } = this.inParent(place)
    this.offset = { x: object.x - x, y: object.y - y }
    // Capture listeners, so that the object has moved before other listeners are called, and none of them can stop the event.
    root.on('touch-move', this.move, this, true)
    root.on('touch-end', this.lift, this, true)
    root.on('touch-cancel', this.lift, this, true)
  }

  end(): void {
    this.root.offOwner(this)
  }

  private move(touch: RawTouch): void {
    if (touch.id !== this.touchId) return
    const { x, y } = this.inParent(touch)
    this.object.setPosition(x + this.offset.x, y + this.offset.y)
  }

  private lift(touch: RawTouch): void {
    if (touch.id === this.touchId) this.end()
  }

  private inParent({ x, y }: Vec2): Vec2 {
    const screenY = view.size.height - y
    return this.object.fuiParent()?.globalToLocal(x, screenY, this.finger) ?? { x, y: screenY }
  }
}
