import type { Sound } from './synth'
import { hum } from './synth'

/** A rat, twice. */
export default { seconds: 0.26, at: (t) => 0.5 * (hum(t, 0.09, 2300, 2900) + hum(t - 0.14, 0.1, 2500, 3100)) } satisfies Sound
