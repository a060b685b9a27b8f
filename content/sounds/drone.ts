import type { Sound } from './synth'
import { arch } from './synth'

/** The way out hums. Both pitches fit its length, so it goes round without a seam. */
export default {
  isSteady: true,
  seconds: 1,
  at: (t) => (0.06 + 0.05 * arch(t, 1)) * (Math.sin(2 * Math.PI * 147 * t) + 0.6 * Math.sin(2 * Math.PI * 220 * t)),
} satisfies Sound
