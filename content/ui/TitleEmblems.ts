/** The large emblem of each title: it floats in its light, and with "_fx" comes down like a seal first. */
import { BundleDefine } from '#common/define/Enums'
import { titleLooks } from '#content/tables/titleLooks'
import { bare, drawing, glow, loop, picture, steps, uiPackage } from './kit/index'
import { stamp } from './kit/results'
import { emblem } from './kit/titleArt'

const SIZE = 220

/**
 * The cycle ends at the alpha it began with, so the light does not jump when it repeats.
 */
const breathe = loop(
  steps({
    light: [
      [0, { alpha: 0.4 }],
      [1.2, { alpha: 0.7, ease: 'sineInOut' }],
      [2.4, { alpha: 0.4, ease: 'sineInOut' }],
    ],
  }),
)

/**
 * Each title yields two components from one drawing: id 7 gives icon_7 and icon_7_fx.
 */
const items = titleLooks().flatMap(({ id, sign, color }) => {
  const art = drawing(SIZE, SIZE, emblem(sign, color, SIZE))
  // Both variants carry both transitions, and auto decides which play by themselves. The names
  // light and art must match the targets in the steps.
  const shown = (auto: string[]) =>
    bare(
      SIZE,
      SIZE,
      { opaque: false, transitions: { breathe, arrive: steps({ art: stamp(0) }) }, auto },
      glow(2 * SIZE, { at: 'center' }, color, 'light'),
      picture('art', art, { pivot: [0.5, 0.5] }),
    )
  return [
    [`icon_${id}`, shown(['breathe'])],
    [`icon_${id}_fx`, shown(['breathe', 'arrive'])],
  ]
})

uiPackage('TitleEmblems', Object.fromEntries(items), { bundle: BundleDefine.TITLE_COMM_UI, folder: 'TitleEmblems' })
