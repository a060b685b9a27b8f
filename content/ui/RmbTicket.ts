/*
 * Builds two windows around vouchers, one to claim returned ones and one to spend them, with the
 * card the store lists. The card picks its picture by product number, so the product table decides
 * how many pages its type controller has. Both windows go through the same wrapper before they are
 * packed, while the card goes in as it is.
 */
import { PRODUCTS } from '#content/tables/rows/shopRMB'
import { digits } from './kit/activity'
import type { Box } from './kit/index'
import { bare, button, dialog, glow, icon, list, markButton, panel, pop, stain, text, theme, uiPackage } from './kit/index'
import { yuanFont } from './kit/offers'

const VOUCHER = theme.currency.rmbTicket
/**
 * Controller pages count from 0, so the highest product number needs one page more than its value:
 * with 6 as the highest there are 7 pages, 0 to 6.
 */
const PAGES = Math.max(...Object.values(PRODUCTS)) + 1
/** By product. Products without an entry are packs of emoney. */
const SIGNS: Record<number, string> = {
  [PRODUCTS.weekCard]: 'signIn',
  [PRODUCTS.monthCard]: 'lamp',
  [PRODUCTS.seasonCard]: 'firework',
  [PRODUCTS.pass]: 'pass',
}
/**
 * Every page without a sign falls to the emoney picture, numbers that no product uses included. A
 * new product that is not a pack needs its entry in SIGNS.
 */
const packs = Array.from({ length: PAGES }, (_, id) => id).filter((id) => !SIGNS[id])

/** The code looks for the children of a window in its first child. */
const boxed = (sheet: Box) => bare(sheet.w, sheet.h, { pivot: [0.5, 0.5], transitions: { show: pop('in'), hide: pop('out') } }, sheet)

/**
 * claimed 1 swaps the button for words and changes the label of the first row alone. The keys of
 * the rows name the digit fields, so they can't be changed for looks.
 */
const RmbTicketGet = dialog(
  '抵用金返还',
  { icon: 'rmbTicket', close: false, w: 640, h: 440, controllers: { claimed: 2 } },
  markButton('btnClose', 'close', { x: 550, y: 18 }),
  ...Object.entries({ chongzhi: '待返利', diyongjin: '返还抵用金' }).map(([name, words], i) =>
    stain(
      { x: 70, y: 122 + 72 * i, w: 500, h: 62 },
      text('', words, { x: 24, y: 14, looks: name === 'chongzhi' ? { claimed: { 1: { text: '已返利' } } } : {} }),
      digits('RmbTicket', name, { size: 28, x: 276, y: 14, w: 200, align: 'right' }),
    ),
  ),
  text('', '在背包中使用抵用金，可以兑换月卡等商品', { size: 20, color: 'dim', x: 40, y: 278, w: 560, align: 'center' }),
  button('btnGet', '领取', { style: 'primary', x: 210, y: 336, w: 220, show: { claimed: 0 } }),
  text('', '已领取', { style: 'heading', color: 'good', x: 210, y: 350, w: 220, align: 'center', show: { claimed: 1 } }),
)

/**
 * The page of type is the product number, and Number(id) turns the text keys of SIGNS back into
 * it. On by 'no' the card says it is owned; 'yes' and 'short' both show the button with a price,
 * which 'short' colours as danger. Icon and price lie over the button and take no touch, so that a
 * press on them still reaches it.
 */
const TicketItem = bare(
  228,
  226,
  { on: 'night', controllers: { by: ['no', 'yes', 'short'], type: PAGES } },
  panel({ at: 'fill' }),
  glow(150, { x: 39, y: -6, alpha: 0.3 }),
  icon('emoney', 76, theme.currency.emoney.join(' > '), { x: 76, y: 20, show: { type: packs } }),
  ...Object.entries(SIGNS).map(([id, sign]) => icon(sign, 76, undefined, { x: 76, y: 20, show: { type: Number(id) } })),
  text('txtName', '', { style: 'label', size: 24, x: 8, y: 104, w: 212, align: 'center', optional: true }),
  button('btnTicket', '', { x: 24, y: 148, w: 180, show: { by: ['yes', 'short'] } }),
  icon('rmbTicket', 30, VOUCHER.join(' > '), { x: 66, y: 165, touch: false, show: { by: ['yes', 'short'] } }),
  text('ticketLab', '', {
    style: 'number',
    x: 106,
    y: 164,
    w: 80,
    touch: false,
    show: { by: ['yes', 'short'] },
    looks: { by: { short: { color: 'danger' } } },
  }),
  text('', '已拥有', { style: 'heading', size: 24, color: 'good', y: 164, w: 228, align: 'center', show: { by: 'no' } }),
)

/**
 * Four cards and three gaps fill the list exactly: 4 * 228 + 3 * 12 = 948.
 */
const RmbTicketStore = dialog(
  '抵用金商店',
  { icon: 'rmbTicket', close: false, w: 1040, h: 620 },
  markButton('btnClose', 'close', { x: 950, y: 18 }),
  icon('rmbTicket', 36, VOUCHER[1], { x: 780, y: 36 }),
  text('ticketLab', '', { style: 'number', x: 826, y: 38, w: 110 }),
  list('itemList', 'TicketItem', { x: 46, y: 116, w: 948, h: 470, columns: 4, gap: 12, select: 'none' }),
)

uiPackage('RmbTicket', { RmbTicketGet: boxed(RmbTicketGet), RmbTicketStore: boxed(RmbTicketStore), TicketItem, Digits: yuanFont() })
