import { ChannelFun } from '#common/ChannelFun'
import { FullViewLoading, LoadingViewType } from '#framework/load/FullViewLoading'
import { Debounce } from '#framework/ui/Debounce'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiObject } from '#platform/ui/FuiObject'
import { CommConfig } from '#tables/readers/CommConfig'

const PAY_MARK = 'pay'
/** The `sellType` that is paid with real money. */
const REAL_MONEY = 1

/** Whether an order buys something or renews a card that the player has. The numbers are the server's. */
export enum BuyType {
  BUY = 1,
  RENEW,
}

/** The real-money orders of one screen. A purchase is done only when `PAY_SUCC` arrives. */
export class RmbPurchase {
  private readonly taps = new Debounce(CommConfig.inst.buyCD * 1000)

  /** `screen` takes no touches while an order is under way. */
  constructor(private readonly screen: FuiObject) {}

  /** Ignored during the cool-down. */
  buy(productID: number): void {
    if (this.acceptTap()) this.order(productID)
  }

  /** Whether a tap counts: the cool-down must be over, and then begins again. */
  acceptTap(): boolean {
    return this.taps.accepts()
  }

  /** Has the server open an order, and hands that to the platform's payment. */
  order(productID: number, buyType = BuyType.BUY): void {
    this.screen.touchable = false
    FullViewLoading.showLoading(PAY_MARK, '正在支付', LoadingViewType.TINY)
    CMD.instance.RMBbuy(
      productID,
      1,
      REAL_MONEY,
      (reply) => {
        FullViewLoading.closeLoading(PAY_MARK)
        if (!this.screen.isDisposed) this.screen.touchable = true
        if (isAccepted(reply)) ChannelFun.openPay(reply.data.productID, reply.data.price, reply.data.buyID)
      },
      buyType,
    )
  }
}
