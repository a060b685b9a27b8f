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

/** A node as a container of the drawing library, in which y goes down and angles are clockwise. */
export class PixiNode implements DrawNode {
  readonly container = new NodeView()
  /**
   * Set while the node is drawn apart from its parents: `seat` keeps its place among its siblings, and `holder` has its
   * parents' position and opacity.
   */
  private separate: { seat: Container; holder: Container } | null = null
  private clip: ClipEffect | null = null
  private stencil: StencilEffect | null = null
  /** The shape of the node's mask, if that has no parent; it then moves along with this node. */
  private ownShape: PixiNode | null = null
  private shape: PixiNode | null = null
  /** The nodes that this one masks. While there are any, it isn't drawn itself. */
  private maskedNodes = NO_NODES
  private visible = true
  private isScaled = false

  constructor(private readonly groups: Groups) {
    groups.nodes++
  }

  setTransform(x: number, y: number, angle: number, scaleX: number, scaleY: number): void {
    this.container.position.set(x, -y)
    this.container.rotation = -angle * RADIANS
    if (scaleX === 1 && scaleY === 1 && !this.isScaled) return
    // Setting a scale allocates a point. Most nodes are never scaled and share a constant one.
    this.isScaled = true
    this.container.scale.set(scaleX, scaleY)
  }

  setVisible(on: boolean): void {
    this.visible = on
    this.container.visible = on || this.maskedNodes.length > 0
  }

  setOpacity(value: number): void {
    this.container.alpha = value / 255
  }

  insert(child: DrawNode, index: number): void {
    const node = child as PixiNode
    if (node === this.ownShape) this.removeOwnShape()
    this.container.addChildAt(node.seat, this.ownShape ? index + 1 : index)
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
    this.removeOwnShape()
    this.shape?.shapeOf(this, false)
    this.shape = shape as PixiNode | null
    if (!this.shape) return
    this.shape.shapeOf(this, true)
    if (!this.shape.seat.parent) {
      this.ownShape = this.shape
      this.container.addChildAt(this.ownShape.seat, 0)
    }
    this.stencil = new StencilEffect(this.shape.container, inverted)
    this.container.addEffect(this.stencil)
  }

  batchApart(): void {
    this.container.enableRenderGroup()
  }

  drawInGroup(group: string | null): void {
    const { container } = this
    if (this.separate) {
      const { seat, holder } = this.separate
      holder.removeChild(container)
      seat.parent?.addChildAt(container, seat.parent.getChildIndex(seat))
      seat.destroy()
      holder.destroy()
      this.separate = null
    }
    if (!group) return
    this.separate = { seat: new Container(), holder: new Container() }
    container.parent?.addChildAt(this.separate.seat, container.parent.getChildIndex(container))
    this.separate.holder.addChild(container)
    this.groups.root(group).addChild(this.separate.holder)
  }

  placeSeparately(world: Matrix, opacity: number, visible: boolean): void {
    if (!this.separate) return
    const { holder } = this.separate
    holder.visible = visible
    holder.alpha = opacity / 255
    holder.setFromMatrix(around.set(world.a, -world.b, -world.c, world.d, world.tx, -world.ty))
  }

  destroy(): void {
    this.groups.nodes--
    for (const masked of this.maskedNodes) masked.setStencil(null, false)
    this.setStencil(null, false)
    this.drawInGroup(null)
    // The library never frees the buffers of a destroyed render group, but reuses those of a disabled one.
    this.container.disableRenderGroup()
    this.container.destroy()
  }

  /** The container that is among the siblings: its own, or the one that keeps its place. */
  private get seat(): Container {
    return this.separate?.seat ?? this.container
  }

  private removeOwnShape(): void {
    if (this.ownShape) this.container.removeChild(this.ownShape.seat)
    this.ownShape = null
  }

  private shapeOf(masked: PixiNode, on: boolean): void {
    this.maskedNodes = on ? [...this.maskedNodes, masked] : this.maskedNodes.filter((one) => one !== masked)
    this.container.includeInBuild = this.maskedNodes.length === 0
    this.setVisible(this.visible)
  }
}
