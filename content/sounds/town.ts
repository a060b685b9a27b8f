/*
 * Adds two plucked voices, a tune and a slow bass below it.
 */
import type { Sound } from './synth'
import { melody } from './synth'

const tune = [5, null, 7, 8, null, 7, 5, null, 4, null, 5, 3, null, null, 2, null, 3, null, 5, 4, null, 2, 0, null, 2, null, 3, 2, null, null, 0, null]
/**
 * Sixteen beats, so it is played twice under the 32 of the tune.
 */
const ground = [0, null, null, null, -3, null, null, null, -2, null, null, null, -5, null, null, null]

/** The lobby's quiet tune; repeats without a seam. */
export default {
  seconds: 32 * 0.36,
  at: (t) => 0.32 * (melody(t, tune, 0.36, 1.6) + melody(t, [...ground, ...ground], 0.36, 2.4)),
} satisfies Sound
