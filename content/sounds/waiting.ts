import type { Sound } from './synth'
import { knock, melody } from './synth'

const tune = [0, null, 2, 3, 5, null, 3, 2, 0, null, 2, 3, 4, null, 2, null]
const BEAT = 0.28

/** For a room, and while a match is looked for: a watchman's clapper beats the time. Repeats without a seam. */
export default {
  seconds: tune.length * BEAT + 4 * BEAT,
  at: (t) => 0.34 * melody(t, tune, BEAT, 1.1) + 0.1 * knock(t % (2 * BEAT), 620),
} satisfies Sound
