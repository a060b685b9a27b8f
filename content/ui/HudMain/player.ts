/** The player's corner: avatar, name, and the boosts that are running. */
import { bare, dotPlace, icon, panel, part, roundSlot, slip, steps, tag, text, theme, tile } from '../kit/index'

export const PlayerCom = bare(
  324,
  84,
  { opaque: false },
  panel({ x: 56, y: 6, w: 268, h: 72 }),
  text('nameTxt', '', { style: 'label', size: 22, x: 98, y: 12, w: 184 }),
  part(
    'gender',
    { x: 288, y: 18, w: 20, h: 20, touch: false, controllers: { gender: ['none', 'man', 'woman'] } },
    icon('male', 20, theme.element.water[1], { show: { gender: 'man' } }),
    icon('female', 20, '#F58FB0', { show: { gender: 'woman' } }),
  ),
  tile('btnVip', { x: 92, y: 38, w: 66, h: 44 }, tag('', '贵族', 'time', { x: 6, y: 5 })),
  tile('vipCardBtn', { x: 256, y: 10, w: 64, h: 64 }, roundSlot(56, { at: 'center' }), icon('passTicket', 32, undefined, { at: 'center' }), dotPlace(39, -5)),
  tile('avatarBox', { w: 84, h: 84 }),
  dotPlace(65, -11),
)

const boost = (name: string, sign: string, x: number) =>
  tile(name, { x, y: -18, w: 48, h: 48 }, roundSlot(40, { at: 'center' }), icon(sign, 24, 'accent', { at: 'center' }))

const unfold = (from: number, to: number, seconds: number) =>
  steps({
    baseCom: [
      [0, { alpha: from, y: (from - 1) * 8 }],
      [seconds, { alpha: to, y: (to - 1) * 8 }],
    ],
  })

/**
 * Placed by the panel at the avatar's edge. The buttons lie behind the name plate, and the note below both buttons, so that it never covers the
 * other one.
 */
export const HudExpCom = bare(
  348,
  120,
  { opaque: false },
  boost('expBtn', 'exp', 252),
  boost('muYanBtn', 'sense', 300),
  part(
    'expCom',
    { x: 297, y: 44, w: 300, h: 76, opaque: false, touch: false, hidden: true, transitions: { t0: unfold(0, 1, 0.16), t1: unfold(1, 0, 0.14) } },
    part(
      'baseCom',
      { x: -190, w: 340, h: 76, on: 'paper' },
      slip({ at: 'fill' }),
      text('expTxt', '', { size: 20, at: 'center', w: 308, align: 'center', grow: true }),
    ),
  ),
)
