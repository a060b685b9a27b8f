/** Entries of single features, ready for a lobby that places them. */
import { bare, dotPlace, glow, icon, iconButton, list, loop, named, part, pulse, row, tag, text, tile, well } from '../kit/index'
import { entry } from './edges'

/**
 * The lock comes after the picture, so that it is drawn over it.
 */
const locked = (sign: string, title: string) => entry('', sign, title, {}, icon('lock', 24, 'accent', { x: 50, y: 28 }))

/**
 * The index is the number of days left: 0 can be taken now, 1 is tomorrow, and 2 to 8 name the
 * days. The pages of daysRemain rest on this order.
 */
const DAYS_LEFT = ['可领取', '明天领', ...[2, 3, 4, 5, 6, 7, 8].map((days) => `${days}天后`)]
/**
 * The index is the page of "role". The swap uses role ^ reverseReward, which turns 0 into 1 and 1
 * into 0 when reverseReward is 1. It is kept to roles below 2, because 2 ^ 1 = 3 would swap "skin"
 * and "confirm" as well.
 */
const REWARDS = ['human', 'ghost', 'skin', 'confirm']

/** "reverseReward" swaps the first two rewards. */
const SevenDaysPreviewCom = tile(
  '',
  { w: 88, h: 100, controllers: { daysRemain: DAYS_LEFT.length, role: REWARDS.length, reverseReward: 2 } },
  well({ at: 'top', w: 72, h: 72 }),
  ...[0, 1].flatMap((reverseReward) =>
    REWARDS.map((_, role) => icon(REWARDS[role < 2 ? role ^ reverseReward : role], 44, undefined, { at: 'top', y: 14, show: { role, reverseReward } })),
  ),
  ...DAYS_LEFT.map((words, daysRemain) => tag('', words, daysRemain === 0 ? 'news' : 'time', { at: 'bottom', show: { daysRemain } })),
)

/**
 * Pages are named from 1 but shown by index from 0: the page "1" is index 0 and shows "crate". A
 * new sign belongs at the end, or the later page names would get other pictures.
 */
const BOX_SIGNS = ['crate', 'coffer', 'boxSafe', 'gift']
/**
 * Values that follow the spread win, as for labBoxSMoney, which narrows the width to 48 and aligns
 * left to stand beside its icon.
 */
const slotWords = { style: 'label', size: 18, w: 116, align: 'center', outline: true } as const

/** A box's look is the page named by its `boxType`. */
const boxSlot = bare(
  120,
  132,
  { controllers: { status: ['empty', 'free', 'box'], box: named(...BOX_SIGNS.map((_, i) => `${i + 1}`)) } },
  well({ at: 'fill' }),
  part('comLight', { at: 'center', w: 120, h: 120, touch: false }, glow(120)),
  icon('gift', 56, undefined, { at: 'center', show: { status: 'free' } }),
  ...BOX_SIGNS.map((sign, box) => icon(sign, 56, undefined, { at: 'center', y: -4, show: { status: 'box', box } })),
  text('labBoxTime', '', { ...slotWords, at: 'top', y: 4, show: { status: 'box' } }),
  part(
    'comBoxText',
    { at: 'bottom', y: -4, w: 116, h: 26, pivot: [0.5, 0.5], show: { status: 'box' }, transitions: { t0: loop(pulse()) } },
    text('labBoxText', '', slotWords),
  ),
  part(
    'comBoxText2',
    { at: 'bottom', y: -28, w: 116, h: 26, show: { status: 'box' }, controllers: { smoney: ['no', 'yes'] } },
    row({ at: 'center', gap: 4, show: { smoney: 'yes' } }, icon('smoney', 20, 'good'), text('labBoxSMoney', '', { ...slotWords, w: 48, align: 'left' })),
  ),
)

/**
 * Starts folded: the list begins at 122 and the part is 123 wide, so the clip cuts off nearly all
 * of it. It takes a width of 122 + 504 = 626 to show the whole list, which has room for four slots
 * of 120 and 24 for gaps.
 */
const HudBoxCom = bare(
  123,
  132,
  { clip: true },
  part('btnExpand', { as: 'check', w: 120, h: 132 }, well({ at: 'fill' }), icon('box', 56, undefined, { at: 'center' })),
  list('lstBox', '主界面宝箱', { x: 122, w: 504, h: 132, axis: 'x' }),
)

/**
 * The keys are the names in the package, and lstBox finds its slot by one of them, 主界面宝箱, so that
 * key and the list's string must change together.
 */
export const features = {
  HudBattlegroundCom: locked('gym', '菁英选拔'),
  HudCustomCom: locked('mode', '自定义'),
  HudPalaceCom: locked('gate', '地宫地图'),
  NewMapOpenBtn: entry('', 'map', '工厂地图'),
  HudBeStrongerCom: entry('', 'levelUp', '变强'),
  InternalTestFeedbackBtn: entry('', 'survey', '内测回馈'),
  HudDiscountButton: iconButton('', 'coupon', '', { parts: [dotPlace(41, -7)] }),
  SevenDaysPreviewCom,
  HudBoxCom,
  主界面宝箱: boxSlot,
}
