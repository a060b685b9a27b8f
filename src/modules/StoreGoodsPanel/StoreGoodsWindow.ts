/*
 * Hosts the goods page as a tab of the shop and refreshes it when the shop limits change. User
 * updates without a shopLimit leave the page as it is.
 */
import { GoodsPage } from '#widgets/features/shop/goods/GoodsPage'
import { StoreGoodsListItem } from '#widgets/features/shop/goods/StoreGoodsListItem'
import type { StoreTabParams, UserUpdate } from '#widgets/features/shop/StoreDefine'
import { StoreTabWindow } from '#widgets/features/shop/StoreTabWindow'
import { PriceCom } from '#widgets/money/PriceCom'

export class StoreGoodsWindow extends StoreTabWindow<GoodsPage> {
  protected override initComponents(): void {
    this.registerComponent('MainUI', GoodsPage)
    this.registerComponent('GoodsListItem', StoreGoodsListItem)
    this.registerComponent('PriceCom2', PriceCom)
  }

  /**
   * The parameters are destructured, so an object is required; gotoShopId itself may be missing.
   */
  override onStartUp({ gotoShopId }: StoreTabParams): void {
    this.page.initData(gotoShopId)
  }

  /** A purchase can use up the limit of the day, and midnight resets it. */
  $USER_DATA_UPDATE({ data }: UserUpdate): void {
    if (data?.shopLimit) this.page.updateData()
  }
}
