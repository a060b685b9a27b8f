import { Graphics } from '#platform/engine/render/Graphics'
import { SceneNode } from '#platform/engine/SceneNode'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { Color } from '#platform/util/Color'
import type { ScrollAxis } from '#platform/util/ScrollAxis'

const WIDTH = 5
/** Between the content and the bar. */
const GAP = 5
/** However long the content is, the bar can be seen. */
const LEAST_LENGTH = 24
const COLOR = new Color(0xdd, 0xb6, 0x70)
const OPACITY = 178

/** Shows how much of the content is in view, and where. It stands beside the pane, so that it never lies on a row, and takes no touches. */
export class ScrollBar {
  private readonly _node = new SceneNode('scrollBar')
  private readonly _shape = this._node.addComponent(Graphics)
  private _length = -1

  constructor(
    private readonly _owner: FuiComponent,
    private readonly _axis: ScrollAxis,
    private readonly _isVertical: boolean,
    private readonly _always: boolean,
  ) {
    this._node.setAnchor(0, 1)
    this._node.opacity = OPACITY
    this._shape.fillColor = COLOR
    _owner.node.addChild(this._node)
  }

  update(): void {
    const { view, content, overlap, ring } = this._axis
    this._node.active = ring === 0 && (overlap > 0 || this._always)
    if (!this._node.active) return
    const [left, top, right, bottom] = this._owner.fuiMargins
    const room = this._isVertical ? this._owner.height - top - bottom : this._owner.width - left - right
    const share = content > 0 ? Math.min(1, view / content) : 0
    const length = share > 0 ? Math.min(room, Math.max(LEAST_LENGTH, room * share)) : 0
    this._draw(length)
    const along = overlap > 0 ? (this._axis.hold(this._axis.at) / overlap) * (room - length) : 0
    const x = this._isVertical ? this._owner.width - right + GAP : left + along
    const y = this._isVertical ? top + along : this._owner.height - bottom + GAP
    this._node.setPosition(x - this._owner.pivotX * this._owner.width, this._owner.pivotY * this._owner.height - y)
  }

  private _draw(length: number): void {
    if (length === this._length) return
    this._length = length
    this._shape.clear()
    if (this._isVertical) this._shape.roundRect(0, -length, WIDTH, length, WIDTH / 2)
    else this._shape.roundRect(0, -WIDTH, length, WIDTH, WIDTH / 2)
    this._shape.fill()
  }
}
