import type { Sound } from './synth'
import { hum } from './synth'

/** A human's line: two syllables, going up. */
export default { seconds: 0.6, at: (t) => hum(t, 0.22, 330, 350) + hum(t - 0.25, 0.32, 392, 494) } satisfies Sound
