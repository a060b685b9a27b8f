/** Particle effects, each with its picture beside it. */
import { encode } from '#content/build/image'
import type { ContentKind, Made } from '#content/build/kinds'
import { rasterise } from '#content/build/raster'
import type { ParticleFile } from '#platform/engine/render/ParticleAsset'
import type { Effect } from './effects'
import { effects } from './effects'

const DENSITY = 2

/**
 * `bundle`, `path` and `picture` are taken out so that only the particle settings and the
 * texture's path reach the JSON. That path must equal the image asset's, so both read
 * `file.texture`.
 */
async function make({ bundle: _bundle, path, picture, ...fields }: Effect): Promise<Made> {
  const bitmap = await rasterise(picture, DENSITY)
  const file: ParticleFile = { ...fields, texture: `${path}_page` }
  return {
    assets: [
      { path, kind: 'particle', bytes: JSON.stringify(file) },
      { path: file.texture, kind: 'image', bytes: await encode(bitmap, 'image', DENSITY), extra: { size: [bitmap.width, bitmap.height], scale: DENSITY } },
    ],
  }
}

export default {
  // Listing the units draws nothing yet; an effect is rasterised only when its `make` is called.
  units: () =>
    effects.map((effect) => ({ name: `particles/${effect.bundle}/${effect.path}`, bundle: effect.bundle, inputs: effect, make: () => make(effect) })),
} satisfies ContentKind
