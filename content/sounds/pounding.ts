import type { Sound } from './synth'
import { knock } from './synth'

/** The heartbeat of an uneasy hero. */
export default { seconds: 0.8, at: (t) => 0.6 * (knock(t / 3, 180) + 0.7 * knock((t - 0.24) / 3, 160)) } satisfies Sound
