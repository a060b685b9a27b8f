import type { Sound } from './synth'
import { arch, knock, rumble } from './synth'

/** Legs that push water aside. */
export default { seconds: 0.8, at: (t) => 0.2 * arch(t % 0.4, 0.4) * rumble(t, 7) + 0.08 * knock(((t + 0.2) % 0.4) / 2, 1300) } satisfies Sound
