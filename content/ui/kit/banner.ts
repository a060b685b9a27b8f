/** The head of an activity page: one accent, one emblem, a title and a sentence. */
import type { Look } from './figures'
import { drawFigure } from './figures'
import { group } from './flow'
import { iconWithShade } from './iconArt'
import { face } from './pictures'
import type { Area, Piece, Sheet } from './Sheet'
import { cloud, plainHouse, seededRandom } from './scenery'
import { panelShade } from './surfaces'
import { box, disc, softDisc, svg } from './svg'
import { accents, mix, theme } from './theme'
import type { Anchor, Box, Place } from './types'
import { text } from './words'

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

/** `x`, `y`, `r`: the moon. `feet` and `scale` are those of a figure. There is nothing but sky up to `bare` and a little beyond. */
const WIDE = { w: 1036, h: 168, x: 860, y: 84, r: 104, icon: 124, scale: 0.8, feet: 232, roofsFrom: 490, bare: 380 }
const TALL = { w: 400, h: 592, x: 200, y: 314, r: 148, icon: 208, scale: 1.2, feet: 536, roofsFrom: 0 }
type Shape = typeof TALL

function roofs({ w, h, roofsFrom }: Shape, roll: () => number, lift: number, fill: string): string {
  let drawn = ''
  for (let x = roofsFrom + roll() * 60; x < w + 40; ) {
    const width = 75 + roll() * 95
    drawn += plainHouse(x, h - lift - roll() * 14, width, h, fill)
    x += width * 1.05
  }
  return drawn
}

const dark = (accent: string, part: number) => mix(accent, theme.night[1], part)

/** The parts that grow with the banner: the sky, the roofs at its foot and the edge. */
function sky({ seed }: Banner, shape: Shape, accent: string, light: string, behind = '', before = ''): string {
  const { w, h, x, y, r } = shape
  const roll = seededRandom(seed)
  const layers = [
    box(0, 0, w, h, 0, `${dark(accent, 0.8)} > ${dark(accent, 0.58)}`),
    behind,
    cloud(x - r - 150, y - 0.55 * r, 0.8, 0.12, light),
    cloud(x + 0.7 * r, y - 0.35 * r, 0.7, 0.12, light),
    roofs(shape, roll, 26, dark(accent, 0.68)),
    roofs(shape, roll, 12, dark(accent, 0.88)),
    before,
  ]
  const { radius, brass } = theme
  const edge = box(0, 0, w, h, radius.panel, 'none', { line: `${brass[1]} > ${brass[3]}`, width: 2, lineAlpha: 0.6 })
  const clip = `<clipPath id="cut"><rect width="${w}" height="${h}" rx="${radius.panel}"/></clipPath>`
  return svg(w, h, `${clip}<g clip-path="url(#cut)">${layers.join('')}</g>${edge}`)
}

function moon({ x, y, r }: Shape, accent: string, light: string): string {
  return [
    softDisc(x, y, Math.min(1.7 * r, TALL.w / 2), 1.2 * r, accent, 0.5),
    disc(x, y, r, `${light} > ${accent}`, { alpha: 0.3 }),
    disc(x, y, r + 12, 'none', { line: light, width: 2, lineAlpha: 0.3 }),
  ].join('')
}

function sign(emblem: Banner['emblem'], { x, y, icon, feet, scale }: Shape, light: string): string {
  if (!emblem) return ''
  if (typeof emblem === 'string') return iconWithShade(emblem, x - icon / 2, y - icon / 2, icon, `#FFFDF4 > ${light}`, 4)
  return `<g transform="translate(${x} ${feet}) scale(${scale})">${drawFigure(emblem)}</g>`
}

