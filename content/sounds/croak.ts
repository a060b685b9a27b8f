import type { Sound } from './synth'
import { arch, knock } from './synth'

/** A frog, twice. */
export default { seconds: 0.45, at: (t) => 0.35 * (arch(t, 0.18) + arch(t - 0.24, 0.2)) * knock(t % 0.018, 420) } satisfies Sound
