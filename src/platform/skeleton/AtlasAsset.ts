import { Asset } from '#platform/engine/assets/Asset'
import type { Texture } from '#platform/engine/render/Texture'

export class AtlasAsset extends Asset {
  readonly texture!: Texture
  autoSearch = false
}
