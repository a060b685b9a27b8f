/*
 * Turns drags on its node into two scroll offsets and moves the content node to match. The touch
 * handlers feed positions and times to one axis object for x and one for y; each frame, update
 * measures the nodes, advances both axes and places the content. The sizes are copied into the
 * axes by measure, so whatever reads or sets an offset from outside calls it first. The visible
 * box is the content's parent, which need not be the node that carries this component.
 */
import type { RawTouch } from '#platform/engine/input'
import { input } from '#platform/engine/input'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { SceneNode } from '#platform/engine/SceneNode'
import { now } from '#platform/engine/time'
import type { Vec2 } from '#platform/util/geometry'
import { ScrollAxis } from '#platform/util/ScrollAxis'

/** Units that a finger may move before a tap becomes a drag. */
const DRAG_START = 10

const point: Vec2 = { x: 0, y: 0 }

/** Scrolls a node inside its parent. It uses raw touches, so it also works in battles, and clips nothing. */
export class ScrollView extends NodeComponent {
  content: SceneNode | null = null
  vertical = true
  horizontal = true
  inertia = true
  /** If false, rows keep their touches while the view scrolls. */
  cancelInnerTouches = true

  private readonly x = new ScrollAxis()
  private readonly y = new ScrollAxis()
  private grip: { id: number; x: number; y: number; scrolls: boolean } | null = null

  /** 0 at the top left, and positive. */
  get scrollOffset(): Vec2 {
    this.measure()
    return { x: this.x.clamp(this.x.at), y: this.y.clamp(this.y.at) }
  }

  get maxScrollOffset(): Vec2 {
    this.measure()
    return { x: this.x.overlap, y: this.y.overlap }
  }

  scrollToOffset({ x, y }: Vec2): void {
    this.measure()
    this.x.jump(x)
    this.y.jump(y)
    this.place()
  }

  scrollToBottom(): void {
    this.scrollToOffset({ x: this.x.at, y: this.maxScrollOffset.y })
  }

  override onEnable(): void {
    // Capture listeners, so that dragging also works over rows that stop their touch events.
    this.node.on('touch-start', this.press, this, true)
    this.node.on('touch-move', this.move, this, true)
    this.node.on('touch-end', this.release, this, true)
    this.node.on('touch-cancel', this.release, this, true)
  }

  override onDisable(): void {
    this.grip = null
    this.node.offOwner(this)
  }

  /** The content may also have shrunk. */
  override update(dt: number): void {
    this.measure()
    this.x.step(dt)
    this.y.step(dt)
    this.place()
  }

  private press(touch: RawTouch): void {
    // A second finger is ignored while the first is still tracked. A grip whose touch is no longer
    // tracked gives way, so an end that never arrived can't block the view.
    if (this.grip && input.isTracked(this.grip.id)) return
    const { x, y } = this.node.toLocal(touch.x, touch.y, point)
    this.grip = { id: touch.id, x, y, scrolls: false }
    this.x.stop()
    this.y.stop()
  }

  private move(touch: RawTouch): void {
    const grip = this.grip
    if (grip?.id !== touch.id) return
    const { x, y } = this.node.toLocal(touch.x, touch.y, point)
    if (grip.scrolls) {
      // place subtracts x.at but adds y.at, so y goes in negated to give both axes the same sense
      // of direction.
      this.x.drag(x, now(), false)
      this.y.drag(-y, now(), false)
    } else if ((this.x.movable && Math.abs(x - grip.x) >= DRAG_START) || (this.y.movable && Math.abs(y - grip.y) >= DRAG_START)) {
      // Both axes are grabbed at the present point, not at the pressed one. A press at x 40 starts
      // to scroll at 50, while a diagonal move of 9 by 9 is still a tap.
      grip.scrolls = true
      this.x.grab(x, now())
      this.y.grab(-y, now())
      if (this.cancelInnerTouches) input.cancelInside(touch.id, this.node)
    }
  }

  private release(touch: RawTouch): void {
    if (this.grip?.id !== touch.id) return
    if (this.grip.scrolls && this.inertia) for (const axis of [this.x, this.y]) axis.release(axis.speedAt(now()), false, (at) => at)
    this.grip = null
  }

  private measure(): void {
    const { content, x, y } = this
    x.on = this.horizontal
    y.on = this.vertical
    x.content = content?.width ?? 0
    y.content = content?.height ?? 0
    x.view = content?.parent?.width ?? 0
    y.view = content?.parent?.height ?? 0
  }

  private place(): void {
    const { content, x, y } = this
    const view = content?.parent
    if (!content || !view) return
    x.at = x.clamp(x.at)
    y.at = y.clamp(y.at)
    // The position at which the top left corners meet. A view 200 wide with anchorX 0.5 and
    // content with anchorX 0 give left -100; x.at 50 then puts the content at -150.
    const left = content.anchorX * content.width - view.anchorX * view.width
    const top = (1 - view.anchorY) * view.height - (1 - content.anchorY) * content.height
    content.setPosition(left - x.at, top + y.at)
  }
}
