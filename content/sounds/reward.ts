import type { Sound } from './synth'
import { melody } from './synth'

/** Something was gained. */
export default { seconds: 1.3, at: (t) => 0.5 * melody(t, [3, 5, 7, 10], 0.09) } satisfies Sound
