import type { Sound } from './synth'
import { knock, note, pluck } from './synth'

/** Danger comes near: a low string, struck twice. */
export default { seconds: 0.9, at: (t) => 0.85 * (pluck(t, note(-5), 0.8) + pluck(t - 0.28, note(-5), 0.8)) + 0.3 * knock(t, 480) } satisfies Sound
