/*
 * Two short plucks, the higher one 0.05 seconds after the lower.
 */
import type { Sound } from './synth'
import { melody } from './synth'

export default { seconds: 0.4, at: (t) => 0.5 * melody(t, [7, 10], 0.05, 0.4) } satisfies Sound
