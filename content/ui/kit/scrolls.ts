/** The painted scrolls that players hang behind their portraits. */
import type { Picture } from './Book'
import { cloud, roofPath } from './scenery'
import { rounded, sheet } from './signs'
import { box, disc, path, softDisc } from './svg'
import { theme } from './theme'

const { night, lamp } = theme
/** Sky and light of each scroll, by its `icon`. */
const SCROLLS: Record<string, [sky: string, light: string]> = {
  plainScroll: [`${night[3]} > ${night[1]}`, night[5]],
  duskScroll: ['#3B2450 > #B9583A', lamp[1]],
  nobleScroll: ['#2A1030 > #6B2F7A', lamp[0]],
  frostScroll: ['#12305A > #3F7FA0', '#DCE6FF'],
}

export function scroll(icon: string, size: number): Picture {
  const [sky, light] = SCROLLS[icon]
  const roofs = [30, 96, 150].map(
    (x, i) => `<g transform="translate(${x} ${156 - 8 * (i % 2)})">${path(roofPath(96, 22), night[0])}${box(-34, 0, 68, 40, 0, night[0])}</g>`,
  )
  const scene = box(0, 0, 176, 176, 0, sky) + softDisc(120, 54, 70, 70, light, 0.5) + disc(120, 54, 22, light) + cloud(6, 44, 0.42, 0.2, light) + roofs.join('')
  return sheet(size, size, `<g transform="scale(${size / 176})">${rounded(176, 14, scene)}</g>`)
}
