import { Container, Matrix as PixiMatrix } from 'pixi.js'
import { ClipEffect } from '#platform/browser/draw/ClipEffect'
import type { FaceView } from '#platform/browser/draw/FaceView'
import type { Groups } from '#platform/browser/draw/Groups'
import { NodeView } from '#platform/browser/draw/NodeView'
import { StencilEffect } from '#platform/browser/draw/StencilEffect'
import type { DrawNode, Face } from '#platform/ports'
import type { Rect } from '#platform/util/geometry'
import type { Matrix } from '#platform/util/Matrix'

const RADIANS = Math.PI / 180
const NO_NODES: readonly PixiNode[] = []
const around = new PixiMatrix()

/** A node as a container of the library, whose y runs down and whose angles turn clockwise. */
export class PixiNode implements DrawNode {
  readonly container = new NodeView()
  /** While the node is drawn in a group of its own: `seat` keeps its place among its siblings, `holder` stands in for its parents. */
  private _cut: { seat: Container; holder: Container } | null = null
  private _clip: ClipEffect | null = null
  private _stencil: StencilEffect | null = null
  /** The shape of this node's mask when that shape has no parent: it then moves with this node. */
  private _guest: PixiNode | null = null
  private _shape: PixiNode | null = null
  /** The nodes that are masked by this one. While there are any, it is drawn only as their shape. */
  private _masks = NO_NODES
  private _visible = true
  private _isScaled = false

  constructor(private readonly _groups: Groups) {
    _groups.nodes++
  }

  setTransform(x: number, y: number, angle: number, scaleX: number, scaleY: number): void {
    this.container.position.set(x, -y)
    this.container.rotation = -angle * RADIANS
    if (scaleX === 1 && scaleY === 1 && !this._isScaled) return
    // Setting a scale gives the container a point of its own. Most nodes never scale and share the library's.
    this._isScaled = true
    this.container.scale.set(scaleX, scaleY)
  }

  setVisible(on: boolean): void {
    this._visible = on
    this.container.visible = on || this._masks.length > 0
  }

  setOpacity(value: number): void {
    this.container.alpha = value / 255
  }

  insert(child: DrawNode, index: number): void {
    const node = child as PixiNode
    if (node === this._guest) this._dismissGuest()
    this.container.addChildAt(node._seat, this._guest ? index + 1 : index)
  }

  remove(child: DrawNode): void {
    this.container.removeChild((child as PixiNode)._seat)
  }

  setFace(face: Face | null): void {
    this.container.show(face as FaceView | null)
  }

  setClip(rect: Rect | null): void {
    if (rect && this._clip) {
      this._clip.rect = rect
      return
    }
    if (this._clip) this.container.removeEffect(this._clip)
    this._clip = rect ? new ClipEffect(this.container, rect) : null
    if (this._clip) this.container.addEffect(this._clip)
  }

  setStencil(shape: DrawNode | null, inverted: boolean): void {
    if (this._stencil) this.container.removeEffect(this._stencil)
    this._stencil = null
    this._dismissGuest()
    this._shape?._shapeOf(this, false)
    this._shape = shape as PixiNode | null
    if (!this._shape) return
    this._shape._shapeOf(this, true)
    if (!this._shape._seat.parent) {
      this._guest = this._shape
      this.container.addChildAt(this._guest._seat, 0)
    }
    this._stencil = new StencilEffect(this._shape.container, inverted)
    this.container.addEffect(this._stencil)
  }

  batchApart(): void {
    this.container.enableRenderGroup()
  }

  cutTo(group: string | null): void {
    const { container } = this
    if (this._cut) {
      const { seat, holder } = this._cut
      holder.removeChild(container)
      seat.parent?.addChildAt(container, seat.parent.getChildIndex(seat))
      seat.destroy()
      holder.destroy()
      this._cut = null
    }
    if (!group) return
    this._cut = { seat: new Container(), holder: new Container() }
    container.parent?.addChildAt(this._cut.seat, container.parent.getChildIndex(container))
    this._cut.holder.addChild(container)
    this._groups.root(group).addChild(this._cut.holder)
  }

  placeCut(world: Matrix, opacity: number, visible: boolean): void {
    if (!this._cut) return
    const { holder } = this._cut
    holder.visible = visible
    holder.alpha = opacity / 255
    holder.setFromMatrix(around.set(world.a, -world.b, -world.c, world.d, world.tx, -world.ty))
  }

  destroy(): void {
    this._groups.nodes--
    for (const masked of this._masks) masked.setStencil(null, false)
    this.setStencil(null, false)
    this.cutTo(null)
    // The library keeps the buffers of a destroyed render group for good; one that goes back to its pool is used again.
    this.container.disableRenderGroup()
    this.container.destroy()
  }

  /** The container that holds the node's place among its siblings. */
  private get _seat(): Container {
    return this._cut?.seat ?? this.container
  }

  private _dismissGuest(): void {
    if (this._guest) this.container.removeChild(this._guest._seat)
    this._guest = null
  }

  private _shapeOf(masked: PixiNode, on: boolean): void {
    this._masks = on ? [...this._masks, masked] : this._masks.filter((one) => one !== masked)
    this.container.includeInBuild = this._masks.length === 0
    this.setVisible(this._visible)
  }
}
