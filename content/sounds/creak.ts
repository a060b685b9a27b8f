import type { Sound } from './synth'
import { arch, knock } from './synth'

/** Old wood under a load. */
export default { seconds: 0.6, at: (t) => 0.3 * arch(t, 0.6) * knock((t + 0.7 * t * t) % 0.022, 520) } satisfies Sound
