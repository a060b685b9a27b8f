/** The children that the class of a widget looks up by name, for parts that bring none of their own. */
import { face, picture } from './pictures'
import type { Area, Piece } from './Sheet'
import { Sheet } from './Sheet'
import type { barFills } from './surfaces'
import { barFace, discFace, glowDisc, trackFace } from './surfaces'
import { theme } from './theme'
import type { Anchor, Box, Part } from './types'
import { text } from './words'

/** A channel, which is as long as its part, and what fills it, 3 units inside; the widget sets the length of "bar". */
export function trackAndBar(w: number, h: number, kind: keyof typeof barFills = 'lamp', x = 0, at: Anchor = 'left'): Box[] {
  const y = at === 'left' ? 0 : -3
  return [face(trackFace(h), { at, x, w, h, follow: { '': 'width' } }), picture('bar', barFace(kind, h - 6), { at, x: x + 3, y, w: w - 6, h: h - 6 })]
}

const GRIP = 18
/** Fingers need more than the knob. */
const TOUCH = 64

/** Stands at the end of the bar and goes with it. */
function grip(size: Box): Box {
  const own: Area = { x: 0, y: 0, w: TOUCH, h: size.h, anchor: 'own', rules: {} }
  return {
    w: TOUCH,
    h: size.h,
    place: {},
    write(sheet, area) {
      const knob = new Sheet(sheet.book, `${sheet.path}/grip`, own, sheet.ground, [])
      const glow = face(glowDisc, { at: 'center', w: TOUCH, h: TOUCH, alpha: 0.5 }, theme.lamp[1])
      knob.write([glow, face(discFace('grip', GRIP, '#FFF3CF > #F0A048', theme.paper[0], theme.line.hair), { at: 'center' })], own)
      const item = sheet.book.component(knob.path, { kind: 'component', size: [TOUCH, size.h], children: knob.children })
      sheet.add({ x: size.w - GRIP - TOUCH / 2, follow: { bar: 'center-right' } }, own, area, { is: 'component', name: 'grip', item })
    },
  } as Piece
}

export function standardChildren(sheet: Sheet, as: Part['as']): Box[] {
  const { size } = sheet
  if (as === 'label' && !sheet.has('title')) return [text('title', '', { at: 'fill', align: 'center', w: size.w, h: size.h })]
  if (sheet.has('bar') || sheet.has('bar_v')) return []
  if (as === 'progress') return trackAndBar(size.w, Math.min(size.h, 26))
  if (as === 'slider') return [...trackAndBar(size.w - 2 * GRIP + 6, 12, 'lamp', GRIP - 3), grip(size)]
  return []
}
