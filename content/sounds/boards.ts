import type { Sound } from './synth'
import { steps } from './synth'

/** Feet on a wooden floor. */
export default { seconds: 0.54, at: (t) => 1.3 * steps(t, 0.27, 310) } satisfies Sound
