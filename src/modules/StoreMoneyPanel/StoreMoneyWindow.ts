/*
 * Hosts a page of currency packs as a tab of the shop. Start-up asks the page for two types of
 * packs, and a click on a cell buys the pack that the cell has stored.
 */
import { LogId, ShopPageType } from '#common/define/Enums'
import { StoreMoneyGoodsItem } from '#modules/StoreMoneyPanel/StoreMoneyGoodsItem'
import { buyCurrencyPack } from '#widgets/features/shop/goods/currencyPacks'
import { PackPage } from '#widgets/features/shop/goods/PackPage'
import { StoreTabWindow } from '#widgets/features/shop/StoreTabWindow'
import { PriceCom } from '#widgets/money/PriceCom'

/** The packs of both earned currencies. */
export class StoreMoneyWindow extends StoreTabWindow<PackPage> {
  protected override initComponents(): void {
    this.registerComponent('MainUI', PackPage)
    this.registerComponent('MoneyItem', StoreMoneyGoodsItem)
    this.registerComponent('PriceCom', PriceCom)
  }

  protected override initEvent(): void {
    // The log id goes along with the purchase; the StoreSmoneyPanel tab passes a different one.
    this.page.goodsList.onItemClick((cell: StoreMoneyGoodsItem) => buyCurrencyPack(cell.shopData, LogId.Log_3427))
  }

  override onStartUp(): void {
    this.page.showPacks(ShopPageType.SMONEY, ShopPageType.MONEY)
  }
}
