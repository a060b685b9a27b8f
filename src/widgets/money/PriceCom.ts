import type { MoneyType } from '#common/define/Enums'
import { BundleDefine, FixType } from '#common/define/Enums'
import { BindFuiNameToMember } from '#framework/module/bindings'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiGroup } from '#platform/ui/FuiGroup'
import type { FuiObject } from '#platform/ui/FuiObject'
import { CurrencyIcon } from '#widgets/money/CurrencyIcon'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** A price, and the coupons that can be used for it. Screens use the class for items of their own packages. */
export class PriceCom extends FuiComponent {
  private currencyIcon!: FuiComponent
  private txtPrice!: FuiObject
  private grpPrice?: FuiGroup
  private quanIcon?: FuiComponent
  private txtQuan?: FuiObject

  private currency!: CurrencyIcon
  private coupon: ImageLoaderCom | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    BindFuiNameToMember(this, this)
    // It lies on the button or card that sells.
    this.touchable = false
    this.currency = CurrencyIcon.create(this.currencyIcon)
  }

  /** Goods that aren't for sale may have no currency. */
  setMoneyType(kind?: `${MoneyType}` | ''): void {
    if (kind) this.currency.moneyType = kind
  }

  setIconScale(scaleX: number, scaleY: number): void {
    this.currency.setScale(scaleX, scaleY)
  }

  /** 0 is shown as free, if the design has a page for that. */
  set price(amount: number | string) {
    this.txtPrice.text = amount
    if (!this.findController('free')) return
    const isFree = String(amount) === '0'
    selectPage(this, 'free', isFree)
    this.currency.visible = !isFree
    if (!isFree) this.grpPrice?.ensureSize()
  }

  setQuanCount(itemId: number, count: number): void {
    if (this.quanIcon) this.coupon ??= ImageLoaderCom.createLite(this.quanIcon)
    this.coupon?.setFixed(FixType.SHOW_ALL)
    this.coupon?.loadBundle(BundleDefine.ITEM_ICON, itemId)
    if (this.txtQuan) this.txtQuan.text = count
    this.setQuan(count ? 1 : 0)
  }

  /** 1: coupons are shown. */
  setQuan(page: number): void {
    selectPageIfThere(this, 'quan', page)
  }

  getQuan(): number {
    return this.findController('quan')?.selectedIndex ?? 0
  }
}
