import type { BuyId } from '#common/ChannelFun'
import { ChannelFun } from '#common/ChannelFun'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { CMD } from '#net/CMD'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'

/** An order, as the game box wants it. */
export interface PayParam {
  productId: string
  uid: string
  productName: string | undefined
  price: string
  buyID: BuyId
  /** Comes back to the game's servers with the payment. */
  mark: string
}

export function genPayParam(productID: number, price: number, buyID: BuyId): PayParam {
  const productName = ShopRMBConfig.inst.getTypeData(productID)?.name
  return { productId: String(productID), uid: GlobalValue.userInfo.uid, productName, price: String(price), buyID, mark: `${productID}_${buyID}` }
}

/** For channels whose deliveries are not pushed. */
export function askPaidGoods(): void {
  CMD.instance.showPaySucBonus((reply) => {
    if (reply.code !== 0) return
    const { bonus, productInfo } = reply.data ?? {}
    if (bonus) PlayerHandler.instance.onMsgBouns(bonus)
    if (productInfo) ChannelFun.paySuc?.(productInfo.productID, productInfo.price)
    MVCMgr.facade.sendNotification(MainNotes.PAY_SUCC, { data: reply })
  })
}
