import type { Sound } from './synth'
import { rumble } from './synth'

/** A firecracker, and a smaller one after it. */
export default { seconds: 0.7, at: (t) => 0.6 * rumble(t, 5) * (Math.exp(-t * 12) + (t > 0.12 ? 0.6 * Math.exp((0.12 - t) * 14) : 0)) } satisfies Sound
