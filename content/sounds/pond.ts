import type { Sound } from './synth'
import { arch, knock, rumble } from './synth'

/** Water laps at stone. It begins and ends in silence, so it goes round without a seam. */
export default { seconds: 2.4, at: (t) => 0.1 * arch(t % 1.2, 1.2) * rumble(t, 12) + 0.06 * knock((t - 0.9) / 2, 1500) } satisfies Sound
