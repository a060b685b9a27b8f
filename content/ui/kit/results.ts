/** What the screens after a battle have in common. */

import { bare, button, glow, holder, icon, iconButton, panel, part, pill, slip, steps, tag, text, theme } from './index'
import type { Steps } from './motion'
import { area } from './pictures'
import type { Piece } from './Sheet'
import type { Box, Motion, Part, Place } from './types'

/** Stays together in the middle of any screen, and is cut open where the screen says so. */
export function stage(...boxes: Box[]): Box {
  return { w: 1280, h: 720, place: {}, write: (sheet, area) => sheet.write(boxes, { ...area, anchor: 'center' }) } as Piece
}

/** A touch area over the whole screen, so that no touch reaches the battle below. */
export const cover = () => area('$blockTouch', { at: 'fill' })

/** Invisible until that second. */
export const appear = (at: number, seconds = 0.25): Steps => [
  [0, { alpha: 0 }],
  [at + 0.001, { alpha: 0 }],
  [at + seconds, { alpha: 1 }],
]
export const vanish = (at = 0, seconds = 0.25): Steps => [
  [at, { alpha: 1 }],
  [at + seconds, { alpha: 0 }],
]
/** Comes down like a seal; for what has its pivot in the middle. */
export const stamp = (at: number): Steps => [
  [0, { alpha: 0, scale: 1.8 }],
  [at + 0.001, { alpha: 0, scale: 1.8 }],
  [at + 0.3, { alpha: 1, scale: 1, ease: 'backOut' }],
]
export const MIDDLE: Place['pivot'] = [0.5, 0.5]
export const fading: Record<string, Motion> = { show: steps({ '': appear(0) }), close: steps({ '': vanish() }) }

/** By id, from 1: name and sign. */
export const BATTLE_TITLES = [
  ['全场最佳', 'title'],
  ['虽败犹荣', 'relight'],
  ['开路先锋', 'gate'],
  ['妙手回春', 'heal'],
  ['最佳审判', 'ghost'],
  ['孤灯长夜', 'lamp'],
  ['穷追不舍', 'attack'],
  ['铁面无私', 'kill'],
  ['战场之王', 'gym'],
  ['狩猎高手', 'hide'],
] as const
export const titlePages = { title: BATTLE_TITLES.length + 1 }

/** The best title of a player; its page 0 is empty. */
export function titleTag(place: Place): Box {
  const tags = BATTLE_TITLES.map(([name], i) => tag('', name, 'time', { at: 'center', show: { title: i + 1 } }))
  return part('titleCom', { ...place, w: 112, h: 28, opaque: false, controllers: titlePages }, ...tags)
}

const MVP_CARD = { w: 440, h: 560 }
export const MVP_AVATAR = { x: 20, y: 392, w: 68, h: 68 }

/** `avatar`: its holder, and what shows the VIP level on it. `more` lies on the panel, from y 470 down. */
export function mvpCard(controllers: Part['controllers'], avatar: Box[], ...more: Box[]): Box {
  const liked: Steps = [
    [0, { alpha: 1, y: 0 }],
    [0.7, { alpha: 0, y: -70 }],
  ]
  return bare(
    MVP_CARD.w,
    MVP_CARD.h,
    { opaque: false, controllers: { showLike: 2, showFollow: 2, ...controllers }, transitions: { like: steps({ thumb: liked }) } },
    glow(440, { y: -20, alpha: 0.3, touch: false }),
    holder('dbBox', 260, 300, { x: 70, y: 62, touch: false }),
    panel({ y: 376, w: MVP_CARD.w, h: 184 }),
    ...avatar,
    text('txtUsername', '', { style: 'heading', x: 106, y: 408, w: 170 }),
    iconButton('btnFollow', 'friends', '', { x: 284, y: 394, show: { showFollow: 1 } }),
    iconButton('btnLike', 'like', '', { x: 358, y: 394, show: { showLike: 1 } }),
    part('thumb', { x: 370, y: 400, alpha: 0, touch: false }, icon('like', 40)),
    ...more,
  )
}

export function expDetail(): Box {
  const line = (name: string, words: string, y: number, pages?: number[]) => {
    const show = pages && { additionType: pages }
    return [text('', words, { style: 'hint', x: 20, y, show }), text(name, '', { style: 'label', color: 'accent', x: 180, y, w: 80, align: 'right', show })]
  }
  const lines = [
    ...line('txtWinExp', '对局经验', 14),
    ...line('txtDouCntExp', '双倍经验（场次）', 46, [1, 3]),
    ...line('txtDouTimeExp', '双倍经验（限时）', 78, [2, 3]),
  ]
  return bare(280, 120, { controllers: { additionType: 4 } }, slip({ w: 280, h: 120 }, ...lines))
}

export function levelUpPopup(): Box {
  return bare(
    240,
    80,
    {
      as: 'label',
      opaque: false,
      pivot: MIDDLE,
      transitions: {
        show: steps({ '': stamp(0) }),
        hide: steps({ '': vanish() }),
        t0: steps({ '': [...stamp(0), [1.3, { alpha: 1 }], [1.55, { alpha: 0 }]] }),
      },
    },
    pill({ w: 240, h: 80, solid: true }),
    part('avatar', { x: 22, y: 12, opaque: false }, holder('box', 56, 56)),
    text('', '角色升级', { style: 'hint', x: 92, y: 8 }),
    text('title', '', { style: 'heading', color: theme.lamp[1], x: 92, y: 34, w: 130 }),
  )
}

export const goOn = (name: string, words: string, place: Place = {}) => button(name, words, { style: 'primary', w: 220, ...place })
