import type { Sound } from './synth'
import { heartbeat } from './synth'

/** The heartbeat of a frightened hero. */
export default { seconds: 0.6, at: (t) => heartbeat(t, 0.2) } satisfies Sound
