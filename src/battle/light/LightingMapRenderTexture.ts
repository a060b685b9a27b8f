import { TargetCamera } from '#battle/light/TargetCamera'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'

/** The light that arrives at each point of the screen. It fills only the lower left corner, as far as the shadow map's scale says. */
export class LightingMapRenderTexture extends TargetCamera {
  static override resultTexture: RenderTexture | null = null
}
