/*
 * Builds the share page and the picture that is sent to friends. The page contains the picture
 * itself as `captureCom` and lays a second footer over the picture's own, so what the player sees
 * and what is sent share one design. `footer` draws both; only the page's copy gets rewards and
 * buttons, which two controllers switch.
 */
import { skinLooks } from '#content/skinLooks'
import { activityPage, PAGE, rewardList } from './kit/activity'
import type { Box, Part } from './kit/index'
import { bare, button, drawing, face, figure, holder, logo, panel, part, text, theme, uiPackage, use } from './kit/index'
import { box, softDisc } from './kit/svg'

function footer(details: Part, ...more: Box[]): Box {
  return part(
    'bottomCom',
    details,
    panel({ at: 'fill' }),
    holder('avatarBox', 84, 84, { x: 24, y: 24 }),
    text('txtUserInfo', '{username}\nID：{id}', { size: 20, x: 124, y: 34, w: 240, h: 68 }),
    text('', '邀请码', { style: 'hint', x: 380, y: 34 }),
    text('lblInviteCode', '', { style: 'number', color: 'accent', x: 380, y: 62, w: 130 }),
    ...more,
  )
}

/**
 * The poster is 444 high, so a foot at 460 leaves a gap of 16. Both footers take these numbers; if
 * one moved alone, the lower one would show beside the upper.
 */
const FOOT = { y: 460, w: PAGE.w, h: 132 }
/** Both lie on one another, so neither grows. */
const MIDDLE = { follow: { '': ['center-center', 'middle-middle'] } } as const

const poster = drawing(
  PAGE.w,
  444,
  box(0, 0, PAGE.w, 444, 18, '#0A1026 > #26305E', { line: `${theme.brass[1]} > ${theme.brass[3]}`, width: 2 }) +
    softDisc(760, 390, 260, 44, theme.lamp[1], 0.42),
  { name: 'poster' },
)

/** The pictures are drawn for cells of 110 units. The code makes that of the item smaller, for cells of 86. */
const CELL = 76
/**
 * Keeps the 110 units that the picture is drawn for and scales the holder instead: 110 × 76 / 110
 * = 76, the size of the cell.
 */
const whole = (name: string) => holder(name, 110, 110, { scale: CELL / 110 })
const ItemBox = bare(
  CELL,
  CELL,
  {},
  whole('itemBgCom'),
  holder('iconContainer', 86, 86, { scale: CELL / 86 }),
  whole('frameCom'),
  text('txtNum', '', { style: 'label', outline: true, at: 'bottom-right', x: -5, w: CELL, align: 'right', touch: false }),
)

/** What is sent to friends. On the page its foot lies under the one with the buttons. */
const ShareGiftCaptureCom = bare(
  PAGE.w,
  PAGE.h,
  {},
  face(poster),
  logo({ x: 40, y: 90 }, 0.8),
  text('', '来小镇，和我一起点灯吧', { style: 'heading', size: 30, x: 96, y: 270 }),
  figure(skinLooks[10201], 0.9, { x: 630, y: 384 }, { without: ['pole', 'lamp'] }),
  figure(skinLooks[10101], 1.15, { x: 790, y: 398 }),
  footer(FOOT),
)

/**
 * The two controllers are independent: "hasReward" chooses between the reward list and the words
 * that today's is taken, "canGetReward" between two buttons in the same place, of which one is
 * visible at a time. The list finds its cell by the name `ItemBox`, which must stay a key of the
 * package below.
 */
const ShareGiftUI = activityPage(
  {},
  use('captureCom', ShareGiftCaptureCom, MIDDLE),
  footer(
    { ...FOOT, ...MIDDLE, controllers: { hasReward: 2, canGetReward: 2 } },
    text('', '每日分享可得', { style: 'hint', x: 560, y: 53, show: { hasReward: 1 } }),
    text('', '今天的奖励已领取', { color: 'good', x: 600, y: 49, show: { hasReward: 0 } }),
    rewardList('lstReward', 'ItemBox', CELL, { x: 676, y: 28, w: 164, show: { hasReward: 1 } }),
    button('btnShare', '分享', { style: 'primary', at: 'right', x: -24, w: 152, show: { canGetReward: 0 } }),
    button('btnGetReward', '领取', { style: 'primary', at: 'right', x: -24, w: 152, show: { canGetReward: 1 } }),
  ),
)

uiPackage('ShareGift', { ShareGiftUI, ShareGiftCaptureCom, ItemBox })
