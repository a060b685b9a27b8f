import type { Sound } from './synth'
import { steps } from './synth'

/** Quick feet on stone. */
export default { seconds: 0.4, at: (t) => 1.2 * steps(t, 0.2, 200) } satisfies Sound
