import type { RawTouch } from '#platform/engine/input'
import { input } from '#platform/engine/input'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { SceneNode } from '#platform/engine/SceneNode'
import { now } from '#platform/engine/time'
import type { Vec2 } from '#platform/util/geometry'
import { ScrollAxis } from '#platform/util/ScrollAxis'

/** A finger needs a little room to tap. */
const DRAG_START = 10

const point: Vec2 = { x: 0, y: 0 }

/** Moves a node inside its parent, whose box is the view. It lives on raw touches, so it also works in battles; it clips nothing. */
export class ScrollView extends NodeComponent {
  content: SceneNode | null = null
  vertical = true
  horizontal = true
  inertia = true
  /** false: rows keep their touches while the view scrolls. */
  cancelInnerTouches = true

  private readonly _x = new ScrollAxis()
  private readonly _y = new ScrollAxis()
  private _grip: { id: number; x: number; y: number; scrolls: boolean } | null = null

  /** 0 at the top left, and positive. */
  get scrollOffset(): Vec2 {
    this._measure()
    return { x: this._x.hold(this._x.at), y: this._y.hold(this._y.at) }
  }

  get maxScrollOffset(): Vec2 {
    this._measure()
    return { x: this._x.overlap, y: this._y.overlap }
  }

  scrollToOffset({ x, y }: Vec2): void {
    this._measure()
    this._x.jump(x)
    this._y.jump(y)
    this._place()
  }

  scrollToBottom(): void {
    this.scrollToOffset({ x: this._x.at, y: this.maxScrollOffset.y })
  }

  override onEnable(): void {
    // As capture listeners, so that rows which keep their touches to themselves can still be dragged.
    this.node.on('touch-start', this._press, this, true)
    this.node.on('touch-move', this._move, this, true)
    this.node.on('touch-end', this._release, this, true)
    this.node.on('touch-cancel', this._release, this, true)
  }

  override onDisable(): void {
    this._grip = null
    this.node.offOwner(this)
  }

  /** The content may also have shrunk. */
  override update(dt: number): void {
    this._measure()
    this._x.step(dt)
    this._y.step(dt)
    this._place()
  }

  private _press(touch: RawTouch): void {
    if (this._grip && input.isTracked(this._grip.id)) return
    const { x, y } = this.node.toLocal(touch.x, touch.y, point)
    this._grip = { id: touch.id, x, y, scrolls: false }
    this._x.stop()
    this._y.stop()
  }

  private _move(touch: RawTouch): void {
    const grip = this._grip
    if (grip?.id !== touch.id) return
    const { x, y } = this.node.toLocal(touch.x, touch.y, point)
    if (grip.scrolls) {
      this._x.drag(x, now(), false)
      this._y.drag(-y, now(), false)
    } else if ((this._x.movable && Math.abs(x - grip.x) >= DRAG_START) || (this._y.movable && Math.abs(y - grip.y) >= DRAG_START)) {
      grip.scrolls = true
      this._x.grab(x, now())
      this._y.grab(-y, now())
      if (this.cancelInnerTouches) input.leave(touch.id, this.node)
    }
  }

  private _release(touch: RawTouch): void {
    if (this._grip?.id !== touch.id) return
    if (this._grip.scrolls && this.inertia) for (const axis of [this._x, this._y]) axis.release(axis.speedAt(now()), false, (at) => at)
    this._grip = null
  }

  private _measure(): void {
    const { content, _x: x, _y: y } = this
    x.on = this.horizontal
    y.on = this.vertical
    x.content = content?.width ?? 0
    y.content = content?.height ?? 0
    x.view = content?.parent?.width ?? 0
    y.view = content?.parent?.height ?? 0
  }

  private _place(): void {
    const { content, _x: x, _y: y } = this
    const view = content?.parent
    if (!content || !view) return
    x.at = x.hold(x.at)
    y.at = y.hold(y.at)
    const left = content.anchorX * content.width - view.anchorX * view.width
    const top = (1 - view.anchorY) * view.height - (1 - content.anchorY) * content.height
    content.setPosition(left - x.at, top + y.at)
  }
}
