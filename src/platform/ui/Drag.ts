import type { RawTouch } from '#platform/engine/input'
import { input } from '#platform/engine/input'
import type { SceneNode } from '#platform/engine/SceneNode'
import { view } from '#platform/engine/view'
import type { FuiObject } from '#platform/ui/FuiObject'
import { uiStage } from '#platform/ui/stage'
import type { Vec2 } from '#platform/util/geometry'

/** An object that follows one finger. It hears the raw touches of the root's node, which come also while the root takes none. */
export class Drag {
  /** From the finger to the object's place, in the object's parent. Fixed, so a listener may hold the object within bounds. */
  private readonly _offset: Vec2
  private readonly _finger: Vec2 = { x: 0, y: 0 }

  /** null when that finger isn't down. */
  static begin(object: FuiObject, touchId = input.latestId): Drag | null {
    const place = input.isTracked(touchId) ? input.position(touchId) : null
    if (!place || !uiStage.root) return null
    uiStage.root.input.fuiKeepTouch(touchId)
    return new Drag(object, touchId, place, uiStage.root.node)
  }

  private constructor(
    private readonly _object: FuiObject,
    private readonly _touchId: number,
    place: Vec2,
    private readonly _root: SceneNode,
  ) {
    const { x, y } = this._inParent(place)
    this._offset = { x: _object.x - x, y: _object.y - y }
    // Capture listeners: the object is moved before anybody else hears the touch, and nobody can stop it.
    _root.on('touch-move', this._move, this, true)
    _root.on('touch-end', this._lift, this, true)
    _root.on('touch-cancel', this._lift, this, true)
  }

  end(): void {
    this._root.offOwner(this)
  }

  private _move(touch: RawTouch): void {
    if (touch.id !== this._touchId) return
    const { x, y } = this._inParent(touch)
    this._object.setPosition(x + this._offset.x, y + this._offset.y)
  }

  private _lift(touch: RawTouch): void {
    if (touch.id === this._touchId) this.end()
  }

  private _inParent({ x, y }: Vec2): Vec2 {
    const screenY = view.size.height - y
    return this._object.fuiParent()?.globalToLocal(x, screenY, this._finger) ?? { x, y: screenY }
  }
}
