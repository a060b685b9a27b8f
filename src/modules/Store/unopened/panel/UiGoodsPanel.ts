/*
 * Fills the shared goods page through the delayed first fill and passes on the id of the goods to
 * go to, if there is one.
 */
import { DelayedFirstFill } from '#modules/Store/unopened/panel/DelayedFirstFill'
import { GoodsPage } from '#widgets/features/shop/goods/GoodsPage'

export class UiGoodsPanel extends GoodsPage {
  private readonly firstFill = new DelayedFirstFill(this)

  initView(gotoShopId?: number): Promise<void> {
    return this.firstFill.run(() => this.initData(gotoShopId))
  }
}
