import type { CallBackVo } from '#common/CallBackVo'
import { BundleDefine } from '#common/define/Enums'
import { Tagged } from '#platform/ui/text/Tagged'
import type { Currency, Goods } from '#widgets/dialogs/PurchaseWindow'
import { PurchaseWindow } from '#widgets/dialogs/PurchaseWindow'
import { PACKAGE_ICON } from '#widgets/features/shop/StoreDefine'
import { selectPage } from '#widgets/selectPage'

export class BuyOneWindow extends PurchaseWindow {
  constructor() {
    super('buyOneWindow')
  }

  setData(price: number, currency: Currency, goods: Goods, callback: CallBackVo | null, iconName?: string, bundleName?: string): void {
    const { name, desc, icon, type } = goods
    this.callback = callback
    this.write({ nameTxt: name, descLabel: Tagged.of(desc) })
    this.showPrice(currency, price)
    selectPage(this.body, 'free', price === 0)
    if (type !== PACKAGE_ICON || (iconName && bundleName)) this.showIcon(goods, iconName, bundleName)
    else this.loaderIn('itemIcon').loadFuiObj(BundleDefine.SHOP_ICON, icon, icon, null, null, null, icon)
  }
}
