import { NodeComponent } from '#platform/engine/NodeComponent'
import type { NodeMask, SceneNode } from '#platform/engine/SceneNode'

/** Base of the masks, through which a node shows only a part of itself. A scrolling list may have a box and a shape at once. */
export abstract class Mask extends NodeComponent implements NodeMask {
  /** The mask that the node had before this one. */
  private inner: NodeMask | null = null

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
    this.inner = node.engMask
    node.engMask = this
    this.engPush()
  }

  override destroy(): void {
    if (!this.isValid) return
    super.destroy()
    const { node } = this
    if (!node) return
    this.engPush()
    if (node.engMask === this) node.engMask = this.inner
    for (let one = node.engMask; one instanceof Mask; one = one.inner) if (one.inner === this) one.inner = this.inner
  }

  engShows(worldX: number, worldY: number): boolean {
    if (this.enabled && !this.engHolds(worldX, worldY)) return false
    return this.inner?.engShows(worldX, worldY) ?? true
  }

  engBoxChanged(): void {
    this.inner?.engBoxChanged()
  }

  /** Tells the drawing port which mask is in force: none when this one is switched off or gone. */
  protected abstract engPush(): void

  protected abstract engHolds(worldX: number, worldY: number): boolean
}
