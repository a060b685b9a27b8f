/** Shown while an item charges. */
import { BY_CENTRE, plate } from '../kit/hud'
import { bare, icon, text, theme } from '../kit/index'

/**
 * The number is centred in a box of fixed width, from x 132 to 180, so the unit at 184 does not
 * shift as the digits change.
 */
const ChargeTimeUI = bare(
  220,
  44,
  { ...BY_CENTRE, opaque: false },
  plate({ at: 'fill' }),
  icon('flash', 26, theme.lamp[1], { at: 'left', x: 14 }),
  text('', '拖动瞄准', { size: 20, at: 'left', x: 48 }),
  text('numTxt', '', { style: 'heading', size: 24, color: 'accent', at: 'left', x: 132, w: 48, align: 'center' }),
  text('', '秒', { size: 20, at: 'left', x: 184 }),
)

export const items = { ChargeTimeUI }
