/**
 * Maps the progress of a movement, from 0 to 1, to the share of the way covered. `easingOf` takes
 * a function as it is and looks a name up in the table.
 */
export type EasingName = 'linear' | 'sineOut' | 'sineInOut' | 'quadIn' | 'quadOut' | 'quadInOut' | 'expoInOut' | 'backOut' | 'smooth'
export type EasingFn = (t: number) => number
export type Easing = EasingName | EasingFn

const OVERSHOOT = 1.70158

/** The easings of tweens, transitions, scrolling and skeletons. */
const table: Record<EasingName, EasingFn> = {
  linear: (t) => t,
  sineOut: (t) => Math.sin((t * Math.PI) / 2),
  sineInOut: (t) => (1 - Math.cos(t * Math.PI)) / 2,
  quadIn: (t) => t * t,
  quadOut: (t) => t * (2 - t),
  quadInOut: (t) => (t < 0.5 ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t)),
  expoInOut: (t) => {
    // At 0 the formula below would give 2 ** -10 / 2, about 0.0005, so both ends are set exactly.
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1
    return t < 0.5 ? 2 ** (20 * t - 10) / 2 : 1 - 2 ** (10 - 20 * t) / 2
  },
  // Overshoots: at 0.5 it is already about 1.09.
  backOut: (t) => 1 + (OVERSHOOT + 1) * (t - 1) ** 3 + OVERSHOOT * (t - 1) ** 2,
  smooth: (t) => t * t * (3 - 2 * t),
}

/** Unknown names, which content files may have, give a linear easing. */
export function easingOf(easing: Easing | string | undefined): EasingFn {
  if (typeof easing === 'function') return easing
  return table[easing as EasingName] ?? table.linear
}
