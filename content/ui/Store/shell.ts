/** What stands around the pages of the shop. */

import { sideTabGround } from '../kit/controls'
import type { Box, Part } from '../kit/index'
import { drawing, icon, markButton, moneyPlace, page, part, picture, screen, seal, steps, text, theme } from '../kit/index'
import { mark, marks } from '../kit/svg'
import { PAGE } from './common'

/** Eight whole tabs are in sight. */
export const TABS = { x: 24, y: 104, w: 180, h: 592 }
/**
 * Eight tabs of 72 and seven gaps take 576 + 14 = 590, just inside the height of 592 in TABS. A
 * larger gap would cut the eighth tab.
 */
export const TAB_GAP = 2
/**
 * Starts 16 to the right of the tabs (24 + 180 + 16 = 220) and level with their top.
 */
export const PAGE_AT = { x: 220, y: 104, ...PAGE, follow: { '': ['width', 'height'] } } as const

/** By the id of a page. */
export const SIGNS = ['shop', 'human', 'ghost', 'skin', 'emoney', 'smoney', 'money', 'recommend', 'potion', 'stone', 'luck']

/**
 * Covers the disabled state too, because a chosen tab can be disabled while it stays chosen; with
 * `selected` alone it would lose its colour then.
 */
const chosenIn = (color: string) => ({ button: { selected: { color }, selectedDisabled: { color } } })

export const tabSign = (sign: string, show?: Part['show']) => icon(sign, 34, 'dim', { at: 'left', x: 25, show, looks: chosenIn(theme.seal[1]) })

/** All of a tab but its sign. */
export const tabFace = (): Box[] => [
  ...sideTabGround(),
  text('title', '', { style: 'heading', at: 'left', x: 70, w: 104, color: 'dim', looks: chosenIn(theme.ink[0]) }),
]

/**
 * Drawn pointing down only; the hint for scrolling up turns the same picture.
 */
const arrow = drawing(24, 24, mark(marks.down, 0, 0, 24, theme.lamp[1]), { name: 'more' })

/**
 * `way` is 1 for the hint below the tabs and -1 for the one above, and it decides the anchor, the
 * turn and the direction of the movement.
 */
function scrollHint(name: string, y: number, way: 1 | -1): Box {
  // The arrow slides the last 8 units in the direction it points while it fades in: from -8 to 0
  // when pointing down, from 8 to 0 when pointing up. The key `arrow` must match the name of the
  // picture below.
  const t0 = steps({
    arrow: [
      [0, { y: -8 * way, alpha: 0 }],
      [0.4, { y: 0, alpha: 1 }],
    ],
  })
  // The pivot in the middle lets the half turn leave the arrow in its place.
  const sign = picture('arrow', arrow, { turn: way < 0 ? 180 : 0, pivot: [0.5, 0.5] })
  // The lower hint is measured from the bottom edge of a screen 720 high: for y = 694, 694 + 24 -
  // 720 = -2, so it ends 2 above that edge and stays there if the screen is taller.
  const place = way > 0 ? ({ at: 'bottom-left', y: y + 24 - 720 } as const) : { y }
  // Centred on the tabs: 24 + 90 - 12 = 102. It starts hidden, so code has to show it, and it
  // takes no touches, which leaves the tabs beneath it usable.
  return part(name, { ...place, x: TABS.x + TABS.w / 2 - 12, w: 24, h: 24, hidden: true, touch: false, transitions: { t0 } }, sign)
}

/**
 * The caller's boxes come before the back button, the title and the hints, so these are drawn over
 * the pages and the tabs.
 */
export const shopScreen = (details: Part, ...boxes: Box[]) =>
  screen(
    details,
    page(),
    ...boxes,
    markButton('btnClose', 'back', { x: 20, y: 12 }),
    seal('shop', 48, { x: 104, y: 24 }),
    text('', '商店', { style: 'title', x: 168, y: 24 }),
    moneyPlace(700),
    scrollHint('comUp', 84, -1),
    scrollHint('comDown', 694, 1),
  )
