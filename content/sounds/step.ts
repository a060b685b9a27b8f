import type { Sound } from './synth'
import { knock, noise } from './synth'

/** A foot on stone. */
export default { seconds: 0.14, at: (t) => 0.45 * knock(t, 240) + 0.25 * noise(t) * Math.exp(-t * 60) } satisfies Sound
