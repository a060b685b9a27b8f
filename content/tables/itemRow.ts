import type { ItemSubType } from '#common/define/Enums'
import { ItemPageType, ItemQuality, ItemType } from '#common/define/Enums'
import type { TableRow } from '#tables/tableColumns'

export type Item = Partial<TableRow<'item'>>

/** The bag offers everything for sale, so each common item has a price, be it small. */
const SMALL_PRICE = { money: 10 }

/**
 * `sign` is a meaning of `ui/kit/icons.ts`, or a figure; `pictures/itemIcon.ts` draws it in the colour of the quality. Precious items and coupons have no
 * price, and the server refuses to buy them: the bag opens with the most precious item chosen, and two taps would sell it.
 */
export function item(id: number, subType: ItemSubType, quality: number, sign: string, name: string, desc: string, more: Item = {}): Item {
  const sellPrice = quality >= ItemQuality.Purple || more.couponsPrice ? undefined : SMALL_PRICE
  return { id, type: ItemType.USUAL, subType, quality, icon: `${sign}_${quality}`, name, desc, pageType: ItemPageType.Other, sellPrice, ...more }
}
