import { NodeComponent } from '#platform/engine/NodeComponent'
import type { NodeMask, SceneNode } from '#platform/engine/SceneNode'
import type { Size, Vec2 } from '#platform/util/geometry'
import { Rect } from '#platform/util/geometry'

const point: Vec2 = { x: 0, y: 0 }

/** Clips the node and its children to a box, the node's own until another size is set. */
export class RectMask extends NodeComponent implements NodeMask {
  private _size: Size | null = null
  private _clip: Rect | null = null

  setSize(width: number, height: number): void {
    this._size = { width, height }
    if (this.node) this.engBoxChanged()
  }

  override get enabled(): boolean {
    return super.enabled
  }

  override set enabled(on: boolean) {
    super.enabled = on
    if (this.node) this.engBoxChanged()
  }

  override destroy(): void {
    super.destroy()
    if (this.node?.engMask !== this) return
    this.engBoxChanged()
    this.node.engMask = null
  }

  override engAttach(node: SceneNode): void {
    super.engAttach(node)
    node.engMask = this
    this.engBoxChanged()
  }

  /** The box stands from the node's anchor, as the node's own does. */
  engBoxChanged(): void {
    const { width, height, anchorX, anchorY, engDraw } = this.node
    const size = this._size ?? { width, height }
    const x = -anchorX * size.width
    const y = -anchorY * size.height
    const old = this._clip
    if (!this.enabled || !this.isValid) this._clip = null
    else if (old && old.x === x && old.y === y && old.width === size.width && old.height === size.height) return
    else this._clip = new Rect(x, y, size.width, size.height)
    if (this._clip !== old) engDraw?.setClip(this._clip)
  }

  engShows(worldX: number, worldY: number): boolean {
    if (!this._clip) return true
    const { x, y } = this.node.toLocal(worldX, worldY, point)
    const { x: left, y: bottom, width, height } = this._clip
    return x >= left && x <= left + width && y >= bottom && y <= bottom + height
  }
}
