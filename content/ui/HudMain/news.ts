/** What others say and do: the tail of the world chat, and the hints at new fans, likes and charm. */
import { bare, dotPlace, icon, list, pill, rich, steps, text, tile, well } from '../kit/index'

const LINE = { w: 360, h: 24 }

/** A single line; the list clips longer ones. */
export const HudMsgItemCom = bare(
  LINE.w,
  LINE.h,
  { opaque: false },
  text('nameTxt', '', { size: 18, color: 'accent', h: LINE.h }),
  rich('contentTxt', '', { size: 18, h: LINE.h, touch: false }),
)

const instead = { style: 'hint', at: 'left', x: 64, w: LINE.w } as const

export const HudChatCom = bare(
  436,
  80,
  { controllers: { state: ['lines', 'quiet', 'closed'] } },
  // Drawn twice, so that the lit windows of the scenery don't shine through the words.
  well({ at: 'fill' }),
  well({ at: 'fill', alpha: 0.7 }),
  icon('chat', 36, undefined, { at: 'left', x: 15 }),
  list('msgList', 'HudMsgItemCom', {
    x: 64,
    y: 4,
    w: LINE.w,
    h: 3 * LINE.h,
    gap: 0,
    verticalAlign: 'middle',
    select: 'none',
    touch: false,
    scroll: { bars: 'none' },
    show: { state: 'lines' },
  }),
  text('', '镇上静悄悄的，来聊两句吧', { ...instead, show: { state: 'quiet' } }),
  text('', '聊天暂时关闭', { ...instead, color: 'off', show: { state: 'closed' } }),
  dotPlace(13, -7),
)

const KINDS = [
  ['fans', 'friends', 'txtFans'],
  ['gift', 'charm', 'txtCharm'],
  ['like', 'like', 'txtLike'],
]

const flash = steps({
  '': [
    [0, { scale: 1 }],
    [0.12, { scale: 1.08 }],
    [0.3, { scale: 1, ease: 'backOut' }],
  ],
})

export const HintCom = tile(
  '',
  { w: 196, h: 48, controllers: { type: KINDS.map(([page]) => page) }, transitions: { update: flash } },
  pill({ w: 196, h: 48, solid: true }),
  ...KINDS.flatMap(([type, sign, words]) => [
    icon(sign, 28, 'accent', { at: 'left', x: 16, show: { type } }),
    text(words, '', { style: 'label', at: 'left', x: 52, w: 130, show: { type } }),
  ]),
)

export const HudLeftCom = bare(HintCom.w, 720, { opaque: false })
