/** Brushed results, and the ground of the totals: lamp light on one side, moonlight on the other. */
import { skinLooks } from '#content/skinLooks'
import { drawFigure } from '../kit/figures'
import type { Box, Place } from '../kit/index'
import { drawing, face, theme } from '../kit/index'
import { roofPath, seededRandom } from '../kit/scenery'
import { box, clipped, disc, path, softDisc } from '../kit/svg'

const { brass, night } = theme
/**
 * From top to bottom the two colours of the letters, then their edge. `brushed` unpacks them by
 * position, so the order counts.
 */
const INKS = {
  won: ['#FFF4DE', '#FFBE5C', '#5A2A10'],
  lost: ['#C5D2FF', '#8C9CD2', night[0]],
  open: ['#FFF9EA', '#DCC596', night[0]],
  fled: ['#FFB59E', '#E2553D', '#3A0E10'],
} as const

export function brushed(words: string, ink: keyof typeof INKS, place: Place): Box {
  const size = 48
  const [from, to, edge] = INKS[ink]
  // Each character gets a square of 48: two make the drawing 108 wide, three 156.
  const [w, h] = [size * words.length + 12, 62]
  const letters = (paint: string) => `<text font-family="Ma Shan Zheng" font-size="${size}" x="6" y="48" ${paint}>${words}</text>`
  const gradient = `<linearGradient id="ink" gradientUnits="userSpaceOnUse" x1="0" y1="8" x2="0" y2="54"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`
  // The edge is painted first and the gradient over it, so only the outer half of the 6 wide
  // stroke stays visible. The margin of 6 at either side has room for that half.
  const drawn = gradient + letters(`fill="${edge}" stroke="${edge}" stroke-width="6" stroke-linejoin="round"`) + letters('fill="url(#ink)"')
  return face(drawing(w, h, drawn, { name: `result.${words}` }), place)
}

/** Over a row: the light of a victory, or a warning. */
export function rowLight(color: string, h: number, name: string, place: Place): Box {
  // The light fades to nothing at this width, so it shows no hard end on a wider row.
  const w = 420
  const tint = `<linearGradient id="light"><stop stop-color="${color}" stop-opacity="0.42"/><stop offset="1" stop-color="${color}" stop-opacity="0"/></linearGradient><rect width="${w}" height="${h}" rx="14" fill="url(#light)"/>`
  return face(drawing(w, h, tint, { name: `row.light.${name}` }), place)
}

const H = 136
/** Width of the moonlit side, and how far its edge leans. */
const MOONLIT = 464
const LEAN = 40
/** How much wider than at first the page gets on the widest screens. The moonlit side covers what is too much. */
const WIDEST = 360

function town(w: number, fill: string, seed: number): string {
  const roll = seededRandom(seed)
  let drawn = ''
  for (let x = 20; x < w + 60; ) {
    // Width is rolled before height; swapping the calls would change the whole town that a seed
    // gives. Each house moves x on by 1.25 times its width: after one of 100 the next stands 125
    // further.
    const width = 90 + roll() * 60
    drawn += `<g transform="translate(${x.toFixed(1)} ${(H - 12 - roll() * 10).toFixed(1)}) scale(0.4)">${path(roofPath(width / 0.4, 56), fill)}${box(-width, 0, 2 * width, 80, 0, fill)}</g>`
    x += width * 1.25
  }
  return drawn
}

/**
 * Both callers put the figure's origin below the strip, at y 186 and 190 against a height of 136,
 * so their clip cuts off what hangs below.
 */
const standing = (skin: number, x: number, y: number, scale: number) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${drawFigure(skinLooks[skin], { without: ['shadow', 'pole', 'lamp', 'wisp'], turns: { armF: 38, sleeveF: 30 } })}</g>`

/** Grows between its sides. */
export function totalsGround(w: number): Box[] {
  const ground = box(0, 0, w, H, 18, '#54391F > #7A5228', { line: `${brass[1]} > ${brass[2]}`, width: 2 })
  // On a page of 1036 this gives 932, of which the moonlit side covers the last 360. On a page 360
  // wider that side begins at 932, so the warm painting still reaches it.
  const left = w - MOONLIT + WIDEST
  const warm = clipped(
    'cut',
    `M18 0H${left}V${H}H18A18 18 0 0 1 0 ${H - 18}V18A18 18 0 0 1 18 0Z`,
    `<g opacity="0.5">${town(left, '#3A2413', 6)}</g>${softDisc(268, 70, 130, 100, theme.lamp[1], 0.55)}${standing(10401, 266, 186, 0.62)}`,
  )
  // The left border leans from x 40 at the top to x 1 at the bottom. The shape keeps 1 unit inside
  // the drawing, because half of its 2 wide line falls outside the path.
  const edge = `M${LEAN} 1H${MOONLIT - 18}A17 17 0 0 1 ${MOONLIT - 1} 18V${H - 18}A17 17 0 0 1 ${MOONLIT - 18} ${H - 1}H1Z`
  const moonlit = `${box(0, 0, MOONLIT, H, 0, '#2A3668 > #4A5B9A')}${disc(122, 62, 60, '#C5D2FF', { alpha: 0.3 })}<g opacity="0.5">${town(MOONLIT, night[2], 9)}</g>${standing(30101, 122, 190, 0.58)}`
  const cold = clipped('cut', edge, moonlit) + path(edge, 'none', { line: `${brass[1]} > ${brass[2]}`, width: 2 })
  // The cold side comes last, since it has to lie over the warm painting that runs on beneath it.
  return [
    face(drawing(w, H, ground, { name: 'totals', slice: [40, 0, 40, 0] }), { w, h: H }),
    face(drawing(left, H - 2, warm, { name: 'totals.warm', painted: true }), { at: 'top-left', y: 1, x: 1 }),
    face(drawing(MOONLIT, H, cold, { name: 'totals.cold', painted: true }), { at: 'top-right' }),
  ]
}
