/*
 * Shows one thing that vouchers can pay for and carries out the purchase. `setData` keeps the
 * goods and sets the button and the page of "by". `onTicket` checks the buy type and the vouchers
 * again, as both may have changed since, then asks for confirmation and calls `pay`. The exchange
 * for emoney is recognised by being the object `EXCHANGE` itself, not by its id, and it has a
 * request of its own.
 */
import { ItemId, MultiplePayId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiObject } from '#platform/ui/FuiObject'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { MonthCardConfig } from '#tables/readers/MonthCardConfig'
import type { ShopRMBTypeData } from '#tables/readers/ShopRMBConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { monthCardState } from '#widgets/features/offers/monthCardState'
import { BuyType } from '#widgets/features/shop/RmbPurchase'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export type VoucherGoods = Pick<ShopRMBTypeData, 'id' | 'name' | 'diYongJin'> & { limitTimes?: number }

/** Not a product of the shop: one voucher is exchanged for emoney. */
export const EXCHANGE: VoucherGoods = { id: 0, name: '10珠玉', diYongJin: 1 }

const ADVANCED_PASS = 10
/** The server's numbers for paying with vouchers: of an order, and of the exchange. */
const SELL_TYPE = 2
const MONEY_TYPE = 4

/** Pages of "by". */
enum PayPage {
  NotPossible,
  Possible,
  TooFewVouchers,
}

/** undefined: it can't be bought now. */
function buyTypeOf(id: number): BuyType | undefined {
  // The pass has no renewal: once the player has it, it can't be bought.
  if (id === ADVANCED_PASS) return GlobalValue.userInfo.passCheck.adv === 1 ? undefined : BuyType.BUY
  const card = MonthCardConfig.inst.getTypeData(id, false)
  const left = card ? monthCardState(card).claimsLeft : 0
  if (!card || left <= 0) return BuyType.BUY
  // For a card of 30 days, 0 claims left means BUY and 12 left means RENEW. With 30 left the
  // result is undefined, because no day of the card is used up yet. Products that aren't cards
  // have already returned BUY.
  return left < card.day ? BuyType.RENEW : undefined
}

export function vouchersHeld(): number {
  return MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.RMB_TICKET)
}

/** A product that the player can buy with vouchers. */
export class RmbTicketItem extends MyFuiComponent {
  private ticketLab!: FuiObject
  private txtName?: FuiObject
  private btnTicket!: FuiObject
  private goods = EXCHANGE

  setData(goods: VoucherGoods): void {
    const { id, name, diYongJin } = goods
    // The exchange isn't in the shop's table, so it skips both checks. A copy of `EXCHANGE` would
    // not pass here, since objects are compared by identity.
    const isOffered = goods === EXCHANGE || (ShopRMBConfig.inst.canBuyLimitItem(id) && buyTypeOf(id) !== undefined)
    this.goods = goods
    this.ticketLab.text = diYongJin
    if (this.txtName) this.txtName.text = name
    // Disabled only if the product is offered but costs too much, such as 5 vouchers when the
    // player holds 3.
    this.btnTicket.enabled = !isOffered || diYongJin <= vouchersHeld()
    selectPageIfThere(this, 'type', id)
    // Reads `enabled` to tell the last two pages apart, so the button must be set before this.
    selectPage(this, 'by', !isOffered ? PayPage.NotPossible : this.btnTicket.enabled ? PayPage.Possible : PayPage.TooFewVouchers)
  }

  @Click('btnTicket')
  onTicket(): void {
    // Kept for the whole purchase, so the player pays for what the question named, even if the row
    // shows other goods by the time he confirms.
    const goods = this.goods
    const buyType = buyTypeOf(goods.id)
    const request = `buy ${goods.id}`
    // While the same purchase is running, another press does nothing and doesn't open the question
    // again.
    if (this.isUnderWay(request)) return
    if (buyType === undefined) Toasts.show('无法购买')
    else if (vouchersHeld() < goods.diYongJin) Toasts.show('抵用金不足，无法购买')
    else askSure(`确认花费${goods.diYongJin}抵用金兑换${goods.name}？`, () => this.guarded(request, () => this.pay(goods, buyType)))
  }

  private async pay(goods: VoucherGoods, buyType: BuyType): Promise<void> {
    // The exchange ends here: it places no order in the shop and leaves the row's page as it is.
    if (goods === EXCHANGE) {
      await PlayerHandler.instance.multiplePay({ id: MultiplePayId.diYongJin, amount: 1, moneyType: MONEY_TYPE })
      return
    }
    const isOrdered = await isAccepted((answered) => CMD.instance.RMBbuy(goods.id, 1, SELL_TYPE, answered, buyType))
    // Goods with a limit of one are used up by this order, so the row shows that at once. It must
    // still exist and show the same goods, or the page would be changed for another product.
    if (isOrdered && goods.limitTimes === 1 && !this.isDisposed && this.goods === goods) selectPage(this, 'by', PayPage.NotPossible)
  }
}
