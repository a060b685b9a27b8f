/** Small life. Scripts turn it, so it is seen from above: rats point up, fish to the left. */
import { disc, path } from '#content/ui/kit/svg'
import { endless, going, keys, once, swing } from './keys'
import { assemble, within } from './rig'
import { oval, stroke } from './strokes'

/**
 * Draws a piece and its mirror image across x = 0, so that a pair needs coordinates for one side
 * alone: a disc at x = 5.5 appears again at -5.5.
 */
const bothSides = (inside: string) => `${inside}<g transform="scale(-1 1)">${inside}</g>`

const ratBody =
  path('M0 -17C6 -11 9 -2 8 5C7 13 -7 13 -8 5C-9 -2 -6 -11 0 -17Z', '#8B8590 > #55505E') +
  bothSides(disc(5.5, -7, 3.2, '#D9A6A0') + disc(2.2, -11.5, 1, '#1A1216')) +
  disc(0, -17, 1.4, '#E79A96')

/**
 * In "move" the tail goes from -24 to 24 while the body goes from 4 to -4, so that the two turn
 * against each other.
 */
const rat = assemble(
  'rat',
  [
    { name: 'tail', at: [0, 10], look: within(6, 2, 22, stroke('M0 0Q5 7 0 12T1 20', '#D9A6A0', 1.8)) },
    { name: 'body', look: within(10, 20, 13, ratBody) },
  ],
  { idle: endless(50, { tail: { rot: swing(50, -10, 10) } }), move: endless(6, { tail: { rot: swing(6, -24, 24) }, body: { rot: swing(6, 4, -4) } }) },
)

const frogBody =
  bothSides(oval(9, -3, 5, 3.5, '#3E7F45')) +
  oval(0, -8, 10, 8, '#8BCB6A > #3E7F45') +
  oval(0, -4.5, 5.5, 3.5, '#E9F3C4') +
  bothSides(disc(5, -15, 3.6, '#8BCB6A') + disc(5, -15.3, 1.7, '#1A1216'))

/**
 * "out" is a single leap: at frame 8 the frog is at (22, -30), at frame 16 it is down again at
 * (44, 0). It ends there, 44 from its origin, and does not come back.
 */
const frog = assemble('frog', [{ name: 'body', look: within(15, 20, 2, frogBody) }], {
  idle: endless(30, { body: { sy: swing(30, 1, 1.08) } }),
  out: once(16, { body: { x: going(16, 0, 44, 'linear'), y: keys({ 0: [0, 'quadOut'], 8: [-30, 'quadIn'], 16: 0 }) } }),
})

/**
 * The tail hangs at x = 10, near the rear end of the body, so that it beats about its root.
 */
const fish = assemble(
  'fish',
  [
    { name: 'tail', at: [10, 0], look: within(14, 8, 8, path('M-2 0L12 -7Q8 0 12 7Z', '#F2953B', { alpha: 0.85 })) },
    {
      name: 'body',
      look: within(
        17,
        11,
        11,
        path('M-6 0L0 -10L2 0L0 10Z', '#F2953B', { alpha: 0.7 }) +
          path('M-16 0C-14 -8 2 -7 13 0C2 7 -14 8 -16 0Z', '#FBF0D8') +
          oval(-8, 0, 4.5, 4, '#E2553D') +
          oval(3, -1, 3.5, 2.4, '#E2553D'),
      ),
    },
  ],
  { idle: endless(20, { tail: { rot: swing(20, -24, 24) }, body: { rot: swing(20, 3, -3) } }) },
)

export default [rat, frog, fish]
