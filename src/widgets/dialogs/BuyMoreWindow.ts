import type { CallBackVo } from '#common/CallBackVo'
import { Tagged } from '#platform/ui/text/Tagged'
import { CountedPurchaseWindow } from '#widgets/dialogs/CountedPurchaseWindow'
import type { Currency, Goods } from '#widgets/dialogs/PurchaseWindow'

export class BuyMoreWindow extends CountedPurchaseWindow {
  constructor() {
    super('buyMoreWindow')
  }

  setData(price: number, currency: Currency, goods: Goods, callback: CallBackVo | null, most: number, iconName?: string, bundleName?: string): void {
    this.callback = callback
    this.write({ nameTxt: goods.name, descTxt: Tagged.of(goods.desc) })
    this.showIcon(goods, iconName, bundleName)
    this.offer(price, most, (sum) => this.showPrice(currency, sum))
  }
}
