/** Things that stand about in the town, with their feet on the origin. The map and the disguises of hiders show the same drawings. */
import { box, disc, path } from '#content/ui/kit/svg'
import { groundShade, OUTLINE, oval, stroke } from './strokes'

/** Each fits into a square of this side, whose lower edge lies `FOOT` below the origin. */
export const [SIDE, FOOT] = [64, 8]

const crate =
  groundShade(29) +
  box(-23, -50, 46, 14, 2, '#CFA26A > #B98A55', OUTLINE) +
  box(-23, -38, 46, 39, 2, '#A67444 > #7A512C', OUTLINE) +
  stroke('M-21 -25H21M-21 -12H21M-8 -49V-39M8 -49V-39', '#553620', 1, 0.6) +
  stroke('M-19 -34H19V-3H-19ZM-19 -3L19 -34', '#C4965E', 4)

const jar =
  groundShade(23) +
  path('M-11 -44C-28 -36 -25 -10 -13 1H13C25 -10 28 -36 11 -44Z', '#9A6244 > #54301F', OUTLINE) +
  stroke('M-15 -33Q-19 -24 -16 -15', '#D2A27E', 2.5, 0.6) +
  oval(0, -46, 14, 5.5, '#7E4C33', OUTLINE) +
  oval(0, -46, 9.5, 3, '#24160E') +
  path('M0 -33L11 -22L0 -11L-11 -22Z', '#B9382A') +
  disc(0, -22, 4, 'none', { line: '#DDB670', width: 1.5 })

const leaves = (x: number, y: number, radius: number, fill: string) => disc(x, y, radius, fill, { line: '#1F4A30', width: 1.5 })

const bush =
  groundShade(30) +
  [-15, 15].map((x) => leaves(x, -15, 15, '#4C9459 > #22573A')).join('') +
  leaves(0, -32, 18, '#8CC474 > #3F8450') +
  leaves(0, -13, 15, '#62A85E > #2C6640') +
  [-17, -6, 5, 17].map((x, i) => disc(x, i % 2 ? -36 + 6 * i : -16 - 11 * i, 2.2, '#DE93AE')).join('')

export const clutter = { crate, jar, bush }
