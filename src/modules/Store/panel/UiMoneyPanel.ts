import { ShopPageType } from '#common/define/Enums'
import { FirstShow } from '#modules/Store/panel/FirstShow'
import { PackPage } from '#widgets/features/shop/goods/PackPage'

export class UiMoneyPanel extends PackPage {
  protected readonly pageType: ShopPageType = ShopPageType.MONEY
  private readonly firstShow = new FirstShow(this)

  initView(): Promise<void> {
    return this.firstShow.run(() => this.showPacks(this.pageType))
  }
}
