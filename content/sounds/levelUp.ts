/*
 * Six plucked notes climb two octaves, 0.11 seconds apart.
 */
import type { Sound } from './synth'
import { melody } from './synth'

export default { seconds: 1.8, at: (t) => 0.5 * melody(t, [0, 2, 4, 5, 7, 10], 0.11) } satisfies Sound
