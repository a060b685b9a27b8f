/*
 * Shows the packs of one page type through the delayed first fill. The type is read when the fill
 * runs, so a subclass only has to override pageType.
 */
import { ShopPageType } from '#common/define/Enums'
import { DelayedFirstFill } from '#modules/Store/unopened/panel/DelayedFirstFill'
import { PackPage } from '#widgets/features/shop/goods/PackPage'

export class UiMoneyPanel extends PackPage {
  protected readonly pageType: ShopPageType = ShopPageType.MONEY
  private readonly firstFill = new DelayedFirstFill(this)

  initView(): Promise<void> {
    return this.firstFill.run(() => this.showPacks(this.pageType))
  }
}
