/*
 * Builds the offer page of the one-yuan product from the shop and item tables. The goods are
 * worked out once, when the module loads, and become a centred row of cells above the buy button,
 * so a change in the tables changes the page without any edit here.
 */
import { ItemId } from '#common/define/Enums'
import itemPictures from '#content/pictures/itemIcon'
import { PRODUCTS } from '#content/tables/rows/shopRMB'
import { rowsOf } from '#content/tables/rowsOf'
import { activityPage, mainButton, offer, panelHeading } from './kit/activity'
import { cellFloor, cellFrame } from './kit/cells'
import { bare, markButton, part, text, theme, uiPackage, use } from './kit/index'
import { face } from './kit/pictures'

const CELL = 144

/** Lies over the drawing of an item, whose id stands at its place. */
const ItemBtn = bare(CELL, CELL, {})

/**
 * The product must be in the table: without it, reading emoney on the next line would throw while
 * the module loads.
 */
const product = rowsOf('shopRMB').find(({ id }) => id === PRODUCTS.oneYuan)!
const goods = [{ id: ItemId.EMONEY, amount: product.emoney }, ...product.extra_bonus.itemList]
const W = 184
/**
 * The order of the children is the order of drawing: floor, picture, frame, words, and last the
 * button that takes the touch and carries the item id as a string.
 */
const cells = goods.map(({ id, amount }, i) => {
  const { name, quality = 0 } = rowsOf('item').find((row) => row.id === id)!
  // Pictures are drawn for a cell of 110 units and scaled to this one, so a side of 110 becomes
  // 144 and a side of 55 becomes 72. The offset (CELL - h) / 2 then centres them.
  const [w, h] = [itemPictures[id].w, itemPictures[id].h].map((length) => (length * CELL) / 110)
  return part(
    '',
    { x: i * W, w: W, h: CELL + 36 },
    face(cellFloor(quality, CELL), { x: 20 }),
    face(itemPictures[id], { x: (W - w) / 2, y: (CELL - h) / 2, w, h }),
    face(cellFrame(quality, CELL), { x: 20 }),
    text('', String(amount), { style: 'label', color: theme.words.main, outline: true, x: 15, y: CELL - 30, w: CELL, align: 'right' }),
    text('', name, { style: 'label', size: 18, y: CELL + 8, w: W, align: 'center' }),
    use('', ItemBtn, { x: 20, data: String(id) }),
  )
})

const MainUI = activityPage(
  {},
  ...offer(
    { accent: 'jade', emblem: 'luck', title: '一元礼包', sentence: '一枚铜板的心意，每天一份', seed: 13 },
    panelHeading('礼包内容'),
    part('', { x: (620 - goods.length * W) / 2, y: 150, w: goods.length * W, h: CELL + 36 }, ...cells),
    text('', '每日限购一次', { color: 'dim', y: 416, w: 620, align: 'center' }),
    mainButton('btnBuy', '1元购买'),
  ),
  markButton('btnClose', 'close', { at: 'top-right', x: -12, y: 12 }),
)

uiPackage('OneRmb', { MainUI, ItemBtn })
