/** The painted scrolls that players hang behind their portraits. */
import type { Picture } from './Book'
import { cloud, plainHouse } from './scenery'
import { painting, rounded } from './signs'
import { box, disc, softDisc } from './svg'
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
  const houses = [34, 220, 406].map((x, i) => plainHouse(x, i === 1 ? 328 : 344, 180, 60, ground)).join('')
  const town = `${box(0, 137, 176, 39, 0, ground)}<g transform="scale(0.4)">${houses}</g>`
  // Names stand on the middle.
  const windows = [9, 157].map((x) => box(x, 146, 10, 11, 1, light, { alpha: 0.6 })).join('')
  const moon = softDisc(94, 50, 62, 62, light, 0.5) + disc(94, 50, 19, light)
  const scene = box(0, 0, 176, 176, 0, sky) + moon + cloud(52, 68, 0.42, 0.2, light) + town + windows
  return painting(size, size, `<g transform="scale(${size / 176})">${rounded(176, 14, scene)}</g>`)
}
