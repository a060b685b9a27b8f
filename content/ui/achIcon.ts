/** The light around the medal of a great achievement, which code puts into "box". */
import { bare, glow, holder, loop, steps, theme, uiPackage } from './kit/index'

const breathe = loop(
  steps({
    light: [
      [0, { alpha: 0.6 }],
      [1.2, { alpha: 1, ease: 'sineInOut' }],
      [2.4, { alpha: 0.6, ease: 'sineInOut' }],
    ],
  }),
)

const AchHalo = bare(
  120,
  120,
  { opaque: false, transitions: { breathe }, auto: ['breathe'] },
  glow(240, { at: 'center' }, theme.lamp[1], 'light'),
  holder('box', 120, 120),
)

uiPackage('AchHalo', { AchHalo }, { bundle: 'achIcon', folder: 'effect/AchHalo' })
