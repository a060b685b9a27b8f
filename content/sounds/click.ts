import type { Sound } from './synth'
import { knock } from './synth'

/** The sound of every button. */
export default { seconds: 0.12, at: (t) => 0.5 * knock(t) + 0.25 * knock(t - 0.02, 1500) } satisfies Sound
