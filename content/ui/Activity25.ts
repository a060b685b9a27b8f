/*
 * Describes a level reward page with a banner above a list of rows. One row, itemCom, serves both
 * as a reward for reaching a level and as a pack for sale, and its own controllers decide which of
 * the two is seen. The rewards inside a row are drawn by ItemBox.
 */
import { activityPage, BELOW, sentence, videoButton } from './kit/activity'
import { banner, bare, button, holder, icon, list, text, theme, uiPackage } from './kit/index'
import { namedReward } from './kit/offers'
import { face } from './kit/pictures'
import { rowFace, rowFaceWithGift } from './kit/surfaces'
import { takeButton } from './kit/tasks'

/**
 * The position is the page of currency: money is 0, smoney 1 and emoney 2. The same words name the
 * icons and the colours in the theme, so a new entry needs both.
 */
const CURRENCIES = ['money', 'smoney', 'emoney'] as const

const MainUI = activityPage(
  { cut: { y: 480 } },
  banner(
    { accent: 'lake', title: '等级好礼', sentence: '等级越高，礼越厚', seed: 25 },
    sentence({ x: 256, y: 48 }, { size: 20 }, ['txtYear', '2026'], '年', ['txtMonth'], '月', ['txtDay'], '日', ['txtTime', '24:00'], '截止'),
    ...[794, 924].map((x, i) => holder(`dbCom${i + 1}`, 1, 1, { x, y: 160, scale: 0.54, touch: false })),
    videoButton('btnVideo1', '霜华', { x: 440, y: 100, w: 136 }),
    videoButton('btnVideo2', '小焰', { x: 588, y: 100, w: 136 }),
  ),
  list('lstTask', 'itemCom', { ...BELOW, select: 'none' }),
)

const H = 120
/**
 * The claim button, the buy button and the word 已购买 share this place, so their conditions must not
 * overlap: buy 0, then buy 1 with buyed 0, then both at 1.
 */
const AT_END = { at: 'right', x: -20, w: 152 } as const
/**
 * The price icons take the same condition as the buy button and go away with it. They add the
 * currency page, so on page 2 only the emoney icon is left.
 */
const forSale = { buy: 1, buyed: 0 }

/**
 * due changes only the face behind the row, 0 for the plain one and 1 for the one with the gift.
 * The reward list ends 204 from the right edge and the buttons reach 20 + 152 = 172, so 32 stay
 * free between them.
 */
const itemCom = bare(
  BELOW.w,
  H,
  { cut: { x: 412 }, controllers: { buy: 2, buyed: 2, currency: CURRENCIES.length, due: 2 } },
  face(rowFace(H), { at: 'fill', show: { due: 0 } }),
  face(rowFaceWithGift(H), { at: 'fill', show: { due: 1 } }),
  sentence({ x: 32, y: 44, show: { buy: 0 } }, { style: 'number' }, '任意角色达到', ['txtLevel', '00'], '级'),
  text('', '特惠礼包', { style: 'number', x: 32, y: 44, show: { buy: 1 } }),
  list('lstReward', 'ItemBox', { axis: 'x', align: 'right', at: 'right', x: -204, w: 400, h: 104, gap: 4, select: 'none', scroll: false }),
  takeButton('btnGet', { ...AT_END, show: { buy: 0 } }),
  button('btnBuy', '', { ...AT_END, show: forSale }),
  ...CURRENCIES.map((one, currency) =>
    icon(one, 28, theme.currency[one][0], { at: 'right', x: -128, touch: false, optional: true, show: { ...forSale, currency } }),
  ),
  text('', '已购买', { ...AT_END, style: 'heading', size: 24, color: 'good', align: 'center', show: { buy: 1, buyed: 1 } }),
)

/**
 * The holder and namedReward both take this size and have to agree on it.
 */
const CELL = 72
uiPackage('Activity25', {
  MainUI,
  itemCom,
  ItemBox: namedReward(holder('itemContainer', CELL, CELL, { x: 8 }), CELL, { count: 'amount', isCountOptional: true, name: 'nameTxt' }),
})
