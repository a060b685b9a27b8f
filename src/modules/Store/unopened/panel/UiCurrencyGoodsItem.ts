import { AlertBtnType, LogId, ShopPageType, StorePage } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { storeBus } from '#modules/Store/unopened/storeBus'
import { buyCurrencyPack } from '#widgets/features/shop/goods/currencyPacks'
import { StoreSmoneyGoodsItem } from '#widgets/features/shop/goods/StoreSmoneyGoodsItem'
import { StoreEvent } from '#widgets/features/shop/StoreDefine'

/** A pack of money or smoney. A tap buys it. */
export class UiCurrencyGoodsItem extends StoreSmoneyGoodsItem {
  @Click()
  buy(): void {
    buyCurrencyPack(this.shopData, this.shopData?.pageType === ShopPageType.MONEY ? LogId.Log_3427 : LogId.Log_3426)
  }

  /** The callback of an alert. Its sure button opens the recharge page. */
  onBuyWindowCallback(_bound: unknown, button: AlertBtnType): void {
    if (button === AlertBtnType.SURE) storeBus().dispatchEvent(StoreEvent.GOTO_PAGE, StorePage.EMoney)
  }
}
