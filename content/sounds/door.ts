import type { Sound } from './synth'
import { knock, noise } from './synth'

/** Wood that turns on wood, then the latch. */
export default {
  seconds: 0.7,
  at: (t) => 0.16 * noise(t / 6) * Math.sin(Math.PI * Math.min(1, t / 0.5)) * (0.6 + 0.4 * Math.sin(2 * Math.PI * 23 * t)) + 0.6 * knock(t - 0.52, 320),
} satisfies Sound
