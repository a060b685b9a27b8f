import type { Sound } from './synth'
import { bell, note } from './synth'

/** Wind in small bells. */
export default { seconds: 1.6, at: (t) => 0.2 * [12, 10, 13, 11].reduce((sum, step, i) => sum + bell(t - 0.19 * i, note(step), 1), 0) } satisfies Sound
