/*
 * A plucked tune over one low note that returns every three beats.
 */
import type { Sound } from './synth'
import { melody } from './synth'

export default {
  seconds: 2.6,
  at: (t) => 0.45 * (melody(t, [5, 7, 8, 10, null, 8, 10], 0.16, 1.2) + melody(t, [0, null, null, 0, null, null, 0], 0.16, 1.6)),
} satisfies Sound
