/** What the screens of friends, invitations, gifts and the chat have in common. */
import { button } from './buttons'
import { list } from './controls'
import { column, row } from './flow'
import { fade } from './motion'
import { veil } from './panels'
import { bare, holder, part, screen } from './parts'
import { drawing, face, icon } from './pictures'
import { sexSigns } from './profile'
import { buttonFace, slipFace } from './surfaces'
import { mark, marks } from './svg'
import { theme } from './theme'
import type { Box, Flow, Part, Place } from './types'
import { text } from './words'

/** A name, and the sign of the player's sex right behind it. */
export function nameLine(name: string, place: Place, sex = 'sex'): Box {
  return row({ ...place, gap: 8, live: true }, text(name, '灯客', { style: 'number', size: 22 }), ...sexSigns(sex, { w: 24, h: 24 }))
}

/** The side of a "GradeStar". */
const BADGE = 96

/** For screens that show the sign apart from the name. */
export function gender(name: string, place: Place = {}): Box {
  return part(name, { ...place, w: 24, h: 24, opaque: false, controllers: { gender: 3 } }, ...sexSigns('gender', { w: 24, h: 24 }))
}

/** A place for a grade's badge, which the client puts there in its own size. */
export function gradeBadge(name: string, size: number, place: Place): Box {
  return holder(name, BADGE, BADGE, { ...place, scale: size / BADGE, touch: false })
}

/** A small badge, and the grade's name. */
export function gradeLine(badge: string, name: string, { x = 0, y = 0 }: Place): Box[] {
  return [gradeBadge(badge, 36, { x, y }), text(name, '', { style: 'hint', x: x + 40, y: y + 5, w: 96 })]
}

/** For rows with several actions. */
export function smallButton(name: string, title: string, style: Parameters<typeof button>[2] = {}): Box {
  return button(name, title, { w: 88, h: 52, ...style })
}

/** Stands in place of a list that has no rows. */
export function emptyNote(sign: string, words: string, place: Flow): Box {
  return column({ gap: 12, ...place }, icon(sign, 72, 'off', { alpha: 0.7 }), text('', words, { color: 'off' }))
}

/** The colours of a player's state, by `USER_STATUS`. */
export const statusLooks = Object.fromEntries(
  [theme.state.out, theme.state.online, theme.lamp[1], theme.lamp[2], theme.lamp[1]].map((color, status) => [status, { color }]),
)

/** A screen that darkens what lies below, for windows to which the client gives no backdrop. */
export function darkScreen(controllers: Part['controllers'], ...boxes: Box[]): Box {
  return screen({ controllers, transitions: { show: fade(0, 1), hide: fade(1, 0) } }, veil(theme.veil[0], theme.veil[1]), ...boxes)
}

const COUNT_BOX = { w: 280, h: 64 }

/** What `GiftCountBox` is made from, with its texts and the number that each stands for. */
export function countBoxItems(pkg: string, counts: Record<string, number> = {}): Record<string, Box> {
  const inside = COUNT_BOX.w - 16
  const CountRow = bare(
    inside,
    56,
    { as: 'radio', on: 'paper' },
    text('txtVal', '', { style: 'number', color: 'accent', at: 'left', x: 12, w: 76 }),
    text('title', '', { at: 'left', x: 96, w: inside - 100 }),
  )
  const CountList = bare(
    COUNT_BOX.w,
    352,
    { on: 'paper' },
    face(slipFace(352), { at: 'fill' }),
    list('list', 'CountRow', { x: 8, y: 8, gap: 0, w: inside, h: 336 }),
  )
  const CountBox = part(
    '',
    { ...COUNT_BOX, as: 'combo', options: { dropdown: `ui://${pkg}/CountList`, items: Object.keys(counts), values: Object.values(counts).map(String) } },
    face(buttonFace('plain', COUNT_BOX.h), { at: 'fill' }),
    text('txtVal', '', { style: 'number', color: 'accent', at: 'left', x: 20, w: 76 }),
    text('title', '', { at: 'left', x: 104, w: 124 }),
    face(drawing(24, 24, mark(marks.down, 0, 0, 24, theme.brass[1]), { name: 'mark.down' }), { at: 'right', x: -20 }),
  )
  return { CountRow, CountList, CountBox }
}
