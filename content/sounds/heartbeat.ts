import type { Sound } from './synth'
import { knock } from './synth'

export default { seconds: 0.9, at: (t) => 0.9 * (knock(t / 3, 170) + 0.7 * knock((t - 0.26) / 3, 150)) } satisfies Sound
