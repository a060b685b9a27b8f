import { FirstShow } from '#modules/Store/panel/FirstShow'
import { GoodsPage } from '#widgets/features/shop/goods/GoodsPage'

export class UiGoodsPanel extends GoodsPage {
  private readonly firstShow = new FirstShow(this)

  initView(gotoShopId?: number): Promise<void> {
    return this.firstShow.run(() => this.initData(gotoShopId))
  }
}
