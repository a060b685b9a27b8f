/** The hand that points at what to tap. Its fingertip is at the corner of what it is put into. */
import { steps } from './motion'
import { part } from './parts'
import { icon } from './pictures'
import { theme } from './theme'

const HAND = 76
/** A dark edge, so that the hand can be seen on an amber button too. */
const edge = [0, 1, 2, 3, 4, 5].map((i) => icon('use', HAND, theme.ink[0], { x: 2.5 * Math.cos((i * Math.PI) / 3), y: 2.5 * Math.sin((i * Math.PI) / 3) }))

export const hand = part('hand', { x: -16, y: -15, w: HAND, h: HAND, opaque: false }, ...edge, icon('use', HAND, theme.paper[0]))

/** To be looped. */
export const tapping = steps({
  hand: [
    [0, { x: 0, y: 0 }],
    [0.35, { x: 7, y: 9, ease: 'sineInOut' }],
    [0.7, { x: 0, y: 0, ease: 'sineInOut' }],
  ],
})
