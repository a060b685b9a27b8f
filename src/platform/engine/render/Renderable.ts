import { NodeComponent } from '#platform/engine/NodeComponent'
import type { BlendFactor } from '#platform/ports'

/** What a node itself shows, below its children; one for each node. */
export abstract class Renderable extends NodeComponent {
  /** Drawn without colour. */
  gray = false
  srcBlend: BlendFactor = 'one'
  dstBlend: BlendFactor = 'oneMinusSrcAlpha'

  /** The node's size or anchor has changed. */
  engBoxChanged(): void {}

  /** The node's colour has changed. */
  engLookChanged(): void {}
}
