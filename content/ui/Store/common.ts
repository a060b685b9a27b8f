/** What all pages of the shop are made of. Each tab's package and the single-window store take their items from this folder. */

import type { Box, Part, Place } from '../kit/index'
import { bare, drawing, holder, icon, named, part, row, SELECTED, text, theme } from '../kit/index'
import { face, picture } from '../kit/pictures'
import { buttonFace, disabledLabel } from '../kit/surfaces'
import { box, path } from '../kit/svg'
import { mix } from '../kit/theme'

export const PAGE = { w: 1036, h: 592 }
export const CARD = { w: 246, h: 288 }
/** Four cards in a row, or more where there is room. */
export const CARDS = { ...PAGE, columns: 4, gap: 16, follow: { '': ['width', 'height'] } } as const
/** Grows with the page. */
export const WIDENS = { follow: { '': 'width' } } as const
/** Reaches down to the lower edge, too. */
export const GROWS = { follow: { '': ['width', 'height'] } } as const

export const shopPage = (details: Part, ...boxes: Box[]) => bare(PAGE.w, PAGE.h, { opaque: false, ...details }, ...boxes)

export type Currency = keyof typeof theme.currency
export const coin = (kind: Currency, size: number, place: Place = {}) => icon(kind, size, theme.currency[kind].join(' > '), place)

/** The signs of these currencies; the controller "moneyType" shows one of them. */
export const coins = (kinds: readonly Currency[], size: number, place: Place = {}, show: Place['show'] = {}) =>
  kinds.map((kind) => coin(kind, size, { ...place, show: { ...show, moneyType: kind } }))

/** A plate whose upper corners are as round as a card's; the lower ones are square, unless it reaches down to the card's foot. */
function upperPart(w: number, h: number, fill: string, isWhole: boolean): string {
  const r = theme.radius.panel
  const foot = isWhole ? `V${h - r}A${r} ${r} 0 0 1 ${w - r} ${h}H${r}A${r} ${r} 0 0 1 0 ${h - r}Z` : `V${h}H0Z`
  return path(`M0 ${r}A${r} ${r} 0 0 1 ${r} 0H${w - r}A${r} ${r} 0 0 1 ${w} ${r}${foot}`, fill)
}

/** Cuts a picture that fills the upper part of a card; for `mask`. */
export const upperShape = (name: string) =>
  picture(name, drawing(56, 56, upperPart(56, 56, '#FFFFFF', false), { name: 'card.upper', slice: [24, 24, 24, 24] }), { at: 'fill' })

/** The ground of a card, with a tint that fades down to `tintHeight`. */
export function cardFace(w: number, h: number, color: string, tintHeight: number, place: Place = {}): Box {
  const { night, brass, radius } = theme
  const drawn =
    box(0, 0, w, h, radius.panel, `${night[3]} > ${night[2]}`) +
    upperPart(w, tintHeight, `${mix(night[3], color, 0.04)} > ${mix(night[2], color, 0.45)}`, tintHeight === h) +
    box(0, 0, w, h, radius.panel, 'none', { line: `${brass[1]} > ${brass[3]}`, width: 2, lineAlpha: 0.8 })
  return face(drawing(w, h, drawn, { name: `card.${w}.${h}.${color.slice(1)}`, density: 1 }), place)
}

/** A line along a card's edge, in any size. */
export function edge(color: string, width: number, place: Place = {}): Box {
  const drawn = drawing(56, 56, box(0, 0, 56, 56, theme.radius.panel, 'none', { line: color, width }), {
    name: `edge.${color.slice(1)}`,
    slice: [24, 24, 24, 24],
  })
  return face(drawn, { at: 'fill', touch: false, ...place })
}

export const selectedEdge = () => edge(theme.lamp[1], 3, { show: SELECTED })

/** For `PriceCom`: a price on the face of a button, which the card around it presses. On the third page of "button" it is sold out. */
export function priceTag(w: number, h = 64): Box {
  const amount = { style: 'number', size: h < 60 ? 22 : 26 } as const
  const onSale = { button: ['up', 'down'] }
  return bare(
    w,
    h,
    { controllers: { free: ['no', 'yes'], button: named('up', 'down', 'soldOut') } },
    face(buttonFace('plain', h), { at: 'fill', show: onSale }),
    face(buttonFace('disabled', h), { at: 'fill', show: { button: 'soldOut' } }),
    row(
      { name: 'grpPrice', live: true, at: 'center', gap: 8 },
      holder('currencyIcon', 30, 30, { show: { free: 'no', ...onSale } }),
      text('txtPrice', '0', { ...amount, show: { free: 'no', ...onSale } }),
      text('', '免费', { ...amount, color: 'good', show: { free: 'yes', ...onSale } }),
    ),
    text('', '今日已售罄', { style: 'heading', size: 24, color: disabledLabel, at: 'center', w: w - 16, align: 'center', show: { button: 'soldOut' } }),
  )
}

/** For each size of heap: x and y of its signs from the middle of its foot, and their size. */
const HEAPS: [x: number, y: number, size: number][][] = [
  [[0, 0, 72]],
  [
    [-24, 0, 60],
    [22, 0, 68],
  ],
  [
    [-44, 0, 52],
    [44, 0, 52],
    [0, 0, 80],
  ],
  [
    [-56, 0, 56],
    [56, 0, 56],
    [0, 0, 100],
  ],
]

/** More of a currency with every `level`. */
export function heap(kind: Currency, level: number, place: Place = {}): Box {
  const signs = HEAPS[Math.min(level, HEAPS.length - 1)]
  return part('', { w: 180, h: 104, opaque: false, ...place }, ...signs.map(([x, y, size]) => coin(kind, size, { at: 'bottom', x, y })))
}
