/*
 * Shows one offer of the pass's exchange and starts its purchase. setExchItem fills the card from
 * a table row, and the offer getter decides whether it is open, locked or limited, both for the
 * display and for a press on the button. A purchase goes through a dialog, and the request is sent
 * only when the player confirms there. The card stores nothing but the row; the number already
 * bought is read from the shared pass model at each use.
 */
import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType, BundleDefine, ItemId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import { isStillPaying } from '#models/wallet'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { tagged } from '#platform/ui/text/Tagged'
import { PassCheckHandler } from '#session/handlers/PassCheckHandler'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { PassCheckExchangeTypeData } from '#tables/readers/PassCheckExchangeConfig'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** Pages of "typeC". */
enum OfferPage {
  /**
   * The numbers are passed to selectPage, so their order must match the pages of the component.
   */
  OPEN,
  LOCKED,
  LIMITED,
}

const SOLD_OUT = '该物品已达兑换上限'

/** In the middle of the holder, which may have no size. */
export function showItemPicture(holder: FuiComponent, bundle: BundleDefine, itemId: number, scale: number): void {
  showPicture(holder, bundle, ItemConfig.inst.getTypeData(itemId)?.icon).setImageScale(scale)
}

export class PassCheckExchItem extends MyFuiComponent {
  private imgPos!: FuiComponent
  private btnBuy!: FuiButton
  private goods!: PassCheckExchangeTypeData

  private get boughtCount(): number {
    // No entry for these goods means that none have been bought.
    return PassCheckModel.inst.pass.exchangeLimit?.[this.goods.id] ?? 0
  }

  private get offer(): OfferPage {
    // The lock is tested first, so an advanced offer stays locked without the advanced pass, even
    // if it has a limit too.
    if (this.goods.advance && !PassCheckModel.inst.pass.adv) return OfferPage.LOCKED
    return this.goods.exchangeLimitAmount > 0 ? OfferPage.LIMITED : OfferPage.OPEN
  }

  setExchItem(goods: PassCheckExchangeTypeData): void {
    this.goods = goods
    this.getChild('txtTitle').text = goods.name
    this.getChild('limitLabel').text = tagged`限购:[color=#FFFFFF]${this.boughtCount}[/color][color=#DCA30C]/${goods.exchangeLimitAmount}[/color]`
    this.btnBuy.title = String(goods.exchangeCostAmount)
    showItemPicture(this.imgPos, BundleDefine.ITEM_BIG_ICON, goods.exchangeItemId, 0.7)
    showItemPicture(this.btnBuy.getChild('box'), BundleDefine.ITEM_ICON, ItemId.PASS_CHECK_QUAN, 0.5)
    selectPage(this, 'typeC', this.offer)
    // Locked offers and those without a limit get page 0, whatever their limitOrderId is.
    selectPage(this, 'ctrlState', this.offer === OfferPage.LIMITED ? goods.limitOrderId : 0)
  }

  @Click('btnSellOut')
  onSoldOut(): void {
    Toasts.show(SOLD_OUT)
  }

  @Click('btnBuy')
  onBuy(): void {
    const { id, exchangeItemId, exchangeCostItemId, exchangeItemAmount, exchangeCostAmount, exchangeLimitAmount, isBatch, limitOrderId } = this.goods
    // Called when the dialog is answered. Without a chosen number a single exchange is requested.
    const answered = (button: AlertBtnType, { num = 1 }: { num?: number } = {}) => {
      if (button !== AlertBtnType.SURE) return
      if (MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.PASS_CHECK_QUAN) < exchangeCostAmount) Toasts.show('通行券数量不足，无法兑换哦')
      else PassCheckHandler.instance.cmdExchange(id, num)
    }
    // With a limit of 5 and 2 bought, 3 are left. An offer without a limit passes 0.
    const left = exchangeLimitAmount > 0 ? exchangeLimitAmount - this.boughtCount : 0
    // The order decides which message appears: a locked offer tells how to unlock it, even if it
    // is sold out as well. The dialog opens only when neither applies and isStillPaying is false.
    if (this.offer === OfferPage.LOCKED) Toasts.show('购买进阶通行证后解锁兑换')
    else if (limitOrderId) Toasts.show(SOLD_OUT)
    else if (!isStillPaying())
      GameTextTipsMgr.getInstance().createExchWindow(
        exchangeItemId,
        exchangeCostItemId,
        exchangeItemAmount,
        exchangeCostAmount,
        left,
        isBatch,
        new CallBackVo(answered),
      )
  }
}
