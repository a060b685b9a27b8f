import type { Sound } from './synth'
import { note, pluck } from './synth'

/** One high string: something wants to be read. */
export default { seconds: 0.35, at: (t) => 0.5 * pluck(t, note(8), 0.35) } satisfies Sound
