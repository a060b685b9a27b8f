import { NodeComponent } from '#platform/engine/NodeComponent'
import { view } from '#platform/engine/view'

/** Keeps its node at a distance from the edges of its parent, or of the screen when it hangs on the scene's root. */
export class AlignWidget extends NodeComponent {
  /** Distances from the edges; null leaves an edge free. With two opposite distances the node is stretched. */
  left: number | null = null
  right: number | null = null
  top: number | null = null
  bottom: number | null = null

  override onEnable(): void {
    this.realign()
  }

  /** Has to be called after every change of the size around the node. */
  realign(): void {
    const { node, left, right, top, bottom } = this
    const { parent } = node
    if (!parent) return
    const { width, height } = parent.parent ? parent : view.size
    if (left !== null && right !== null) node.width = width - left - right
    if (top !== null && bottom !== null) node.height = height - top - bottom
    const x = left ?? (right === null ? null : width - right - node.width)
    const y = bottom ?? (top === null ? null : height - top - node.height)
    if (x !== null) node.x = x - parent.anchorX * width + node.anchorX * node.width
    if (y !== null) node.y = y - parent.anchorY * height + node.anchorY * node.height
  }
}
