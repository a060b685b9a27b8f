/** What hangs on a side of the screen keeps clear of a phone's notch. */
import type { Place } from '../kit/index'
import { area, holder } from '../kit/index'

/** The client makes these as wide as the screen's edge needs. */
export const edges = [area('$paddingLeft', { w: 0, h: 1, touch: false }), area('$paddingRight', { at: 'top-right', x: -0.01, w: 0, h: 1, touch: false })]

const left = { $paddingLeft: 'left-right' } as const
const right = { $paddingRight: 'right-left' } as const

export const topLeft = (x: number, y: number): Place => ({ x, y, follow: left })
export const topRight = (x: number, y: number): Place => ({ at: 'top-right', x: -x, y, follow: right })
export const bottomLeft = (x: number, y: number): Place => ({ at: 'bottom-left', x, y: -y, follow: { ...left, '': 'bottom-bottom' } })
export const bottomRight = (x: number, y: number): Place => ({ at: 'bottom-right', x: -x, y: -y, follow: { ...right, '': 'bottom-bottom' } })

/** The outer columns of round buttons, by row. */
export const leftColumn = (row: number) => topLeft(20, 126 + 100 * row)
export const rightColumn = (row: number) => topRight(16, 126 + 100 * row)

/** For a red dot whose middle stands there. */
export const dotAt = (x: number, y: number) => holder('redDotBox', 30, 30, { x: x - 15, y: y - 15, touch: false })
