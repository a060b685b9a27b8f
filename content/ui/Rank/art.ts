/** Lanterns for places, and the banner of each list. */
import { skinLooks } from '#content/skinLooks'
import { drawFigure } from '../kit/figures'
import { iconWithShade } from '../kit/iconArt'
import type { Box, Place } from '../kit/index'
import { drawing, face, text, theme } from '../kit/index'
import { boundsOf } from '../kit/measure'
import { cloud, plainHouse, seededRandom } from '../kit/scenery'
import { box, clipped, disc, path, softDisc } from '../kit/svg'
import { accents, mix } from '../kit/theme'

const { brass, night } = theme

/** Gold, silver and copper: light, main and deep. */
export const MEDALS = [
  ['#FFF0B8', '#F2B632', '#7A4A10'],
  ['#F2F6FF', '#AEBEE6', '#3C4A78'],
  ['#FFD9BE', '#D88A5A', '#6E3418'],
] as const
const OUT = ['#4A5680', '#2E3860', '#98A4C8'] as const

/** A round lantern, 56 x 60; without light for places below the third. */
export function placeLantern(medal: number, place: Place): Box {
  const [light, main, deep] = MEDALS[medal] ?? OUT
  const isLit = medal in MEDALS
  const drawn = [
    isLit ? softDisc(40, 38, 38, 36, main, 0.55) : '',
    disc(40, 38, 26, `${light} > ${main}`).replace('<circle', '<circle transform="translate(0 7.6) scale(1 0.8)"'),
    path('M30 18C20 28 20 48 30 58M50 18C60 28 60 48 50 58M40 17V59', 'none', { line: deep, width: 1.2, lineAlpha: 0.28 }),
    box(27, 13, 26, 6, 3, `${brass[1]} > ${brass[2]}`),
    box(27, 57, 26, 6, 3, `${brass[1]} > ${brass[2]}`),
  ]
  const name = `place.${isLit ? medal : 'out'}`
  return face(drawing(80, 76, drawn.join(''), { name, over: [12, 8, 12, 8] }), place)
}

/** The place of a medal on its lantern. */
export function placeNumber(medal: number, place: Place): Box {
  return text('', String(medal + 1), { ...place, style: 'title', size: 28, color: MEDALS[medal][2], align: 'center' })
}

/** A row's ground in the colour of its medal: bright around the lantern, and dark behind names, which have colours of their own. */
export function medalGround(medal: number, w: number, h: number, place: Place): Box {
  const [, main] = MEDALS[medal]
  const id = `m${medal}`
  const tint = `<linearGradient id="${id}"><stop stop-color="${main}" stop-opacity="0.5"/><stop offset="${170 / w}" stop-color="${main}" stop-opacity="0.16"/><stop offset="1" stop-color="${main}" stop-opacity="0.06"/></linearGradient><rect width="${w}" height="${h}" rx="14" fill="url(#${id})"/>`
  const edge = box(0, 0, w, h, 14, 'none', { line: main, width: 2, lineAlpha: 0.85 })
  return face(drawing(w, h, tint + edge, { name: `medal.${medal}.${w}`, slice: [300, 0, 40, 0] }), place)
}

const BANNER = { w: 1036, h: 112 }
/** From the feet to the top of the head. */
const FIGURE = 101

export interface Emblem {
  accent: keyof typeof accents
  /** Skins, the second one without light if it says so; or a sign in its place. */
  skins: [number, number?]
  unlit?: boolean
  sign?: string
}

function rowOfRoofs(seed: number, from: number, to: number, y: number, fill: string): string {
  const roll = seededRandom(seed)
  let drawn = ''
  for (let x = from; x < to + 40; ) {
    const width = 65 + roll() * 65
    drawn += plainHouse(x, y - roll() * 13, width, 40, fill)
    x += width * 1.05
  }
  return drawn
}

/** One picture for all lists, in greys that the list's accent colours. */
export function bannerGround(pages: readonly Emblem[], controller: string): Box[] {
  const { w, h } = BANNER
  const roofs = rowOfRoofs(21, 190, w, h - 8, '#3C3C3C')
  const drawn = `<clipPath id="cut"><rect width="${w}" height="${h}" rx="18"/></clipPath><g clip-path="url(#cut)">${box(0, 0, w, h, 0, '#565656 > #7C7C7C')}${softDisc(92, 56, 230, 120, '#FFFFFF', 0.3)}${cloud(196, 16, 0.6, 0.12, '#FFFFFF')}${cloud(560, 24, 0.6, 0.1, '#FFFFFF')}${roofs}</g>`
  const looks = Object.fromEntries(pages.map(({ accent }, page) => [page, { color: accents[accent] }]))
  const edge = box(0, 0, w, h, 18, 'none', { line: `${brass[1]} > ${brass[3]}`, width: 2, lineAlpha: 0.7 })
  return [
    face(drawing(w, h, drawn, { name: 'banner.ground', painted: true, slice: [240, 0, 40, 0] }), { w, h, looks: { [controller]: looks } }),
    ...pages.map((emblem, page) => emblemOf(emblem, page, { at: 'top-left', x: 2, y: 2, show: { [controller]: page } })),
    face(drawing(w, h, edge, { name: 'banner.edge', slice: [40, 0, 40, 0] }), { w, h }),
  ]
}

/** Two figures, or one with a sign, before the moon. */
function emblemOf({ accent, skins: [first, second], unlit, sign }: Emblem, page: number, place: Place): Box {
  const [w, h] = [190, BANNER.h - 4]
  const color = accents[accent]
  const light = mix(color, '#FFFFFF', 0.5)
  const one = (id: number, x: number, lit: boolean, ...without: string[]) => {
    const [, top] = boundsOf(drawFigure(skinLooks[id], { lit, without: ['shadow', 'pole', 'lamp', 'wisp'] }))
    return `<g transform="translate(${x} 107) scale(${-FIGURE / top})">${drawFigure(skinLooks[id], { lit, without: ['shadow', ...without] })}</g>`
  }
  const drawn = [
    disc(92, 56, 58, `${light} > ${color}`, { alpha: 0.4 }),
    disc(92, 56, 66, 'none', { line: light, width: 1.5, lineAlpha: 0.4 }),
    second ? one(second, 134, !unlit, 'pole', 'lamp', 'wisp') : '',
    one(first, second || sign ? 60 : 92, true),
    sign ? iconWithShade(sign, 104, 30, 60, `#FFFDF4 > ${light}`, 2) : '',
  ]
  const cut = clipped('cut', `M16 0H${w}V${h}H16A16 16 0 0 1 0 ${h - 16}V16A16 16 0 0 1 16 0Z`, drawn.join(''))
  return face(drawing(w, h, cut, { name: `banner.emblem.${page}`, painted: true }), place)
}

/** Behind the title that a list's first wins. */
export function prizeBand(w: number, h: number): Box {
  const inside =
    box(0, 0, w, h, 0, `${night[2]} > #2A3672`) +
    softDisc(66, h / 2, 190, 110, '#F2953B', 0.6) +
    cloud(w - 180, 20, 0.7, 0.16) +
    `<g opacity="0.7">${rowOfRoofs(4, 0, w, h - 6, night[1])}</g>`
  const edge = box(0, 0, w, h, 14, 'none', { line: `${brass[1]} > ${brass[2]}`, width: 2 })
  return face(
    drawing(w, h, `<clipPath id="cut"><rect width="${w}" height="${h}" rx="14"/></clipPath><g clip-path="url(#cut)">${inside}</g>${edge}`, {
      name: 'prize',
      painted: true,
    }),
    {},
  )
}
