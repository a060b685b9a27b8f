import { TargetCamera } from '#battle/light/TargetCamera'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'

/** What `ShadowMapPainter` has drawn. No material reads it so far, and it takes no memory until something is drawn. */
export class ShadowMapRenderTexture extends TargetCamera {
  static override resultTexture: RenderTexture | null = null
}
