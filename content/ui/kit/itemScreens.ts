/** What the screens about items and equipment have in common. */
import { button, tile } from './buttons'
import { roundSlot } from './cells'
import { dialog, stain, stone } from './panels'
import { holder, part } from './parts'
import { trackAndBar } from './standard'
import { theme } from './theme'
import type { Box, Place } from './types'
import { rich, text } from './words'

/** As long as what fills it, so that the thumb lies where the finger asks for its amount. The channel is a little longer. */
const BAR = { w: 374, h: 16 }
const thumb = part(
  'barBtn',
  { as: 'button', x: BAR.w - 32, y: -24, w: 64, h: 64, follow: { bar: 'center-right' } },
  stone(38, theme.brass[3], { at: 'center' }),
  stone(32, theme.lamp[1], { at: 'center' }),
)

/** For `AmountWindow`. `more` has the line from y 372 to 408. */
export function amountDialog(title: string, sign: string, confirm: string, ...more: Box[]): Box {
  return dialog(
    title,
    { icon: sign, w: 700, h: 520, close: false },
    part(
      'itemUseInfo',
      { x: 40, y: 116, w: 620, h: 144 },
      stain({ at: 'fill' }),
      holder('itemBox', 104, 104, { x: 20, y: 20 }),
      text('nameTxt', '', { style: 'heading', x: 144, y: 14, w: 456 }),
      rich('descTxt', '', { size: 20, color: 'dim', x: 144, y: 54, w: 456, h: 80, shrink: true }),
    ),
    text('countTxt', '', { style: 'number', x: 250, y: 272, w: 200, align: 'center' }),
    button('subBtn', '', { x: 60, y: 298, w: 64, mark: 'minus' }),
    part('numBar', { as: 'progress', x: 163, y: 322, ...BAR, opaque: false }, ...trackAndBar(BAR.w + 6, BAR.h, 'lamp', -3), thumb),
    button('addBtn', '', { x: 576, y: 298, w: 64, mark: 'plus' }),
    button('cancelBtn', '取消', { x: 114, y: 418, w: 220 }),
    button('confirmBtn', confirm, { style: 'primary', x: 366, y: 418, w: 220 }),
    ...more,
  )
}

/** For `RoleGiftButton`. */
export function giftButton(place: Place, ...more: Box[]): Box {
  return tile(
    'btnGift',
    { ...place, w: 80, h: 92, controllers: { ctrlPage: 3, equipTipC: 3 } },
    roundSlot(64, { x: 8 }),
    // The code shows half of a picture of 100.
    holder('box', 50, 50, { x: 18, y: 10, scale: 0.88 }),
    text('', '装备礼包', { style: 'label', size: 18, outline: true, y: 66, w: 80, align: 'center' }),
    ...more,
  )
}
