import type { Sound } from './synth'
import { steps } from './synth'

/** Quick steps on a wooden floor. */
export default { seconds: 0.4, at: (t) => 1.5 * steps(t, 0.2, 330) } satisfies Sound
