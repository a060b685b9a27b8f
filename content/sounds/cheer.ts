import type { Sound } from './synth'
import { hum } from './synth'

/** A human's line: three quick syllables. */
export default { seconds: 0.7, at: (t) => hum(t, 0.14, 440, 440) + hum(t - 0.17, 0.14, 494, 494) + hum(t - 0.34, 0.33, 587, 440) } satisfies Sound
