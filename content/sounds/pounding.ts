import type { Sound } from './synth'
import { heartbeat } from './synth'

/** The heartbeat of an uneasy hero. */
export default { seconds: 0.8, at: (t) => 0.7 * heartbeat(t, 0.24) } satisfies Sound
