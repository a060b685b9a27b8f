/** The buttons under the side panel. The bar reaches to the left of it, where a trial card and the days left stand beside the figure. */
import { bare, button, face, holder, part, pop, row, text, use, well } from '../kit/index'
import { daysLabel } from '../kit/roles'
import { buttonFaces, tagFace } from '../kit/surfaces'

/**
 * Pages of ctrlState on which the role can be bought here, with its price.
 */
const FOR_SALE = [1, 10]
/**
 * On these pages the main button leads to another place instead.
 */
const ELSEWHERE = [4, 5, 6, 7, 8]
/**
 * Every page of ctrlState but 0. On page 0 the battle button keeps the full place of MAIN; on page
 * 1, for example, it gets x 180 and w 128 and ends at 308, which is 12 short of the buy button.
 */
const NOT_FOR_EVER = [...FOR_SALE, 2, 3, ...ELSEWHERE, 9]

const SMALL = { x: 180, y: 220, w: 128 }
const MAIN = { x: 320, y: 208, w: 300, h: 88 }

/** Goods that are owned for a time can still be bought, so the "own" button moves aside for the other one. */
const aside = { ctrlState: Object.fromEntries(NOT_FOR_EVER.map((page) => [page, { x: SMALL.x, w: SMALL.w }])) }

/**
 * Stands in the place of the main button on pages where there is nothing to press.
 */
const notice = (words: string, ctrlState: number[]) =>
  well({ ...MAIN, show: { ctrlState } }, text('', words, { style: 'heading', color: 'dim', at: 'center', w: 280, align: 'center' }))

/**
 * ctrlState picks what fills the main place, while c1 shows the battle button on 2 and the words
 * for a role in battle on 1. Moved aside, these two take the place of btnTry, so tryC 1 along with
 * them would draw one over the other. The buy button keeps its own title hidden and puts its word
 * at the right, because priceCom lies over its left half and lets touches through.
 */
const ButtonBar = bare(
  620,
  296,
  { opaque: false, controllers: { ctrlState: 11, c1: 3, tryC: 2 } },
  button('btnTry', '试玩', { ...SMALL, show: { tryC: 1 } }),
  button('btnBuyRole', '', {
    ...MAIN,
    style: 'primary',
    show: { ctrlState: FOR_SALE },
    parts: [text('title', '', { w: 10, hidden: true }), text('', '购买', { style: 'title', color: buttonFaces.primary.label, at: 'right', x: -34, y: -1 })],
  }),
  use('priceCom', 'PriceCom', { x: 344, y: 230, touch: false, show: { ctrlState: FOR_SALE } }),
  button('btnOwned', '前往获取', { ...MAIN, style: 'primary', show: { ctrlState: ELSEWHERE } }),
  notice('暂未开放获取', [2, 3]),
  notice('活动尚未开始', [9]),
  button('btnBattle', '出战', { ...MAIN, style: 'primary', show: { c1: 2 }, looks: aside }),
  part(
    'hasBattleCom',
    { ...MAIN, show: { c1: 1 }, looks: aside, pivot: [0.5, 0.5], transitions: { t0: pop('in') } },
    well({ at: 'fill' }),
    text('', '出战中', { style: 'heading', size: 30, color: 'good', at: 'center', w: 120, align: 'center' }),
  ),
  button('btnTryRole', '使用体验卡', { x: 8, y: 48, w: 156, h: 52 }),
  daysLabel('remainDayLabel', { x: 78, y: 8 }),
)

/**
 * The label colour is that of the primary button, since the price is drawn on its face.
 */
const PriceCom = bare(
  160,
  44,
  { opaque: false },
  row(
    { name: 'grpPrice', live: true, at: 'center', gap: 8 },
    holder('currencyIcon', 40, 40),
    text('txtPrice', '0', { style: 'number', size: 34, color: buttonFaces.primary.label }),
  ),
)

/**
 * The row is centred as a whole, so words and icon stay together in the middle of the tag.
 */
const CouponHint = bare(
  260,
  30,
  { as: 'button', pivot: [0.5, 0.5], transitions: { t0: pop('in') } },
  face(tagFace('news'), { at: 'fill' }),
  row({ live: true, at: 'center', gap: 4 }, text('title', '', { style: 'label', size: 18 }), holder('iconPos', 24, 24)),
)

export const items = { ButtonBar, PriceCom, CouponHint }
