import type { Sound } from './synth'
import { hum } from './synth'

/** A ghost's line: two voices that don't agree, sinking. */
export default { seconds: 1.2, at: (t) => 0.7 * (hum(t, 1.2, 147, 110) + hum(t, 1.2, 156, 113)) } satisfies Sound
