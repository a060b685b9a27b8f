import type { Sound } from './synth'
import { melody } from './synth'

const tune = [
  -5,
  null,
  null,
  null,
  -4,
  null,
  -5,
  null,
  -7,
  null,
  null,
  null,
  -5,
  null,
  null,
  null,
  -3,
  null,
  -4,
  null,
  -5,
  null,
  null,
  null,
  -8,
  null,
  null,
  null,
  -7,
  null,
  null,
  null,
]

/** The music of a battle; repeats without a seam. */
export default { seconds: 32 * 0.3, at: (t) => 0.45 * melody(t, tune, 0.3, 2) } satisfies Sound
