import type { Sound } from './synth'
import { melody } from './synth'

const tune = [0, null, 2, 3, 4, null, 3, 2, 0, null, -1, null, -3, null, null, null]

/** The music of the opening story. */
export default { seconds: tune.length * 0.35, at: (t) => 0.5 * melody(t, tune, 0.35, 1.2) } satisfies Sound
