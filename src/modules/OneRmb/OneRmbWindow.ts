/*
 * Sells one limited product from an activity page. Opening the page is logged, refresh shows the
 * buy button while the limit allows a purchase, and a tap is passed on to RmbPurchase. The tap
 * alone changes nothing on the page: the button goes and the center is asked to close when the
 * PAY_SUCC note names this product.
 */
import { LogId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { GoodsCell } from '#modules/OneRmb/GoodsCell'
import { CMD } from '#net/CMD'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { RmbPurchase } from '#widgets/features/shop/RmbPurchase'

/**
 * Shared with the icon, so that both ask about the limit of the same product.
 */
export const ONE_YUAN_PRODUCT = 9
/** The module's number in the statistics of the lobby's icons. */
const ICON = 4

/** A small pack for one yuan. */
export class OneRmbWindow extends ActivityPage {
  private btnBuy!: FuiObject
  private btnClose!: FuiObject
  private readonly purchase = new RmbPurchase(this)

  protected override initComponents(): void {
    this.registerComponent('ItemBtn', GoodsCell)
  }

  /** A center has a button of its own, and would be left without a page. */
  protected override initView(): void {
    super.initView()
    this.btnClose.visible = this.centerDisplay
  }

  override onStartUp(): void {
    CMD.instance.operlog(LogId.Log_3702)
    CMD.instance.staticsIcon(ICON)
    super.onStartUp()
  }

  protected refresh(): void {
    this.btnBuy.visible = ShopRMBConfig.inst.canBuyLimitItem(ONE_YUAN_PRODUCT)
  }

  @Click('btnClose')
  onCloseButton(): void {
    this.closeWindow()
  }

  @Click('btnBuy')
  onBuy(): void {
    // Checked first, so that a refused tap is neither logged nor ordered.
    if (!this.purchase.acceptTap()) return
    CMD.instance.operlog(LogId.Log_3709)
    this.purchase.order(ONE_YUAN_PRODUCT)
  }

  $PAY_SUCC(body?: { data?: { productID?: number } }): void {
    // Successful payments for other products are ignored. A note without a body is too, because
    // Number(undefined) is NaN, which equals nothing.
    if (Number(body?.data?.productID) !== ONE_YUAN_PRODUCT) return
    this.btnBuy.visible = false
    MVCMgr.facade.sendNotification('CLOSE_ACTIVITY_CENTER', {})
  }
}
