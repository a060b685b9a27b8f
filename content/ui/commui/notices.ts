/** What is said in passing: toasts, running lines, hints beside things. */

import { hand, tapping } from '../kit/hand'
import type { Box } from '../kit/index'
import {
  area,
  bare,
  button,
  clip,
  drawing,
  face,
  fade,
  icon,
  loop,
  movie,
  pageFont,
  panel,
  part,
  pill,
  rich,
  row,
  slip,
  sound,
  text,
  theme,
} from '../kit/index'

/** As wide as its words, and placed by its middle. */
const toast = (h: number, size: number, pivot: number, [start, end]: number[], ...sign: Box[]) =>
  bare(
    start + 200,
    h,
    { grow: 'w', opaque: false, pivot: [0.5, pivot, 1] },
    pill({ at: 'fill', w: start + 200, h, solid: true }),
    ...sign,
    text('txtContent', '', { size, at: 'left', x: start }),
    area('', { x: start, y: 0, w: end, h, touch: false, follow: { txtContent: 'left-right' } }),
  )
const lobbyToast = toast(64, 24, 0.5, [74, 38], icon('ready', 34, 'accent', { x: 24, y: 15 }))
/** Small, and below its place: it leaves the portraits free, and with thirty characters the voice buttons too. */
const battleToast = toast(48, 20, -0.4, [24, 24])

/** One line that crosses a strip near the top of the screen. */
const GameNotice = bare(
  760,
  56,
  { opaque: false, controllers: { c1: ['text', 'name', 'button', 'both'] } },
  pill({ at: 'fill', w: 760, h: 56, solid: true }),
  icon('call', 30, 'accent', { at: 'left', x: 22 }),
  text('nameTxt', '', { style: 'label', color: 'accent', at: 'left', x: 62, w: 130, show: { c1: ['name', 'both'] } }),
  part('txtCom', { at: 'left', x: 198, w: 430, h: 40, clip: true, opaque: false }, text('txt', '', { at: 'left' })),
  button('btn', '前往', { at: 'right', x: -10, w: 100, h: 44, size: 20, show: { c1: ['button', 'both'] } }),
)

/** A chat line that drifts over the room. */
const BarrageTxt = bare(
  130,
  52,
  { grow: 'w', controllers: { complainC: ['no', 'yes'] } },
  pill({ at: 'fill', w: 130, h: 52 }),
  rich('txtBarrage', '', { at: 'left', x: 20 }),
  area('', { x: 20, w: 22, h: 52, touch: false, follow: { txtBarrage: 'left-right' } }),
  area('', { x: 116, w: 14, h: 52, touch: false, follow: { txtBarrage: 'left-right' }, show: { complainC: 'yes' } }),
  button('btnComplain', '举报', {
    x: 32,
    y: 6,
    w: 84,
    h: 40,
    size: 20,
    style: 'danger',
    optional: true,
    follow: { txtBarrage: 'left-right' },
    show: { complainC: 'yes' },
  }),
)

const pointer = drawing(
  28,
  13,
  `<path d="M2 0V1.8L14 11.5L26 1.8V0" fill="${theme.paper[2]}"/><path d="M1 1.8H2L14 11.5L26 1.8H27" fill="none" stroke="${theme.brass[1]}" stroke-width="2.5" stroke-linejoin="round"/>`,
  { name: 'pointer' },
)

/** The explanation of a setting, with a tip that points down at it. */
const SettingTips = bare(
  250,
  96,
  { grow: 'h', on: 'paper' },
  slip({ at: 'fill' }),
  text('txtDesc', '', { size: 20, x: 20, y: 16, w: 210, grow: true }),
  part('', { x: 111, y: 47, w: 28, h: 16, opaque: false, touch: false, follow: { txtDesc: 'top-bottom' } }, face(pointer, { y: 13 })),
)

const MatchLineUpPrompt = bare(
  520,
  56,
  { opaque: false },
  panel({ at: 'fill' }, row({ at: 'center', gap: 12 }, icon('wait', 26, 'accent'), text('', '比预计的久了一点，再等等队友吧', { size: 20 }))),
)

/** Rings that spread from the place where a finger touched the screen. */
const ripple = Array.from({ length: 9 }, (_, i) => {
  const k = (i + 1) / 9
  const rings = [1, 0.62].map(
    (part) =>
      `<circle cx="48" cy="48" r="${(44 * k * part).toFixed(1)}" fill="none" stroke="${theme.lamp[part === 1 ? 1 : 0]}" stroke-width="${(5 * (1 - k) + 1).toFixed(1)}" opacity="${(1 - k * k).toFixed(2)}"/>`,
  )
  return drawing(96, 96, rings.join(''), { density: 1, name: `ripple.${i}` })
})
const MouseClickComp = bare(96, 96, { opaque: false, pivot: [0.5, 0.5, 1] }, clip('mc', 'Ripple', { at: 'fill' }))

/** A hand whose fingertip is at the place where it is put. */
const FingerTip = bare(
  96,
  96,
  { opaque: false, transitions: { hide: fade(1, 0, 0.2) } },
  part(
    'tipCom',
    {
      x: 0,
      y: 0,
      w: 96,
      h: 96,
      opaque: false,
      transitions: { t0: loop(tapping) },
      auto: ['t0'],
    },
    hand,
  ),
)

export const notices = {
  BlackTipsAtlasFont: battleToast,
  BlackTipsGame: battleToast,
  BlackTipsLobby: lobbyToast,
  GameNotice,
  BarrageTxt,
  SettingTips,
  MatchLineUpPrompt,
  Ripple: movie(30, ...ripple),
  MouseClickComp,
  FingerTip,
  buttonSound: sound('click'),
  // Toasts about what was swapped, and about elements
  ExchangePropFnt: pageFont('Noto Serif SC'),
  HighlightFiveFnt: pageFont('Noto Serif SC'),
}
