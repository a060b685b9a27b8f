import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'

/** GLSL that defines `vec4 shade()`: the premultiplied colour of one pixel. */
export class ShaderAsset extends Asset {
  constructor(readonly source: string) {
    super()
  }
}

registerLoader('shader', { type: ShaderAsset, load: async ({ text }) => new ShaderAsset(await text()) })
