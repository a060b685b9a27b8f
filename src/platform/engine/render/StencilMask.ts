import { Graphics } from '#platform/engine/render/Graphics'
import { Mask } from '#platform/engine/render/Mask'
import { SceneNode } from '#platform/engine/SceneNode'
import type { Vec2 } from '#platform/util/geometry'

const point: Vec2 = { x: 0, y: 0 }

/** Clips the node and its children to a shape. If another node is the shape, that node isn't drawn anywhere else, and may be inactive. */
export class StencilMask extends Mask {
  /** Draw the shapes here, or set `source`. */
  readonly graphics: Graphics
  private readonly shape = new SceneNode('shape of a mask')
  private _source: SceneNode | null = null
  private _inverted = false

  constructor() {
    super()
    this.graphics = this.shape.addComponent(Graphics)
  }

  get source(): SceneNode | null {
    return this._source
  }

  set source(node: SceneNode | null) {
    if (this._source === node) return
    this._source = node
    if (this.node) this.engPush()
  }

  /** Shows what lies outside of the shape. */
  get inverted(): boolean {
    return this._inverted
  }

  set inverted(on: boolean) {
    if (this._inverted === on) return
    this._inverted = on
    if (this.node) this.engPush()
  }

  override destroy(): void {
    super.destroy()
    this.shape.destroy()
  }

  protected engPush(): void {
    const on = this.enabled && this.isValid
    this.node.engDraw?.setStencil(on ? (this._source ?? this.shape).engDraw : null, this._inverted)
  }

  protected engHolds(worldX: number, worldY: number): boolean {
    // Nothing is clipped when the shape has been destroyed.
    if (this._source) return !this._source.isValid || this._source.hits(worldX, worldY) !== this._inverted
    const { x, y } = this.node.toLocal(worldX, worldY, point)
    return this.graphics.engHolds(x, y) !== this._inverted
  }
}
