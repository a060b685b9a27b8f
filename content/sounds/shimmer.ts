import type { Sound } from './synth'
import { bell, note } from './synth'

/** Light at work: three small bells, going up. */
export default { seconds: 0.8, at: (t) => 0.3 * [7, 9, 12].reduce((sum, step, i) => sum + bell(t - 0.06 * i, note(step), 0.6), 0) } satisfies Sound
