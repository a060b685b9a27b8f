import type { Sound } from './synth'
import { melody } from './synth'

/** A window or a sheet of paper opens. */
export default { seconds: 0.5, at: (t) => 0.5 * melody(t, [2, 5], 0.07, 0.5) } satisfies Sound
