/*
 * Fills a button with the name, price and icon of one shop row, and remembers the row's id so that
 * a tap can hand it to the shop's manager. `setData` must have run before `buy` has goods to name.
 */
import { BundleDefine, FixType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'
import { showPrice } from '#widgets/features/shop/showPrice'
import type { PriceCom } from '#widgets/money/PriceCom'
import { showPicture } from '#widgets/pictures/showPicture'

/** Recommended goods. A tap buys them. */
export class StoreRecommendItem extends MyComponent(FuiButton) {
  protected readonly iconScale: number = 0.6
  private itemIcon!: FuiComponent
  private priceCom!: PriceCom
  private txtName?: FuiObject
  private shopID = 0

  override onConstruct(): void {
    super.onConstruct()
    // Scaling works around the pivot, so the icon shrinks towards its middle: at 0.6, an icon 100
    // wide covers 20 to 80 of its former place.
    this.itemIcon.setPivot(0.5, 0.5)
    this.itemIcon.setScale(this.iconScale, this.iconScale)
  }

  setData(shopID: number): void {
    const goods = ShopConfig.inst.getTypeData(shopID)
    // Returns before anything is changed, so the stored id and the goods on display still belong
    // together.
    if (!goods) return
    this.shopID = shopID
    this.name = `goods${shopID}`
    if (this.txtName) this.txtName.text = goods.name
    showPrice(this.priceCom, goods)
    showPicture(this.itemIcon, BundleDefine.SHOP_ICON, goods.icon).setFixed(FixType.FIX_HEIGHT)
  }

  @Click()
  buy(): void {
    StoreMgr.inst.buyItem(this.shopID)
  }
}
