/** The painted scrolls that players hang behind their portraits. */
import type { Picture } from './Book'
import { cloud, roofPath } from './scenery'
import { rounded, sheet } from './signs'
import { box, disc, path, softDisc } from './svg'
import { mix, theme } from './theme'

const { night, lamp } = theme
/** Sky and light of each scroll, by its `icon`. */
const SCROLLS: Record<string, [sky: string, light: string]> = {
  plainScroll: [`${night[3]} > ${night[1]}`, night[5]],
  duskScroll: ['#3B2450 > #B9583A', lamp[1]],
  nobleScroll: ['#2A1030 > #6B2F7A', lamp[0]],
  frostScroll: ['#12305A > #3F7FA0', '#DCE6FF'],
}

/** Its middle tells the scene, because tall seats show only that. */
export function scroll(icon: string, size: number): Picture {
  const [sky, light] = SCROLLS[icon]
  const ground = mix(sky.split(' ')[0], night[0], 0.55)
  const roof = (x: number, y: number) => `<g transform="translate(${x} ${y})">${path(roofPath(84, 20), ground)}</g>`
  const town = box(0, 132, 176, 44, 0, ground) + roof(22, 134) + roof(154, 134) + roof(88, 138)
  // Names stand on the middle.
  const windows = [20, 148].map((x) => box(x, 142, 10, 11, 1, light, { alpha: 0.6 })).join('')
  const moon = softDisc(94, 50, 62, 62, light, 0.5) + disc(94, 50, 19, light)
  const scene = box(0, 0, 176, 176, 0, sky) + moon + cloud(52, 68, 0.42, 0.2, light) + town + windows
  return sheet(size, size, `<g transform="scale(${size / 176})">${rounded(176, 14, scene)}</g>`)
}
