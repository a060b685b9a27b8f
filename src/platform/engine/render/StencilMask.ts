import { NodeComponent } from '#platform/engine/NodeComponent'
import { Graphics } from '#platform/engine/render/Graphics'
import type { SceneNode } from '#platform/engine/SceneNode'

/** Shows of the node and its children what lies inside a shape. */
export class StencilMask extends NodeComponent {
  /** Show what lies outside the shapes. */
  inverted = false
  /** Draw the shapes here ... */
  readonly graphics: Graphics = new Graphics()
  /** ... or let another node be the shape. */
  source: SceneNode | null = null
}
