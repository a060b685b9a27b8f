import type { Sound } from './synth'
import { noise } from './synth'

/** Repeats without a seam, because it begins and ends in silence. */
export default {
  seconds: 4,
  at: (t) => 0.12 * Math.sin((Math.PI * t) / 4) * [1, 2, 3, 4, 5, 6].reduce((sum, k) => sum + noise(t / (8 * k)), 0) * (0.4 + 0.3 * Math.sin(t * 2.1)),
} satisfies Sound
