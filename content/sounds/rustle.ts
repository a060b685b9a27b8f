import type { Sound } from './synth'
import { arch, rumble } from './synth'

/** Somebody steps into tall grass. */
export default { seconds: 0.45, at: (t) => 0.2 * arch(t, 0.45) * rumble(t, 2) * (0.7 + 0.3 * Math.sin(t * 110)) } satisfies Sound
