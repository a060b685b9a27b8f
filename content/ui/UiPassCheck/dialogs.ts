/*
 * Builds the pass's windows: the rules, the refreshing of a task, the buying of levels and the
 * buying of the advanced pass. They hold layout and fixed words only; prices, counts and rewards
 * go into named fields, and controllers choose between states such as free or paid. Both buying
 * windows list their rewards with the same BonusItem, whose size decides how many columns fit.
 */
import { priceButton, sentence } from '../kit/activity'
import {
  bare,
  button,
  dialog,
  group,
  holder,
  icon,
  list,
  markButton,
  paper,
  part,
  pop,
  rich,
  screen,
  sheetHead,
  slider,
  stain,
  tag,
  text,
  theme,
} from '../kit/index'
import { fading, MIDDLE } from '../kit/results'

/**
 * Seven of them with gaps of 8 take 664 of the 668 in BuyLevelWin, and eight take 760 of the 768
 * in the offers. A larger cell needs fewer columns in both.
 */
const CELL = 88
const RULES = [
  '完成每周任务、赛季挑战和每周签到，可以获得通行证经验。',
  '每周任务的经验有上限，上限每周提高。',
  '每升一级都有奖励；带锁的奖励需要进阶通行证。',
  '通行券可以在兑换页换取物品。',
  '赛季结束后等级清零，未领取的奖励会寄到邮箱。',
]

/** Words like those of a primary button. */
const ON_PRIMARY = '#3A2410'
/**
 * Shared by the two labels of btnRefresh, which lie in the same place and take turns.
 */
const LABEL = { style: 'heading', size: 26, color: theme.inkOnLamp, at: 'center', y: -1, w: 100, align: 'center' } as const

/**
 * Page 0 is an empty ground, and page 1 shows the holder with the reward.
 */
const BonusItem = bare(CELL, CELL, { controllers: { showC: 2 } }, stain({ at: 'fill', show: { showC: 0 } }), holder('box', CELL, CELL, { show: { showC: 1 } }))

/**
 * Rule i stands at 130 + 56 * i, so the fifth is at 354 in a window 460 high.
 */
const CheckTips = dialog('通行证规则', { icon: 'help', w: 820, h: 460 }, ...RULES.map((words, i) => text('', words, { x: 56, y: 130 + i * 56, w: 708 })))

/**
 * The refresh button has two faces. On the page 'free' it shows fixed words, and on 'paid' the
 * coin and the `title`. A price written to the title therefore stays unseen until c1 is switched,
 * and both have to be set together.
 */
const RefreshTaskWin = dialog(
  '提示',
  { icon: 'help', w: 640, h: 420 },
  rich('txtContent', '', { x: 40, y: 132, w: 560, h: 84, align: 'center' }),
  rich('txtCount', '', { style: 'label', x: 40, y: 240, w: 560, h: 30, align: 'center' }),
  button('btnCancel', '取消', { x: 84, y: 314, w: 220 }),
  button('btnRefresh', '', {
    style: 'primary',
    x: 336,
    y: 314,
    w: 220,
    controllers: { c1: ['free', 'paid'] },
    parts: [
      icon('smoney', 32, ON_PRIMARY, { at: 'left', x: 40, show: { c1: 'paid' } }),
      text('', '刷新', { ...LABEL, show: { c1: 'free' } }),
      text('title', '', { ...LABEL, show: { c1: 'paid' } }),
    ],
  }),
)

/**
 * The rewards show only on page 2 of rewardPosC, so code has to select that page as well as fill
 * the list. The slider takes whole levels, and btnSub and btnAdd stand 28 from its ends: 120 to
 * 148 and 632 to 660. In the sentences, a name in brackets is a field to be filled, and the rest
 * is fixed.
 */
const BuyLevelWin = dialog(
  '购买等级',
  { icon: 'pass', w: 780, h: 660, controllers: { rewardPosC: 3 } },
  sentence({ x: 56, y: 108 }, {}, '升到', ['txtLevel'], '级，可获得', ['txtRewardNum'], '种奖励（进阶奖励开通后可领）'),
  list('rewardList', 'BonusItem', { x: 56, y: 156, w: 668, h: 280, columns: 7, gap: 8, select: 'none', show: { rewardPosC: 2 } }),
  button('btnSub', '', { x: 56, y: 456, w: 64, mark: 'minus' }),
  slider('levelSlider', { x: 148, y: 456, w: 484, whole: true }),
  button('btnAdd', '', { x: 660, y: 456, w: 64, mark: 'plus' }),
  sentence({ x: 56, y: 568 }, {}, '购买', ['txtBuyLevel'], '级，升至', ['txtUpLevel'], '级'),
  priceButton('btnBuy', 'emoney', { style: 'primary', x: 504, y: 552, w: 220 }),
)

/**
 * Heading and explanation of one column, 340 wide. The button below it shares its middle: 20 + 170
 * = 80 + 110 for the first, and 408 + 170 = 468 + 110 for the second.
 */
const edition = (name: string, words: string, x: number) => [
  text('', name, { style: 'heading', x, y: 268, w: 340, align: 'center' }),
  text('', words, { style: 'label', color: 'dim', x, y: 308, w: 340, align: 'center' }),
]

/**
 * Uses fullLevelC without declaring it, so it has to stand in a part that has this controller, as
 * uiCom does. On page 1 nothing is left to raise: btnBuyExp gives way to a line that says so,
 * while btnBuy stays, because the advanced rewards can still be unlocked at the highest level.
 */
const offers = group(
  '',
  { x: 56, y: 108 },
  text('', '解锁本赛季全部进阶奖励，总价值', { w: 368 }),
  text('labelTitle', '￥168', { style: 'number', color: 'danger', x: 338, w: 160 }),
  text('', '已有的皮肤则得20精粹', { size: 20, color: 'dim', x: 508, y: 6, w: 260, align: 'right' }),
  list('rewardList', 'BonusItem', { y: 52, w: 768, h: 184, columns: 8, gap: 8, select: 'none' }),
  ...edition('进阶版', '解锁进阶奖励', 20),
  button('btnBuy', '', {
    style: 'primary',
    x: 80,
    y: 352,
    w: 220,
    parts: [part('labelDiscount', { as: 'label', at: 'top-right', x: 12, y: -12, w: 64, h: 28 }, tag('title', '7.5', 'news', { w: 64 }))],
  }),
  ...edition('豪华版', '解锁进阶奖励，最多提升10级', 408),
  button('btnBuyExp', '￥88', { x: 468, y: 352, w: 220, show: { fullLevelC: 0 } }),
  text('', '已满级，无需提升', { color: 'off', x: 408, y: 368, w: 340, align: 'center', show: { fullLevelC: 1 } }),
)

/**
 * The controller and the fade t0 belong to uiCom, not to the screen, which has only `show` and
 * `hide`; code that sets fullLevelC must go through uiCom. The closing button comes after the
 * paper, so it lies on top of its head.
 */
const BuyUpCheckWin = screen(
  { pivot: MIDDLE, transitions: { show: pop('in'), hide: pop('out') } },
  part(
    'uiCom',
    { at: 'center', w: 880, h: 580, controllers: { fullLevelC: 2 }, transitions: { t0: fading.show } },
    paper({ at: 'fill', w: 880, h: 580 }, ...sheetHead('pass', '进阶通行证', 880), offers),
    markButton('btnClose', 'close', { x: 790, y: 18 }),
  ),
)

/**
 * Both reward lists ask for 'BonusItem' by name, so that key must stay.
 */
export const items = { BonusItem, CheckTips, RefreshTaskWin, BuyLevelWin, BuyUpCheckWin }
