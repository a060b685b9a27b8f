/** The bundle "shaders": materials, their programs, and the picture of the fog. */
import { encodeImage } from '#content/build/image'
import type { ContentKind, NewAsset } from '#content/build/kinds'
import { rasterise } from '#content/build/raster'
import { svg } from '#content/ui/kit/svg'
import { materials } from './materials'
import { programOf } from './programs'

/** Grey clouds on black: the fog adds its own brightness to what lies below. */
const FOG = svg(
  320,
  180,
  `<filter id="f" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB">
    <feTurbulence type="fractalNoise" baseFrequency="0.014 0.03" numOctaves="3" seed="7"/>
    <feColorMatrix values="1 0 0 0 -0.2  1 0 0 0 -0.2  1 0 0 0 -0.2  0 0 0 0 1"/>
  </filter><rect width="320" height="180" filter="url(#f)"/>`,
)

const assets = Object.entries(materials).flatMap(([path, recipe]): NewAsset[] => [
  { path, kind: 'material', bytes: JSON.stringify(recipe) },
  { path: recipe.fragment, kind: 'shader', ending: 'txt', bytes: programOf(recipe.fragment) },
])

async function fog(): Promise<NewAsset> {
  const bitmap = await rasterise(FOG, 1)
  return { path: 'assets/fog', kind: 'image', bytes: await encodeImage(bitmap), extra: { size: [bitmap.width, bitmap.height] } }
}

export default {
  units: () => [
    { name: 'shaders/materials', bundle: 'shaders', inputs: assets, make: () => ({ assets }) },
    { name: 'shaders/fog', bundle: 'shaders', inputs: FOG, make: async () => ({ assets: [await fog()] }) },
  ],
} satisfies ContentKind
