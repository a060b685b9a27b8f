import type { Sound } from './synth'
import { arch, rumble } from './synth'

/** Something cuts through the air. */
export default { seconds: 0.32, at: (t) => 0.5 * arch(t, 0.32) * rumble(t + 2 * t * t, 9) } satisfies Sound
