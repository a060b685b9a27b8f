/*
 * Declares the recharge page, whose list names EmoneyItem as its card, and adds one picture
 * component per recharge price.
 */
import { RECHARGES } from '#content/tables/rows/shopRMB'
import { bare, button, holder, list, uiPackage } from './kit/index'
import { GROWS } from './Store/common'
import { PACK, PACKS_AT, packCard, packHeap, rechargeItems, rechargePage } from './Store/recharge'

const EmoneyItem = bare(
  PACK.w,
  PACK.h,
  { controllers: { extra: 2 } },
  ...packCard({ extra: 1 }),
  holder('iconBox', 180, 104, { at: 'top', y: 14 }),
  button('btnBuy', '', { at: 'bottom', y: -10, w: PACK.w - 20, h: 60 }),
)

// A picture's name comes from the price but its heap from the price's position, so reordering
// RECHARGES changes which heap a price shows.
uiPackage('StoreEmoneyPanel', {
  MainUI: rechargePage('StoreEmoneyPanel', list('itemList', 'EmoneyItem', { ...PACKS_AT, ...GROWS, columns: 3, gap: 16, align: 'center', select: 'none' })),
  EmoneyItem,
  ...rechargeItems,
  ...Object.fromEntries(RECHARGES.map((price, index) => [`Emoney${price}`, packHeap(index)])),
})
