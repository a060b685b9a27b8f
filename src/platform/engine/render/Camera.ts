import { NodeComponent } from '#platform/engine/NodeComponent'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'
import type { Color } from '#platform/util/Color'

/** Shows the world around its node. */
export class Camera extends NodeComponent {
  groups = ['default']
  priority = 0
  targetTexture: RenderTexture | null = null
  /** null: draw over what is there. */
  clearColor: Color | null = null
  /** Shows the screen's size, whatever the size of the target. */
  alignWithScreen = true
  /** HALF the visible height, counts when `alignWithScreen` is off; 0: the target's own size. */
  orthoSize = 0

  /** Draws once, now. */
  render(): void {}
}
