/*
 * Draws a rounded bar on a node of its own under the owner's, sized and placed from the scroll
 * axis and the owner's margins. Scrolling just moves that node; the shape is redrawn when its
 * length changes. Nothing here listens to the axis, so changes show only after `update`.
 */
import { Graphics } from '#platform/engine/render/Graphics'
import { SceneNode } from '#platform/engine/SceneNode'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { Color } from '#platform/util/Color'
import type { ScrollAxis } from '#platform/util/ScrollAxis'

const WIDTH = 5
/** Distance between the content and the bar. */
const GAP = 5
const LEAST_LENGTH = 24
const COLOR = new Color(0xdd, 0xb6, 0x70)
const OPACITY = 178

/** Shows which part of the content is in view. It lies beside the pane, so it never covers a row, and takes no touches. */
export class ScrollBar {
  private readonly node = new SceneNode('scrollBar')
  private readonly shape = this.node.addComponent(Graphics)
  private length = -1

  constructor(
    private readonly owner: FuiComponent,
    private readonly axis: ScrollAxis,
    private readonly isVertical: boolean,
    private readonly always: boolean,
  ) {
    this.node.setAnchor(0, 1)
    this.node.opacity = OPACITY
    this.shape.fillColor = COLOR
    owner.node.addChild(this.node)
  }

  update(): void {
    const { view, content, overlap, roundLength: ring } = this.axis
    // A looping list has no end to show, so its bar stays hidden even with `always`.
    this.node.active = ring === 0 && (overlap > 0 || this.always)
    if (!this.node.active) return
    const [left, top, right, bottom] = this.owner.fuiMargins
    const room = this.isVertical ? this.owner.height - top - bottom : this.owner.width - left - right
    const share = content > 0 ? Math.min(1, view / content) : 0
    // With room 200, view 100 and content 1000, the share gives 20, raised to 24; at the end of
    // the content `along` is 176, so the bar still ends at 200.
    const length = share > 0 ? Math.min(room, Math.max(LEAST_LENGTH, room * share)) : 0
    this.draw(length)
    const along = overlap > 0 ? (this.axis.clamp(this.axis.at) / overlap) * (room - length) : 0
    const x = this.isVertical ? this.owner.width - right + GAP : left + along
    const y = this.isVertical ? top + along : this.owner.height - bottom + GAP
    // From the owner's top left corner, y down, to node coordinates: origin at the pivot, y up.
    this.node.setPosition(x - this.owner.pivotX * this.owner.width, this.owner.pivotY * this.owner.height - y)
  }

  private draw(length: number): void {
    if (length === this.length) return
    this.length = length
    this.shape.clear()
    if (this.isVertical) this.shape.roundRect(0, -length, WIDTH, length, WIDTH / 2)
    else this.shape.roundRect(0, -WIDTH, length, WIDTH, WIDTH / 2)
    this.shape.fill()
  }
}
