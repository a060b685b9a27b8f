import type { Sound } from './synth'
import { knock, rumble } from './synth'

/** A blow on paper and wood. */
export default { seconds: 0.3, at: (t) => 0.7 * knock(t / 3, 260) + 0.3 * rumble(t, 4) * Math.exp(-t * 30) } satisfies Sound
