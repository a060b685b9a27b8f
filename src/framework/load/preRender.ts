import type { Asset } from '#platform/engine/assets/Asset'
import { current } from '#platform/engine/current'
import { Texture } from '#platform/engine/render/Texture'

/** Uploads textures to the graphics device, so that their first use doesn't wait for it. Draws nothing, which would take long on a slow device. */
export function preRender(loaded: readonly (Asset | null)[]): void {
  for (const asset of loaded) if (asset instanceof Texture) current.draw?.prepare(asset)
}
