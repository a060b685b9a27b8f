/** Microphone and speaker, beside the minimap. Options and tips open to the right. */
import { hudDisc, hudRich, plate } from '../kit/hud'
import { bare, drawing, face, icon, list, part, theme, tile, use } from '../kit/index'
import { mark } from '../kit/svg'

/**
 * The distance between the two rows: a button of 64 and a gap of 8.
 */
const PITCH = 72
/**
 * These are the first two pages of state and also the pages on which the stroke is drawn, so the
 * sign and the page order cannot drift apart.
 */
const SILENT = ['none', 'mute']

/**
 * The sign is 0.56 of the disc, rounded to whole pixels: 56 gives 31, 48 gives 27. The stroke is
 * drawn twice, first wide and dark, then narrow and coloured, so that it has an outline against
 * the icon.
 */
function voiceButton(w: number, size: number) {
  const sign = Math.round(size * 0.56)
  const stroke = drawing(sign, sign, mark('M3 3L21 21', 0, 0, sign, theme.night[0], 4.6) + mark('M3 3L21 21', 0, 0, sign, theme.seal[0], 2.4))
  return tile(
    '',
    { w, h: 64, controllers: { type: ['none', 'micro', 'radio'], state: [...SILENT, 'team', 'camp', 'all'] } },
    hudDisc(size, 'night', { at: 'center' }),
    icon('voice', sign, undefined, { at: 'center', show: { type: 'micro' } }),
    icon('sound', sign, undefined, { at: 'center', show: { type: 'radio' } }),
    face(stroke, { at: 'center', show: { state: SILENT } }),
  )
}

/**
 * The name builds both the children and the controllers they listen to: 'micro' gives microBtn,
 * microTip and microList, shown by microTip and microState. MicroRadioComp must declare
 * controllers with exactly these names. The tip is 14 lower, to centre its 36 on the button's 64.
 */
const control = (name: string, y: number) => [
  use(`${name}Btn`, 'MicroRadioBtn', { y }),
  part(
    `${name}Tip`,
    { x: 68, y: y + 14, w: 168, h: 36, touch: false, show: { [`${name}Tip`]: 1 } },
    plate({ at: 'fill', w: 168, h: 36 }),
    hudRich('msgTxt', '', { at: 'fill', w: 168, h: 36, align: 'center' }),
  ),
  list(`${name}List`, 'MicroRadioOption', { x: 68, y, w: 110, h: 64, axis: 'x', gap: 0, scroll: false, select: 'none', show: { [`${name}State`]: 1 } }),
]

export const items = {
  MicroRadioBtn: voiceButton(64, 56),
  MicroRadioOption: voiceButton(55, 48),
  MicroRadioComp: bare(
    236,
    PITCH + 64,
    { opaque: false, controllers: { microState: 2, radioState: 2, microTip: 2, radioTip: 2 } },
    ...control('micro', 0),
    ...control('radio', PITCH),
  ),
}
