import { NodeComponent } from '#platform/engine/NodeComponent'
import type { NodeMask, SceneNode } from '#platform/engine/SceneNode'

/** What a node shows only a part of itself through; a scrolling list may have a box and a shape at once. */
export abstract class Mask extends NodeComponent implements NodeMask {
  /** The one that the node had before. */
  private _inner: NodeMask | null = null

  override get enabled(): boolean {
    return super.enabled
  }

  override set enabled(on: boolean) {
    if (super.enabled === on) return
    super.enabled = on
    if (this.node) this.engPush()
  }

  override engAttach(node: SceneNode): void {
    super.engAttach(node)
    this._inner = node.engMask
    node.engMask = this
    this.engPush()
  }

  override destroy(): void {
    if (!this.isValid) return
    super.destroy()
    const { node } = this
    if (!node) return
    this.engPush()
    if (node.engMask === this) node.engMask = this._inner
    for (let one = node.engMask; one instanceof Mask; one = one._inner) if (one._inner === this) one._inner = this._inner
  }

  engShows(worldX: number, worldY: number): boolean {
    if (this.enabled && !this.engHolds(worldX, worldY)) return false
    return this._inner?.engShows(worldX, worldY) ?? true
  }

  engBoxChanged(): void {
    this._inner?.engBoxChanged()
  }

  /** Tells the drawing port what is in force now: nothing when the mask is switched off or gone. */
  protected abstract engPush(): void

  protected abstract engHolds(worldX: number, worldY: number): boolean
}
