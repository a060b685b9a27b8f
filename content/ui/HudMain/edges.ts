/** Places along the screen's edges, and what stands there. */
import type { Box, Part, Place } from '../kit/index'
import { face, tile } from '../kit/index'
import { LOBBY_ICON, lobbyIcon } from '../kit/lobbyIcon'

export const topLeft = (x: number, y: number): Place => ({ x, y })
export const topRight = (x: number, y: number): Place => ({ at: 'top-right', x: -x, y })
export const bottomLeft = (x: number, y: number): Place => ({ at: 'bottom-left', x, y: -y })
export const bottomRight = (x: number, y: number): Place => ({ at: 'bottom-right', x: -x, y: -y })

/** Places beside the columns of the icon panel, in line with their rows: left of its left column, and left of its right column. */
export const leftColumn = (row: number) => topLeft(20, 110 + 85 * row)
export const rightColumn = (row: number) => topRight(106, 130 + 94 * row)

/** A button that looks like the icons of activities around it. */
export const entry = (name: string, sign: string, title: string, details: Part = {}, ...boxes: Box[]) =>
  tile(name, { ...details, ...LOBBY_ICON }, face(lobbyIcon(sign, title)), ...boxes)
