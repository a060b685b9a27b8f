import type { Sound } from './synth'
import { steps } from './synth'

/** Feet on stone, in step with the figure. */
export default { seconds: 0.54, at: (t) => steps(t, 0.27, 180) } satisfies Sound
