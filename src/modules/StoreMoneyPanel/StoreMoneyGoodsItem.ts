/*
 * Draws one currency pack as a button with picture, amount and price. It keeps the pack, which the
 * window's click handler passes on to the purchase.
 */
import { ShopPageType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { amountOf } from '#widgets/features/shop/goods/currencyPacks'
import { showPrice } from '#widgets/features/shop/showPrice'
import type { PriceCom } from '#widgets/money/PriceCom'

export class StoreMoneyGoodsItem extends MyComponent(FuiButton) {
  /**
   * Stays null until setData has run.
   */
  shopData: ShopTypeData | null = null
  private imageLoader!: FuiLoader
  private txtNum!: FuiObject
  private priceCom!: PriceCom

  /**
   * The page type picks the letter behind the amount: 100 becomes 100Y for an SMONEY pack and 100T
   * for other packs. A pack without a resName leaves the loader's picture untouched.
   */
  setData(pack: ShopTypeData): void {
    this.shopData = pack
    this.name = `goods${pack.shopID}`
    if (pack.misc?.resName) this.imageLoader.url = FuiPackage.itemUrl(UIDefine.StoreMoneyPanel, pack.misc.resName)
    // The text's font draws these letters as the names of the currencies.
    this.txtNum.text = `${amountOf(pack)}${pack.pageType === ShopPageType.SMONEY ? 'Y' : 'T'}`
    showPrice(this.priceCom, pack)
  }
}
