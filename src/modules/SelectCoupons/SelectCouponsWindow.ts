/*
 * Shows the player's coupons for one purchase in two lists, usable and unusable, and hands the
 * chosen ones to the caller. Opening builds a CouponChoice from the bag, and that object holds the
 * selection from then on: a tap goes through its toggle, after which setCostPrice redraws marks
 * and prices from it. Confirming calls `buyCb` and then closes by way of onCancel, which drops the
 * callback.
 */
import type { CallBackVo } from '#common/CallBackVo'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { SelectCouponInfo } from '#modules/SelectCoupons/CouponChoice'
import { CouponChoice } from '#modules/SelectCoupons/CouponChoice'
import { currencyPage, SelectCouponsItem } from '#modules/SelectCoupons/SelectCouponsItem'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { selectPage } from '#widgets/selectPage'

export interface CouponsOpenParams {
  shopTD: ShopTypeData
  /** Continues the purchase with the chosen coupons, if there are any. Not called if the player cancels. */
  buyCb: CallBackVo
}

/**
 * Counts coupons, not lines: a stack of 3 and two single lines give 5.
 */
const countOf = (lines: readonly SelectCouponInfo[]) => lines.reduce((sum, line) => sum + line.couponsCnt, 0)

/** Lets the player choose coupons for a purchase. The purchase itself is made by the caller's `buyCb`. */
export class SelectCouponsWindow extends MyModuleWindow {
  private useList!: FuiList
  private noUseList!: FuiList
  private txtUseNum!: FuiObject
  private txtNoUseNum!: FuiObject
  private btnNoUse!: FuiButton
  private payCom!: FuiComponent
  private txtPay!: FuiObject
  private txtSave!: FuiObject
  private choice!: CouponChoice
  /**
   * The full price, kept to work out the saving.
   */
  private price = 0
  /** null once the player has answered, so that a second tap on the closing window does nothing. */
  private buyCb: CallBackVo | null = null

  protected override initComponents(): void {
    this.registerComponent('SelectCouponsItem', SelectCouponsItem)
  }

  protected override initEvent(): void {
    // The renderers look up `choice` when they run, so they go on working after onStartUp has
    // replaced it.
    this.useList.itemRenderer = (index, line: SelectCouponsItem) => line.setCouponsItem(this.choice.usable[index])
    this.noUseList.itemRenderer = (index, line: SelectCouponsItem) => line.setCouponsItem(this.choice.unusable[index], false)
    this.useList.onItemClick(this.onClickItem, this)
  }

  override onStartUp({ shopTD, buyCb }: CouponsOpenParams): void {
    // One inner list for each kind, as CouponChoice expects. A kind the player doesn't have gives
    // an empty list, which is skipped there.
    const held = ItemConfig.inst.couponsList.map(({ id }) => MVCMgr.itemProxy.getItemListByItemId(id).filter(({ amount }) => amount > 0))
    // Must be set before numItems below, as the renderers read their lines from it.
    this.choice = new CouponChoice(shopTD, held)
    this.price = shopTD.showPrice
    this.buyCb = buyCb
    const { usable, unusable } = this.choice
    this.useList.numItems = usable.length
    this.noUseList.numItems = unusable.length
    for (const list of [this.useList, this.noUseList]) list.scrollPane?.scrollToTop()
    this.txtUseNum.text = countOf(usable)
    this.txtNoUseNum.text = countOf(unusable)
    selectPage(this.payCom, 'moneyType', currencyPage([shopTD.showCurrencyType]))
    this.setCostPrice()
  }

  private setCostPrice(): void {
    const { selected, couponsShopPrice } = this.choice
    const usesCoupons = selected.length > 0
    // Marks all rows anew, since choosing a sole coupon also gives up another one.
    for (const line of this.useList.children as readonly SelectCouponsItem[]) line.setSelectBtn(selected.includes(line.couponInfo))
    selectPage(this.payCom, 'ctrl', usesCoupons)
    this.txtPay.text = couponsShopPrice
    // The saving can't exceed the price: three coupons of 20 for goods of 50 save 50, not 60. With
    // no coupon chosen the field shows the full price.
    this.txtSave.text = usesCoupons ? this.price - couponsShopPrice : this.price
    this.btnNoUse.selected = !usesCoupons
  }

  private onClickItem({ couponInfo }: SelectCouponsItem): void {
    const reason = this.choice.toggle(couponInfo)
    if (reason) Toasts.show(reason)
    // Runs after a refusal too, so that the tapped row is marked by the choice and not by the tap.
    this.setCostPrice()
  }

  @Click('btnNoUse')
  onNoUse(): void {
    this.choice.selected = []
    this.setCostPrice()
  }

  @Click('btnSure')
  onSure(): void {
    const coupons = this.choice.selected.map(({ itemInfo }) => itemInfo)
    // Comes before onCancel, which sets `buyCb` to null. Without coupons the callback gets no
    // argument rather than an empty list.
    if (coupons.length > 0) this.buyCb?.apply(coupons)
    else this.buyCb?.apply()
    this.onCancel()
  }

  @Click('btnCancel')
  onCancel(): void {
    this.buyCb = null
    ModuleMgr.closeModule(UIDefine.SelectCoupons)
  }
}
