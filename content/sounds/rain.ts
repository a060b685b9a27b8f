import type { Sound } from './synth'
import { knock, noise } from './synth'

const SECONDS = 2.4
/** Seconds in which the end of the loop is blended into its beginning, so that no seam is heard. */
const OVERLAP = 0.3

export default {
  seconds: SECONDS,
  at: (t) => Math.sqrt(Math.min(1, t / OVERLAP, (SECONDS - t) / OVERLAP)) * (0.17 * noise(t / 2) + 0.12 * knock((t * t + t) % 0.37, 1800)),
} satisfies Sound
