import type { CallBackVo } from '#common/CallBackVo'
import { ItemInfo } from '#models/vo/ItemInfo'
import { Tagged } from '#platform/ui/text/Tagged'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { Currency } from '#widgets/dialogs/PurchaseWindow'
import { PurchaseWindow } from '#widgets/dialogs/PurchaseWindow'
import { itemBoxIn } from '#widgets/features/items/cells'

/** Asks before the player buys something in the shop that changes its goods. */
export class BuyOneItemWindow extends PurchaseWindow {
  constructor() {
    super('buyOneItemWindow')
  }

  setData(price: number, currency: Currency, itemId: number, name: string, desc: string, amount: number, callback: CallBackVo | null): void {
    const itemTypeData = ItemConfig.inst.getTypeData(itemId)
    const item = Object.assign(new ItemInfo(), { id: itemId, itemTypeData, name, amount, qualityLight: itemTypeData?.quality ?? 0 })
    this.callback = callback
    this.write({ nameTxt: name, descLabel: Tagged.of(desc) })
    this.showPrice(currency, price)
    itemBoxIn(this.part('itemIcon')).initView(item)
  }

  protected override resultOf(): [] {
    return []
  }
}
