import type { Sound } from './synth'
import { arch, rumble } from './synth'

/** Through tall grass, or along the ground. */
export default { seconds: 0.6, at: (t) => 0.1 * arch(t % 0.3, 0.3) * rumble(t, 2) } satisfies Sound
