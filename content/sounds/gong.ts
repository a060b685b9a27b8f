import type { Sound } from './synth'
import { bell } from './synth'

/** The sound of a final result. */
export default { seconds: 1.6, at: (t) => 0.7 * bell(t, 110, 1.6) + 0.3 * bell(t, 163, 1.2) } satisfies Sound
