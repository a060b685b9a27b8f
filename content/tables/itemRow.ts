import type { ItemSubType } from '#common/define/Enums'
import { ItemPageType, ItemType } from '#common/define/Enums'
import type { TableRow } from '#tables/tableColumns'

export type Item = Partial<TableRow<'item'>>

/** The bag offers everything for sale, so each item has a price, be it small. */
const SMALL_PRICE = { money: 10 }

/** `sign` is a meaning of `ui/kit/icons.ts`, or a figure; `pictures/itemIcon.ts` draws it in the colour of the quality. */
export function item(id: number, subType: ItemSubType, quality: number, sign: string, name: string, desc: string, more: Item = {}): Item {
  return { id, type: ItemType.USUAL, subType, quality, icon: `${sign}_${quality}`, name, desc, pageType: ItemPageType.Other, sellPrice: SMALL_PRICE, ...more }
}
