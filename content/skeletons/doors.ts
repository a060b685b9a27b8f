/** Two red leaves, seen from above, that fill a gap of 120 and swing to one side. */
import { box, disc } from '#content/ui/kit/svg'
import { going, held, once } from './keys'
import type { Drawn, Rig } from './rig'
import { assemble } from './rig'
import { BRASS, LACQUER, OUTLINE } from './strokes'

const LEAF = 60
const OPEN = 88

/** One leaf of a door, from its hinge to the right. */
const leaf: Drawn = {
  box: [-8, -10, LEAF + 10, 20],
  inside:
    box(0, -8, LEAF, 16, 2, LACQUER, OUTLINE) +
    [14, 25, 36].map((x) => disc(x, 0, 2.2, BRASS)).join('') +
    box(LEAF - 15, -6, 13, 12, 2, BRASS) +
    disc(LEAF - 8.5, 0, 3.6, 'none', OUTLINE) +
    disc(0, 0, 7, BRASS, OUTLINE),
}

const turning = (frames: number, from: number, to: number) =>
  once(frames, { left: { rot: going(frames, -from, -to) }, right: { rot: going(frames, from, to) } })
const resting = (angle: number) => once(1, { left: { rot: held(-angle) }, right: { rot: held(angle) } })

const door = (way: string, turn: number): Rig =>
  assemble(
    `door_${way}`,
    [
      { name: 'frame', turn },
      { name: 'left', on: 'frame', at: [-LEAF, 0], look: leaf },
      { name: 'right', on: 'frame', at: [LEAF, 0], turn: 180, look: leaf },
    ],
    { open: turning(9, 0, OPEN), close: turning(7, OPEN, 0), openNow: resting(OPEN), closeNow: resting(0) },
  )

export default [door('across', 0), door('lengthwise', 90)]
