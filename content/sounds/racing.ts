import type { Sound } from './synth'
import { knock } from './synth'

/** The heartbeat of a frightened hero. */
export default { seconds: 0.6, at: (t) => 0.9 * (knock(t / 3, 180) + 0.7 * knock((t - 0.2) / 3, 160)) } satisfies Sound
