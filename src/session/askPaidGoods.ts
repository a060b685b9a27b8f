import { ChannelFun } from '#common/ChannelFun'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { CMD } from '#net/CMD'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

/** Asks for goods that were paid for but not received: some channels send no push, and the client may have been offline. */
export function askPaidGoods(): void {
  CMD.instance.showPaySucBonus((reply) => {
    if (reply.code || !reply.data) return
    const { bonus, productInfo } = reply.data
    PlayerHandler.instance.onMsgBouns(bonus)
    if (productInfo) ChannelFun.paySuc?.(productInfo.productID, productInfo.price)
    MVCMgr.facade.sendNotification(MainNotes.PAY_SUCC, { data: reply })
  })
}
