/** The head of an activity page: one accent, one emblem, a title and a sentence. */
import type { Look } from './figures'
import { drawFigure } from './figures'
import { group } from './flow'
import { iconWithShade } from './iconArt'
import { face } from './pictures'
import { cloud, dice, roofPath } from './scenery'
import { panelShade } from './surfaces'
import { box, disc, path, softDisc, svg } from './svg'
import { theme } from './theme'
import type { Box, Place } from './types'
import { text } from './words'

export const accents = {
  lake: '#3FA4EA',
  jade: '#35C08A',
  plum: '#EC5C96',
  violet: '#A672F2',
  ember: '#F5763A',
  gold: '#F2B632',
  teal: '#25C4D0',
  moon: '#8FA7F8',
} as const

export interface Banner extends Place {
  accent: keyof typeof accents
  /** An icon's name, or a figure. None where code puts a moving figure before the moon. */
  emblem?: string | Look
  /** At most six characters. */
  title: string
  sentence: string
  /** Decides the roofs: the activity's id. */
  seed: number
  tall?: boolean
}

/** `x`, `y`, `r`: the moon. `feet` and `scale` are those of a figure. */
const WIDE = { w: 1036, h: 168, x: 860, y: 84, r: 104, icon: 124, scale: 0.8, feet: 232, roofsFrom: 490 }
const TALL = { w: 400, h: 592, x: 200, y: 314, r: 148, icon: 208, scale: 1.3, feet: 536, roofsFrom: 0 }
type Shape = typeof WIDE

/** `part` of the way from one colour to the other. */
export function mix(from: string, to: string, part: number): string {
  const channel = (color: string, at: number) => Number.parseInt(color.slice(at, at + 2), 16)
  const between = [1, 3, 5].map((at) => Math.round(channel(from, at) * (1 - part) + channel(to, at) * part))
  return `#${between.map((value) => value.toString(16).padStart(2, '0')).join('')}`
}

function roofs({ w, h, roofsFrom }: Shape, roll: () => number, lift: number, fill: string): string {
  let drawn = ''
  for (let x = roofsFrom + roll() * 60; x < w + 40; ) {
    const width = 75 + roll() * 95
    const eaves = h - lift - roll() * 14
    drawn += `<g transform="translate(${x} ${eaves})">${path(roofPath(width, width * 0.2), fill)}${box(-width * 0.32, 0, width * 0.64, h, 0, fill)}</g>`
    x += width * 1.05
  }
  return drawn
}

function draw({ emblem, seed }: Banner, shape: Shape, accent: string, light: string): string {
  const { w, h, x, y, r, icon } = shape
  const dark = (part: number) => mix(accent, theme.night[1], part)
  const roll = dice(seed)
  const layers = [
    box(0, 0, w, h, 0, `${dark(0.8)} > ${dark(0.58)}`),
    softDisc(x, y, 1.7 * r, 1.2 * r, accent, 0.5),
    disc(x, y, r, `${light} > ${accent}`, { alpha: 0.3 }),
    disc(x, y, r + 12, 'none', { line: light, width: 2, lineAlpha: 0.3 }),
    cloud(x - r - 150, y - 0.55 * r, 0.8, 0.12, light),
    cloud(x + 0.7 * r, y - 0.35 * r, 0.7, 0.12, light),
    roofs(shape, roll, 26, dark(0.68)),
    roofs(shape, roll, 12, dark(0.88)),
    typeof emblem === 'string'
      ? iconWithShade(emblem, x - icon / 2, y - icon / 2, icon, `#FFFDF4 > ${light}`, 4)
      : emblem && `<g transform="translate(${x} ${shape.feet}) scale(${shape.scale})">${drawFigure(emblem)}</g>`,
  ]
  const { radius, brass } = theme
  const edge = box(0, 0, w, h, radius.panel, 'none', { line: `${brass[1]} > ${brass[3]}`, width: 2, lineAlpha: 0.6 })
  return svg(
    w,
    h,
    `<clipPath id="cut"><rect width="${w}" height="${h}" rx="${radius.panel}"/></clipPath><g clip-path="url(#cut)">${layers.join('')}</g>${edge}`,
  )
}

/** 1036 x 168, or 400 x 592 when tall. `boxes` lie on it: a time tag, a help button. */
export function banner(details: Banner, ...boxes: Box[]): Box {
  const { accent, emblem: _emblem, title, sentence, seed, tall, ...place } = details
  const shape = tall ? TALL : WIDE
  const { w, h } = shape
  const light = mix(accents[accent], '#FFFFFF', 0.6)
  const words = tall ? ({ at: 'top', w: w - 32, align: 'center' } as const) : { x: 40 }
  return group(
    '',
    { ...place, w, h },
    face(panelShade, { at: 'fill' }),
    face({ kind: 'picture', name: `banner.${seed}.${accent}`, svg: draw(details, shape, accents[accent], light), w, h, painted: true }, {}),
    text('', title, { ...words, style: 'title', size: 48, y: 28 }),
    text('', sentence, { ...words, color: light, y: 100 }),
    ...boxes,
  )
}