/** A lamp's light reaches beyond the picture, so it fades before its sides. */
function fadedAtSides(w: number, h: number, y: number, drawn: string): string {
  const stops = [0, 1, 1, 0].map((alpha, i) => `<stop offset="${[0, 0.08, 0.92, 1][i]}" stop-color="#FFFFFF" stop-opacity="${alpha}"/>`).join('')
  const mask = `<linearGradient id="sides">${stops}</linearGradient><mask id="inside" maskUnits="userSpaceOnUse" x="0" y="${y}" width="${w}" height="${h}"><rect y="${y}" width="${w}" height="${h}" fill="url(#sides)"/></mask>`
  return `${mask}<g mask="url(#inside)">${drawn}</g>`
}

const shade = face(panelShade, { at: 'fill' })

/** Boxes that hold on to one side of the banner when it grows with its page. Those that `widen` grow across it. */
function anchored(anchor: Anchor, widen: boolean, ...boxes: Box[]): Box {
  const write = (sheet: Sheet, area: Area) => sheet.write(boxes, area.cut ? { ...area, anchor, cut: widen ? { x: area.cut.x } : {} } : area)
  return { w: 0, h: 0, place: {}, write } as Piece
}

function wideBanner(details: Banner, boxes: Box[]): Box[] {
  const { accent: name, emblem, title, sentence, seed } = details
  const [accent, light] = [accents[name], mix(accents[name], '#FFFFFF', 0.6)]
  const drawn = sky(details, WIDE, accent, light, moon(WIDE, accent, light), sign(emblem, WIDE, light))
  const { w, h, bare } = WIDE
  const isLeft = (box: Box) => !(box as Piece).place.at?.includes('right') && ((box as Piece).place.x ?? 0) < bare
  return [
    anchored(
      'top-left',
      true,
      shade,
      face({ kind: 'picture', name: `banner.${seed}.${name}`, svg: drawn, w, h, slice: [bare, 0, w - bare - 4, 0], painted: true }, {}),
    ),
    anchored(
      'top-left',
      false,
      text('', title, { style: 'title', size: 48, x: 40, y: 28 }),
      text('', sentence, { x: 40, color: light, y: 100 }),
      ...boxes.filter(isLeft),
    ),
    anchored('top-right', false, ...boxes.filter((box) => !isLeft(box))),
  ]
}

function tallBanner(details: Banner, boxes: Box[]): Box[] {
  const { accent: name, emblem, title, sentence, seed } = details
  const [accent, light] = [accents[name], mix(accents[name], '#FFFFFF', 0.6)]
  const { w, h, y, r } = TALL
  const top = y - 1.2 * r
  const height = TALL.feet + 16 - top
  const shown = svg(w, height, moon(TALL, accent, light) + fadedAtSides(w, height, top, sign(emblem, TALL, light)), 0, top)
  // Figures stand on the ground, icons hang in the sky.
  const anchor = typeof emblem === 'string' ? 'left' : 'bottom-left'
  const isHigh = (box: Box) => ((box as Piece).place.y ?? 0) + box.h / 2 < y - r && !(box as Piece).place.at?.includes('bottom')
  const words = { at: 'top', w: w - 32, align: 'center' } as const
  return [
    shade,
    face({ kind: 'picture', name: `sky.${seed}.${name}`, svg: sky(details, TALL, accent, light), w, h, slice: [24, 300, 24, h - 304], painted: true }, {}),
    anchored(anchor, true, face({ kind: 'picture', name: `moon.${seed}.${name}`, svg: shown, w, h: height, painted: true }, { y: top })),
    anchored('top-left', true, text('', title, { ...words, style: 'title', size: 48, y: 28 }), text('', sentence, { ...words, color: light, y: 95 })),
    anchored('top-left', true, ...boxes.filter(isHigh)),
    anchored(anchor, true, ...boxes.filter((box) => !isHigh(box))),
  ]
}

/** 1036 x 168, or 400 x 592 when tall; it grows with its page. `boxes` lie on it: a time tag, a help button. */
export function banner(details: Banner, ...boxes: Box[]): Box {
  const { accent: _accent, emblem: _emblem, title: _title, sentence: _sentence, seed: _seed, tall, ...place } = details
  const { w, h } = tall ? TALL : WIDE
  return group('', { ...place, w, h }, ...(tall ? tallBanner : wideBanner)(details, boxes))
}
