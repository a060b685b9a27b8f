/*
 * Draws one shop item as a card and starts its purchase on a tap. The list hands over a shop id;
 * the card looks up the row, keeps it for the tap, and derives texts, price, sold-out mark and
 * icon from it.
 */
import { BundleDefine, FixType, LogId, LogType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { PACKAGE_ICON } from '#widgets/features/shop/StoreDefine'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'
import { showPrice } from '#widgets/features/shop/showPrice'
import type { PriceCom } from '#widgets/money/PriceCom'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** The `goodsType` that shows no description. */
const WITHOUT_DESCRIPTION = 2
/** Page of the price's controller "button". */
const SOLD_OUT = 2

/** A card of the item page. A tap buys it. */
export class StoreGoodsListItem extends MyComponent(FuiButton) {
  shopTypeData: ShopTypeData | null = null
  private txtName!: FuiObject
  private txtDesc!: FuiObject
  private itemIcon!: FuiComponent
  private priceCom!: PriceCom

  setData(shopId: number): void {
    const goods = ShopConfig.inst.getTypeData(shopId)
    // Kept before the check, so that a card with an unknown id holds null and ignores taps instead
    // of buying the goods it showed before.
    this.shopTypeData = goods
    if (!goods) return
    const canBuy = ShopConfig.inst.canBuyLimitItem(shopId)
    this.name = `goods${shopId}`
    this.txtName.text = goods.name
    this.txtDesc.text = goods.goodsType === WITHOUT_DESCRIPTION ? '' : Tagged.of(goods.desc)
    showPrice(this.priceCom, goods)
    // Page 0 shows the price as usual. An item whose limit is used up gets page 2.
    selectPage(this.priceCom, 'button', canBuy ? 0 : SOLD_OUT)
    this.showIcon(goods, canBuy)
  }

  private showIcon({ type, icon }: ShopTypeData, canBuy: boolean): void {
    const loader = ImageLoaderCom.inside(this.itemIcon)
    loader.setFixed(FixType.FIX_HEIGHT)
    // Package icons are components that may have a controller "ani". Its page follows from canBuy,
    // and icons without that controller are left alone.
    const animate = (object: FuiComponent) => selectPageIfThere(object, 'ani', canBuy)
    if (type === PACKAGE_ICON) loader.loadFuiObj(BundleDefine.SHOP_ICON, icon, icon, null, animate, null, icon)
    else loader.loadBundle(BundleDefine.SHOP_ICON, icon)
  }

  @Click()
  onClickItem(): void {
    if (!this.shopTypeData) return
    const { shopID } = this.shopTypeData
    // Logged before the purchase is tried, so the log also counts taps that don't end in one.
    CMD.instance.operlog(LogId.Log_3425, LogType.OutBattle, [shopID])
    StoreMgr.inst.buyItem(shopID)
  }
}
