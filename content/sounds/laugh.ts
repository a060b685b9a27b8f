import type { Sound } from './synth'
import { hum } from './synth'

/** Four syllables that tumble down. */
export default {
  seconds: 0.8,
  at: (t) => [620, 560, 500, 430].reduce((sum, pitch, i) => sum + hum(t - 0.18 * i, 0.14, pitch, 0.85 * pitch), 0),
} satisfies Sound
