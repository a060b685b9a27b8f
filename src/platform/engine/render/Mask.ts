import { NodeComponent } from '#platform/engine/NodeComponent'
import type { NodeMask, SceneNode } from '#platform/engine/SceneNode'

/** Base of the components that clip a node. A node may have several, as a scrolling list with a shape has. */
export abstract class Mask extends NodeComponent implements NodeMask {
  /** The node's previous mask, which clips too. */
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

  /** Sends the mask to the drawing port, or none if it is disabled or removed. */
  protected abstract engPush(): void

  protected abstract engHolds(worldX: number, worldY: number): boolean
}
