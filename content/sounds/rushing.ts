import type { Sound } from './synth'
import { rumble } from './synth'

/** Air that streams past. */
export default { isSteady: true, seconds: 1, at: (t) => 0.15 * rumble(t, 9) * (0.75 + 0.25 * Math.sin(4 * Math.PI * t)) } satisfies Sound
