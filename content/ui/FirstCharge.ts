/*
 * Lays out the offer for a first purchase: two reward panels side by side, and below them a bar
 * that either asks for a payment or holds one claim button for each reward. SIDES drives both
 * halves, so the index of a side runs through panels, figures, claim buttons and the two dialogs
 * for the next day. Items and figures are registered by themselves, and the screen holds empty
 * places for the item lists.
 */
import { activityPage, below, sentence } from './kit/activity'
import { banner, bare, button, dialog, glow, holder, panel, part, row, text, theme, tile, uiPackage, use } from './kit/index'
import { namedReward, namedRewards } from './kit/offers'

/**
 * The order counts: side 0 gets btnLook1, btnReward0, roleBox0 and firstChargeNextDay_0, and
 * FIGURES is read with the same index.
 */
const SIDES = [
  { list: 'humanPos', name: '五行者礼包', color: theme.camp.human },
  { list: 'ghostPos', name: '审判者礼包', color: theme.camp.ghost },
]
const HALF = 510
/**
 * Side 1 begins at 526 and ends at 526 + 510 = 1036, the full width of chargeCom.
 */
const left = (side: number) => side * (HALF + 16)

const CELL = 84
const Item = namedReward(holder('box', CELL, CELL, { x: 8 }), CELL, { name: 'txtItem', controllers: { showC: ['usual', 'equipment'] } })
const ITEMS = { w: 304, h: CELL + 36 }
const ItemList = bare(ITEMS.w, ITEMS.h, { opaque: false }, namedRewards('itemList', 'Item', CELL, { w: ITEMS.w }))

const figure = () => bare(200, 300, { opaque: false }, holder('dbBox', 2, 2, { x: 100, y: 298 }))
const [HumanDbSkin, GhostDbSkin] = [figure(), figure()]
/** The code draws them in different sizes; here both are as large, but for the flags that the ghost carries beside himself. */
const FIGURES = [
  { item: HumanDbSkin, scale: 0.7 / 0.8 },
  { item: GhostDbSkin, scale: 0.64 },
]
/**
 * Puts the figure's standing point (100, 298) at (102, 270) of the panel whatever its scale. With
 * 0.64 the corner goes to x = 102 - 64 = 38 and y = 270 - 190.72 = 79.28, so a new scale needs no
 * new place.
 */
const figureAt = (side: number) => {
  const { item, scale } = FIGURES[side]
  return use(`roleBox${side}`, item, { x: 102 - 100 * scale, y: 270 - 298 * scale, scale, touch: false })
}

/**
 * The button of 220 sits in the middle of its half, as (510 - 220) / 2 = 145. It shows on pages 1
 * and 2 of rewardC, while page 0 has the payment row instead. The two buttons inside take no
 * touch, so the tile gets the click in each state of c1.
 */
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
  banner({ accent: 'plum', emblem: 'gift', title: '首充好礼', sentence: '两份礼包今明各领一份，已有角色则得20精粹', seed: 1 }),
  below(
    ...SIDES.map(({ list, name, color }, side) =>
      panel(
        { x: left(side), w: HALF, h: 304 },
        glow(200, { x: 2, y: 50, alpha: 0.3 }, color),
        figureAt(side),
        text('', name, { style: 'heading', x: 196, y: 20, w: 304, align: 'center' }),
        holder(list, ITEMS.w, ITEMS.h, { x: 196, y: 78 }),
        button(`btnLook${side + 1}`, '查看皮肤', { x: 268, y: 222, w: 160, size: 22 }),
      ),
    ),
    part(
      'chargeCom',
      { y: 312, w: 1036, h: 96, cut: { x: 'even' }, controllers: { rewardC: 3 } },
      row(
        { at: 'top', y: 6, gap: 24, live: true, show: { rewardC: 0 } },
        sentence({}, { style: 'heading' }, '再充值', ['labelNum', '6'], '元即可领取'),
        button('btnCharge', '前往充值', { style: 'primary', w: 300, h: 88 }),
      ),
      ...SIDES.map((_, side) => claim(side)),
    ),
  ),
)

/**
 * Scaled by 1.15, the item list takes about 350 by 138, which still fits the panel of 380 by 164
 * behind it.
 */
const nextDay = (side: number) =>
  dialog(
    '明日再来',
    { icon: 'gift', close: false, w: 640, h: 450 },
    text('', `明天还可以领取${SIDES[side].name}`, { x: 40, y: 116, w: 560, align: 'center' }),
    panel({ x: 130, y: 160, w: 380, h: 164 }),
    holder('rewardPos', ITEMS.w, ITEMS.h, { x: 144, y: 174, scale: 1.15 }),
    button('btnCome', '明天一定来', { style: 'primary', x: 210, y: 346, w: 220 }),
  )

uiPackage('FirstCharge', { MainUI, Item, ItemList, HumanDbSkin, GhostDbSkin, firstChargeNextDay_0: nextDay(0), firstChargeNextDay_1: nextDay(1) })
