/** What the tutorials' screens and the popups for beginners have in common. Places are those of a stage of 1280 x 720. */
import { skinLooks } from '#content/skinLooks'
import { cellFloor } from './cells'
import { ELEMENTS, elementBadge } from './elements'
import type { Camp } from './figures'
import { row } from './flow'
import { hand, tapping } from './hand'
import { steps } from './motion'
import { panel, veil } from './panels'
import { bare, holder, part, use } from './parts'
import { figure } from './people'
import type { PictureAsset } from './pictures'
import { area, drawing, face, icon, ring } from './pictures'
import { mark, marks } from './svg'
import { theme } from './theme'
import type { Box, Part, Place } from './types'
import { text } from './words'

/** Darkens the screen, and takes its touches under that name. */
export const backdrop = (name: string, alpha = 0.8): Box[] => [veil(theme.veil[0], alpha), area(name, { at: 'fill' })]

/** A stage that is a child of its own; touches beside its buttons go through. */
export function stagePart(name: string, details: Part, ...boxes: Box[]): Box {
  return part(name, { at: 'center', w: 1280, h: 720, opaque: false, ...details }, ...boxes)
}

const TEACHERS: Record<Camp, number> = { hero: 10101, ghost: 30801 }

/** A figure, and beside it a title and a few lines. Buttons belong at `ACTIONS`, rewards above them. */
export function poster(camp: Camp, title: string, words: string, skin = TEACHERS[camp]): Box[] {
  return [
    panel({ x: 180, y: 130, w: 920, h: 460 }),
    figure(skinLooks[skin], 1.2, { x: 330, y: 540 }),
    text('', title, { style: 'title', color: 'accent', x: 590, y: 168, w: 430 }),
    text('', words, { size: 24, x: 590, y: 240, w: 490, h: 120 }),
  ]
}

export const ACTIONS = { only: { x: 590, y: 490, w: 300 }, first: { x: 590, y: 490, w: 224 }, second: { x: 836, y: 490, w: 224 }, close: { x: 1020, y: 138 } }

/** For `GhostGuideItemComp`, and three places for it. */
export const itemComp = bare(
  84,
  84,
  {},
  face(cellFloor(0, 84)),
  holder('boxComp', 77, 77, { at: 'center' }),
  text('numTxt', '', { style: 'label', outline: true, at: 'bottom-right', x: -6, w: 80, align: 'right', touch: false }),
)
export const rewardSlots = [0, 1, 2].map((i) => use(`item${i}`, 'itemComp', { x: 590 + 108 * i, y: 376 }))

/** A ring that spreads once around a button of that place. */
export function wave(name: string, { x = 0, y = 0, w = 0, optional }: Place): Box {
  const t0 = steps({
    ring: [
      [0, { scale: 0.4, alpha: 1 }],
      [0.6, { scale: 1.6, alpha: 0 }],
    ],
  })
  const circle = part('ring', { x: -70, y: -70, w: 140, h: 140, pivot: [0.5, 0.5], opaque: false }, ring(140))
  return part(name, { x: x + w / 2, y: y + (w && 32), w: 0, h: 0, opaque: false, touch: false, optional, transitions: { t0 } }, circle)
}

/** On a button's lower right corner, beside its words. It taps once the code has shown it. */
export function finger(name: string, { x = 0, y = 0, w = 0 }: Place): Box {
  return part(name, { x: x + w - 22, y: y + 44, w: 0, h: 0, opaque: false, touch: false, transitions: { t0: tapping } }, hand)
}

const arrow = face(drawing(32, 32, mark(marks.next, 0, 0, 32, theme.brass[2])))

/** One after the other, with arrows between. */
export function sequence(place: Place, ...boxes: Box[]): Box {
  return row({ ...place, gap: 14 }, ...boxes.flatMap((box, i) => (i === 0 ? [box] : [arrow, box])))
}

/** The five elements in the order in which they go out; those after the first `lit` are faint. */
export function elementOrder(place: Place, size: number, lit = ELEMENTS.length): Box {
  const badges = ELEMENTS.map((element, i) => part('', { w: size, h: size, opaque: false, alpha: i < lit ? 1 : 0.5 }, ...elementBadge(element, size)))
  return sequence(place, ...badges)
}

/** A large sign, or a picture of 108 x 108, with a word below. */
export function captioned(sign: string | PictureAsset, words: string): Box {
  return part(
    '',
    { w: 170, h: 160, opaque: false },
    typeof sign === 'string' ? icon(sign, 108, undefined, { at: 'top' }) : face(sign, { at: 'top' }),
    text('', words, { style: 'heading', at: 'bottom', w: 170, align: 'center' }),
  )
}
