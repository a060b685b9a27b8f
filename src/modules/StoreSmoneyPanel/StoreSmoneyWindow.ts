/*
 * Hosts a page of currency packs of the SMONEY type as a tab of the shop. A click on a cell buys
 * the pack it has stored.
 */
import { LogId, ShopPageType } from '#common/define/Enums'
import { buyCurrencyPack } from '#widgets/features/shop/goods/currencyPacks'
import { PackPage } from '#widgets/features/shop/goods/PackPage'
import { StoreSmoneyGoodsItem } from '#widgets/features/shop/goods/StoreSmoneyGoodsItem'
import { StoreTabWindow } from '#widgets/features/shop/StoreTabWindow'
import { PriceCom } from '#widgets/money/PriceCom'

export class StoreSmoneyWindow extends StoreTabWindow<PackPage> {
  protected override initComponents(): void {
    this.registerComponent('MainUI', PackPage)
    this.registerComponent('SMoneyItem', StoreSmoneyGoodsItem)
    this.registerComponent('PriceCom', PriceCom)
  }

  protected override initEvent(): void {
    // The purchase carries this tab's own log id, which differs from the one in StoreMoneyWindow.
    this.page.goodsList.onItemClick((cell: StoreSmoneyGoodsItem) => buyCurrencyPack(cell.shopData, LogId.Log_3426))
  }

  override onStartUp(): void {
    this.page.showPacks(ShopPageType.SMONEY)
  }
}
