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
  private cut: { seat: Container; holder: Container } | null = null
  private clip: ClipEffect | null = null
  private stencil: StencilEffect | null = null
  /** The shape of this node's mask when that shape has no parent: it then moves with this node. */
  private guest: PixiNode | null = null
  private shape: PixiNode | null = null
  /** The nodes that are masked by this one. While there are any, it is drawn only as their shape. */
  private masks = NO_NODES
  private visible = true
  private isScaled = false

  constructor(private readonly groups: Groups) {
    groups.nodes++
  }

  setTransform(x: number, y: number, angle: number, scaleX: number, scaleY: number): void {
    this.container.position.set(x, -y)
    this.container.rotation = -angle * RADIANS
    if (scaleX === 1 && scaleY === 1 && !this.isScaled) return
    // Setting a scale gives the container a point of its own. Most nodes never scale and share the library's.
    this.isScaled = true
    this.container.scale.set(scaleX, scaleY)
  }

  setVisible(on: boolean): void {
    this.visible = on
    this.container.visible = on || this.masks.length > 0
  }

  setOpacity(value: number): void {
    this.container.alpha = value / 255
  }

  insert(child: DrawNode, index: number): void {
    const node = child as PixiNode
    if (node === this.guest) this.dismissGuest()
    this.container.addChildAt(node.seat, this.guest ? index + 1 : index)
  }

  remove(child: DrawNode): void {
    this.container.removeChild((child as PixiNode).seat)
  }

  setFace(face: Face | null): void {
    this.container.show(face as FaceView | null)
  }

  setClip(rect: Rect | null): void {
    if (rect && this.clip) {
      this.clip.rect = rect
      return
    }
    if (this.clip) this.container.removeEffect(this.clip)
    this.clip = rect ? new ClipEffect(this.container, rect) : null
    if (this.clip) this.container.addEffect(this.clip)
  }

  setStencil(shape: DrawNode | null, inverted: boolean): void {
    if (this.stencil) this.container.removeEffect(this.stencil)
    this.stencil = null
    this.dismissGuest()
    this.shape?.shapeOf(this, false)
    this.shape = shape as PixiNode | null
    if (!this.shape) return
    this.shape.shapeOf(this, true)
    if (!this.shape.seat.parent) {
      this.guest = this.shape
      this.container.addChildAt(this.guest.seat, 0)
    }
    this.stencil = new StencilEffect(this.shape.container, inverted)
    this.container.addEffect(this.stencil)
  }

  batchApart(): void {
    this.container.enableRenderGroup()
  }

  drawInGroup(group: string | null): void {
    const { container } = this
    if (this.cut) {
      const { seat, holder } = this.cut
      holder.removeChild(container)
      seat.parent?.addChildAt(container, seat.parent.getChildIndex(seat))
      seat.destroy()
      holder.destroy()
      this.cut = null
    }
    if (!group) return
    this.cut = { seat: new Container(), holder: new Container() }
    container.parent?.addChildAt(this.cut.seat, container.parent.getChildIndex(container))
    this.cut.holder.addChild(container)
    this.groups.root(group).addChild(this.cut.holder)
  }

  placeSeparately(world: Matrix, opacity: number, visible: boolean): void {
    if (!this.cut) return
    const { holder } = this.cut
    holder.visible = visible
    holder.alpha = opacity / 255
    holder.setFromMatrix(around.set(world.a, -world.b, -world.c, world.d, world.tx, -world.ty))
  }

  destroy(): void {
    this.groups.nodes--
    for (const masked of this.masks) masked.setStencil(null, false)
    this.setStencil(null, false)
    this.drawInGroup(null)
    // The library keeps the buffers of a destroyed render group for good; one that goes back to its pool is used again.
    this.container.disableRenderGroup()
    this.container.destroy()
  }

  /** The container that holds the node's place among its siblings. */
  private get seat(): Container {
    return this.cut?.seat ?? this.container
  }

  private dismissGuest(): void {
    if (this.guest) this.container.removeChild(this.guest.seat)
    this.guest = null
  }

  private shapeOf(masked: PixiNode, on: boolean): void {
    this.masks = on ? [...this.masks, masked] : this.masks.filter((one) => one !== masked)
    this.container.includeInBuild = this.masks.length === 0
    this.setVisible(this.visible)
  }
}
