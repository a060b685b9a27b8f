/** The bundle "shaders": materials, their programs, and the picture of the fog. The bundle "lightImg": the picture of a flashlight. */
import { encode } from '#content/build/image'
import type { ContentKind, Made, NewAsset } from '#content/build/kinds'
import { rasterise } from '#content/build/raster'
import { svg } from '#content/ui/kit/svg'
import { materials } from './materials'
import { programOf } from './programs'

/** Thin blue clouds on black: the fog adds its own brightness to what lies below. */
const FOG = svg(
  320,
  180,
  `<filter id="f" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB">
    <feTurbulence type="fractalNoise" baseFrequency="0.014 0.03" numOctaves="3" seed="7"/>
    <feColorMatrix values="0.5 0 0 0 -0.12  0.58 0 0 0 -0.13  0.8 0 0 0 -0.16  0 0 0 0 1"/>
  </filter><rect width="320" height="180" filter="url(#f)"/>`,
)

/** From the middle upwards, well past the edge. */
function wedge(degrees: number, color: string): string {
  const across = 200 * Math.tan((degrees / 2) * (Math.PI / 180))
  return `<path d="M128 128l${-across} -200h${2 * across}z" fill="${color}"/>`
}

/** Brightness on black: a bright beam, and a faint light in the rest of the cone of sight. */
const FLASHLIGHT = svg(
  256,
  256,
  `<filter id="f" color-interpolation-filters="sRGB"><feGaussianBlur stdDeviation="2.2"/></filter>
  <rect width="256" height="256"/><g filter="url(#f)">${wedge(130, '#474747')}${wedge(68, '#fff')}</g>`,
)

const assets = Object.entries(materials).flatMap(([path, recipe]): NewAsset[] => [
  { path, kind: 'material', bytes: JSON.stringify(recipe) },
  { path: recipe.fragment, kind: 'shader', ending: 'txt', bytes: programOf(recipe.fragment) },
])

async function image(path: string, markup: string): Promise<Made> {
  const bitmap = await rasterise(markup, 1)
  return { assets: [{ path, kind: 'image', bytes: await encode(bitmap, 'image', 1), extra: { size: [bitmap.width, bitmap.height] } }] }
}

export default {
  units: () => [
    { name: 'shaders/materials', bundle: 'shaders', inputs: assets, make: () => ({ assets }) },
    { name: 'shaders/fog', bundle: 'shaders', inputs: FOG, make: () => image('assets/fog', FOG) },
    { name: 'shaders/flashlight', bundle: 'lightImg', inputs: FLASHLIGHT, make: () => image('ViewLight1', FLASHLIGHT) },
  ],
} satisfies ContentKind
