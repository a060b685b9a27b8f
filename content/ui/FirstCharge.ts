import { activityPage, below, mainButton, sentence } from './kit/activity'
import { banner, button, dialog, glow, holder, panel, part, text, theme, tile, uiPackage } from './kit/index'
import { namedReward, namedRewards } from './kit/offers'

const SIDES = [
  { list: 'humanPos', name: '五行者礼包', color: theme.camp.human },
  { list: 'ghostPos', name: '审判者礼包', color: theme.camp.ghost },
]
const HALF = 510
const left = (side: number) => side * (HALF + 16)

const claim = (side: number) =>
  tile(
    `btnReward${side}`,
    { x: left(side) + 145, y: 20, w: 220, h: 64, controllers: { c1: ['claimable', 'tomorrow', 'claimed'] }, show: { rewardC: [1, 2] } },
    button('', '领取', { style: 'primary', w: 220, touch: false, show: { c1: 'claimable' } }),
    button('', '明日可领', { w: 220, touch: false, show: { c1: 'tomorrow' } }),
    text('', '已领取', { style: 'heading', color: 'good', at: 'center', w: 220, align: 'center', show: { c1: 'claimed' } }),
  )

const MainUI = activityPage(
  { cut: { y: 480 } },
  banner({ accent: 'plum', emblem: 'gift', title: '首充好礼', sentence: '两份礼包都归你，今天领一份，明天再领一份', seed: 1 }),
  below(
    ...SIDES.map(({ list, name, color }, side) =>
      panel(
        { x: left(side), w: HALF, h: 304 },
        glow(200, { x: 2, y: 50, alpha: 0.3 }, color),
        holder(`roleBox${side}`, 200, 300, { x: 32, y: 60, scale: 0.7, touch: false }),
        text('', name, { style: 'heading', x: 196, y: 20, w: 304, align: 'center' }),
        namedRewards(list, 'Item', 84, { x: 196, y: 78, w: 304 }),
        button(`btnLook${side + 1}`, '查看皮肤', { x: 268, y: 222, w: 160, size: 22 }),
      ),
    ),
    part(
      'chargeCom',
      { y: 312, w: 1036, h: 96, cut: { x: 'even' }, controllers: { rewardC: 3 } },
      sentence({ x: 220, y: 32, show: { rewardC: 0 } }, { style: 'heading' }, '再充值', ['labelNum', '6'], '元即可领取'),
      mainButton('btnCharge', '前往充值', { at: 'top-left', x: 526, y: 6, show: { rewardC: 0 } }),
      ...SIDES.map((_, side) => claim(side)),
    ),
  ),
)

const nextDay = (side: number) =>
  dialog(
    '明日再来',
    { icon: 'gift', close: false, w: 640, h: 450 },
    text('', `明天还可以领取${SIDES[side].name}`, { x: 40, y: 120, w: 560, align: 'center' }),
    namedRewards('rewardPos', 'PaperItem', 104, { x: 40, y: 178, w: 560, gap: 16 }),
    button('btnCome', '明天一定来', { style: 'primary', x: 210, y: 346, w: 220 }),
  )

uiPackage('FirstCharge', {
  MainUI,
  Item: namedReward(84),
  PaperItem: namedReward(104, 'paper'),
  firstChargeNextDay_0: nextDay(0),
  firstChargeNextDay_1: nextDay(1),
})
