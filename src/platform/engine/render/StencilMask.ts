import { NodeComponent } from '#platform/engine/NodeComponent'
import { Graphics } from '#platform/engine/render/Graphics'
import type { NodeMask } from '#platform/engine/SceneNode'
import { SceneNode } from '#platform/engine/SceneNode'
import type { Vec2 } from '#platform/util/geometry'

const point: Vec2 = { x: 0, y: 0 }

/**
 * Shows of the node and its children what lies inside a shape. Another node as the shape is drawn nowhere else;
 * whether it is active does not matter.
 */
export class StencilMask extends NodeComponent implements NodeMask {
  /** Draw the shapes here, or let another node be the shape. */
  readonly graphics: Graphics
  private readonly _shape = new SceneNode('shape of a mask')
  private _source: SceneNode | null = null
  private _inverted = false

  constructor() {
    super()
    this.graphics = this._shape.addComponent(Graphics)
  }

  get source(): SceneNode | null {
    return this._source
  }

  set source(node: SceneNode | null) {
    if (this._source === node) return
    this._source = node
    this._push()
  }

  /** Show what lies outside the shapes. */
  get inverted(): boolean {
    return this._inverted
  }

  set inverted(on: boolean) {
    if (this._inverted === on) return
    this._inverted = on
    this._push()
  }

  override get enabled(): boolean {
    return super.enabled
  }

  override set enabled(on: boolean) {
    if (super.enabled === on) return
    super.enabled = on
    this._push()
  }

  override destroy(): void {
    if (!this.isValid) return
    super.destroy()
    this._push()
    if (this.node) this.node.engMask = null
    this._shape.destroy()
  }

  override engAttach(node: SceneNode): void {
    super.engAttach(node)
    node.engMask = this
    this._push()
  }

  engBoxChanged(): void {}

  engShows(worldX: number, worldY: number): boolean {
    if (!this.enabled) return true
    const inside = this._source ? this._source.hits(worldX, worldY) : this.graphics.engHolds(...this._local(worldX, worldY))
    return inside !== this._inverted
  }

  private _local(worldX: number, worldY: number): [number, number] {
    this.node.toLocal(worldX, worldY, point)
    return [point.x, point.y]
  }

  private _push(): void {
    const on = this.enabled && this.isValid
    this.node?.engDraw?.setStencil(on ? (this._source ?? this._shape).engDraw : null, this._inverted)
  }
}
