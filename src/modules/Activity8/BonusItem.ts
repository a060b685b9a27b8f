/*
 * Draws one tile of a daily gift: the item's cell, its name and a line of text. `setData` sets all
 * of it on each call, so a tile can be used again for another item.
 */
import { ItemId } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import { itemBoxIn } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

const CURRENCIES = [ItemId.MONEY, ItemId.SMONEY, ItemId.EMONEY]

const CELL_SCALE = 0.63

/** An item of a day's gift. */
export class BonusItem extends MyFuiComponent {
  private itemIcon!: FuiComponent
  private labName!: FuiObject
  private labDesc!: FuiObject

  setData(item: ItemInfo, days: number, isFirst: boolean): void {
    const { name } = item.itemTypeData
    const cell = itemBoxIn(this.itemIcon)
    cell.setScale(CELL_SCALE, CELL_SCALE)
    cell.initView(item)
    this.labName.text = name
    // A currency is described by its daily amount and the number of days, for example 100 on each
    // of 7 days.
    this.labDesc.text = CURRENCIES.includes(item.id) ? `每日领取${item.amount}${name}，可领${days}天` : Tagged.of(item.desc)
    // The bar separates a tile from the one before, which the first doesn't have.
    selectPage(this, 'bar', !isFirst)
  }
}
