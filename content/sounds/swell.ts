import type { Sound } from './synth'
import { hum } from './synth'

/** Power gathers: two voices, rising. */
export default { seconds: 0.8, at: (t) => 0.6 * (hum(t, 0.8, 165, 294) + hum(t, 0.8, 247, 440)) } satisfies Sound
