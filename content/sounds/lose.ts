/*
 * Plucked notes sink two octaves, with a rest before the last.
 */
import type { Sound } from './synth'
import { melody } from './synth'

export default { seconds: 2.4, at: (t) => 0.5 * melody(t, [5, 3, 2, 0, null, -5], 0.24, 1.4) } satisfies Sound
