import { LogId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { CMD } from '#net/CMD'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { showNamedRewards } from '#widgets/features/offers/showNamedRewards'
import { RmbPurchase } from '#widgets/features/shop/RmbPurchase'

export const ONE_YUAN_PRODUCT = 9
/** The module's number in the statistics of the lobby's icons. */
const ICON = 4

/** A small pack for one yuan. */
export class OneRmbWindow extends ActivityPage {
  private lstGoods!: FuiList
  private btnBuy!: FuiObject
  private readonly purchase = new RmbPurchase(this)

  override onStartUp(): void {
    const product = ShopRMBConfig.inst.getTypeData(ONE_YUAN_PRODUCT)
    CMD.instance.operlog(LogId.Log_3702)
    CMD.instance.staticsIcon(ICON)
    showNamedRewards(this.lstGoods, { emoney: product?.emoney, ...product?.extra_bonus })
    super.onStartUp()
  }

  protected refresh(): void {
    this.btnBuy.visible = ShopRMBConfig.inst.canBuyLimitItem(ONE_YUAN_PRODUCT)
  }

  @Click('btnBuy')
  onBuy(): void {
    if (!this.purchase.acceptTap()) return
    CMD.instance.operlog(LogId.Log_3709)
    this.purchase.order(ONE_YUAN_PRODUCT)
  }

  $PAY_SUCC(body?: { data?: { productID?: number } }): void {
    if (Number(body?.data?.productID) !== ONE_YUAN_PRODUCT) return
    this.btnBuy.visible = false
    MVCMgr.facade.sendNotification('CLOSE_ACTIVITY_CENTER', {})
  }
}
