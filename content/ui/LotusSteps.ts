/** A prize of the treasure draw, large: the hint at a new customization shows it. */
import { bare, glow, icon, theme, uiPackage } from './kit/index'

const LotusSteps = bare(
  320,
  320,
  { opaque: false },
  glow(420, { at: 'center' }, theme.quality[5]),
  icon('lotus', 220, `#FFFDF4 > ${theme.lamp[1]}`, { at: 'center' }),
)

uiPackage('LotusSteps', { LotusSteps }, { bundle: 'treasureIcon', folder: 'LotusSteps' })
