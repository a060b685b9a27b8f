/*
 * The slowest of three heartbeats: the second, softer beat follows after 0.26 seconds.
 */
import type { Sound } from './synth'
import { heartbeat } from './synth'

export default { seconds: 0.9, at: (t) => heartbeat(t, 0.26) } satisfies Sound
