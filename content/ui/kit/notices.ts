/** What the battle's announcements and cards are made of. */

import { BY_CENTRE, plate } from './hud'
import type { Steps } from './motion'
import { fade, loop, steps } from './motion'
import { stone } from './panels'
import { bare, screen } from './parts'
import { drawing, face, icon, picture } from './pictures'
import { box, disc } from './svg'
import { theme } from './theme'
import type { Box, Motion, Part, Place, WordStyle } from './types'
import { text } from './words'

export const ARRIVING: Steps = [
  [0, { scale: 0.8, alpha: 0 }],
  [0.22, { scale: 1, alpha: 1, ease: 'backOut' }],
]

export const comeIn = (child = ''): Motion => steps({ [child]: ARRIVING })

/** Appears, and is gone after this many seconds. */
export const passing = (seconds: number): Motion => steps({ '': [...ARRIVING, [seconds - 0.25, { alpha: 1 }], [seconds, { alpha: 0 }]] })

/** Placed by its centre; "t0" brings it and "t1" takes it away. */
export function notice(w: number, h: number, details: Part, ...boxes: Box[]): Box {
  return bare(w, h, { ...BY_CENTRE, ...details, transitions: { t0: comeIn(), t1: fade(1, 0, 0.2), ...details.transitions } }, plate({ w, h }), ...boxes)
}

/** The colour of a notice's edge, by its subject. */
export const EDGE_COLORS = { fall: theme.seal[0], help: theme.words.good, coffer: theme.lamp[1], ghost: theme.camp.ghost }

/**
 * The pivot of something that is `w` by `h` and stands at `corner` on a screen of 1280 x 720, when code puts it at `from`. Code puts most notices into
 * the middle, which they have to leave free.
 */
export function pivotFor(from: [x: number, y: number], corner: [x: number, y: number], w: number, h: number): Place {
  return { pivot: [(from[0] - corner[0]) / w, (from[1] - corner[1]) / h, 1] }
}

/** The coloured edge of a notice, `h` high. */
export function edge(color: string, h: number, place: Place = {}): Box {
  return face(drawing(4, h - 16, box(0, 0, 4, h - 16, 2, color)), { at: 'left', x: 7, ...place })
}

/** One line, in the middle of its height. */
export function line(name: string, words: string, x: number, w: number, style: WordStyle = {}): Box {
  return text(name, words, { style: 'label', size: 24, at: 'left', x, w, h: 40, ...style })
}

/** A sign and a sentence. */
export function sentence(w: number, h: number, details: Part, sign: string, words: string, name = ''): Box {
  const size = h < 32 ? 18 : h < 56 ? 20 : 24
  return notice(
    w,
    h,
    details,
    icon(sign, size + 6, 'accent', { at: 'left', x: 14 }),
    line(name, words, size + 26, w - size - 40, { size, h: Math.min(h, 36), align: 'center' }),
  )
}

/** A player's seat, as on the minimap. */
export function seat(name: string, x: number, color: string = theme.lamp[1], size = 40): Box[] {
  return [stone(size, color, { at: 'left', x }), line(name, '', x, size, { size: 0.6 * size, color: theme.night[0], align: 'center' })]
}

export const ringDrawing = (size: number, color: string, width: number) =>
  drawing(size, size, disc(size / 2, size / 2, size / 2, 'none', { line: color, width }))

/** The screen's edge glows in that colour; "t0" is one beat. */
export function edgeWarning(color: string, seconds: number, ...boxes: Box[]): Box {
  const stops = `<stop offset="0.8" stop-color="${color}" stop-opacity="0"/><stop offset="1" stop-color="${color}" stop-opacity="0.65"/>`
  const glow = drawing(320, 180, `<radialGradient id="edge" r="0.7">${stops}</radialGradient><rect width="320" height="180" fill="url(#edge)"/>`)
  const t0 = steps({
    edge: [
      [0, { alpha: 0.55 }],
      [seconds * 0.3, { alpha: 1 }],
      [seconds, { alpha: 0.55, ease: 'sineInOut' }],
    ],
  })
  return screen({ opaque: false, transitions: { t0: loop(t0) } }, picture('edge', glow, { at: 'fill' }), ...boxes)
}
