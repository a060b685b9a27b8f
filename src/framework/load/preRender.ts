import type { Asset } from '#platform/engine/assets/Asset'
import { current } from '#platform/engine/current'
import { Texture } from '#platform/engine/render/Texture'

/** Hands fresh textures to the device, so that their first real use doesn't wait for their upload. Nothing is drawn: on a slow device that takes long. */
export function preRender(loaded: readonly (Asset | null)[]): void {
  for (const asset of loaded) if (asset instanceof Texture) current.draw?.prepare(asset)
}
