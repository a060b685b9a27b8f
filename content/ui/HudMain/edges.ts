/** Places along the screen's edges, clear of a phone's notch, and what stands there. */
import type { Box, Part, Place } from '../kit/index'
import { area, holder, picture, tile } from '../kit/index'
import { LOBBY_ICON, lobbyIcon } from '../kit/lobbyIcon'

/** The client makes these as wide as the screen's edge needs. */
export const edges = [area('$paddingLeft', { w: 0, h: 1, touch: false }), area('$paddingRight', { at: 'top-right', x: -0.01, w: 0, h: 1, touch: false })]

const left = { $paddingLeft: 'left-right' } as const
const right = { $paddingRight: 'right-left' } as const

export const topLeft = (x: number, y: number): Place => ({ x, y, follow: left })
export const topRight = (x: number, y: number): Place => ({ at: 'top-right', x: -x, y, follow: right })
export const bottomLeft = (x: number, y: number): Place => ({ at: 'bottom-left', x, y: -y, follow: { ...left, '': 'bottom-bottom' } })
export const bottomRight = (x: number, y: number): Place => ({ at: 'bottom-right', x: -x, y: -y, follow: { ...right, '': 'bottom-bottom' } })

/** Beside the columns of the icon panel, row by row with them: outside of its left one, inside of its right one. */
export const leftColumn = (row: number) => topLeft(20, 126 + 85 * row)
export const rightColumn = (row: number) => topRight(106, 146 + 94 * row)

/** Looks like the icons of activities among which it stands. */
export const entry = (name: string, sign: string, title: string, details: Part = {}, ...boxes: Box[]) =>
  tile(name, { ...details, ...LOBBY_ICON }, picture('', lobbyIcon(sign, title)), ...boxes)

/** For a red dot whose middle stands there. */
export const dotAt = (x: number, y: number) => holder('redDotBox', 30, 30, { x: x - 15, y: y - 15, touch: false })
