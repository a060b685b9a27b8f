import { CallBackVo } from '#common/CallBackVo'
import type { MoneyType } from '#common/define/Enums'
import { AlertBtnType, GiftGoodsType } from '#common/define/Enums'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import { isStillPaying, offerMore, TOO_POOR } from '#models/wallet'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import { Tagged } from '#platform/ui/text/Tagged'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { openGiftBag } from '#widgets/features/items/giftBags'

const MAX_PER_PURCHASE = 99

interface Purchase {
  shopID: number
  moneyType: `${MoneyType}`
  gotoRecharge: boolean
}

/** Buys goods of the shop table, for every screen. The server checks the balance. */
export class StoreMgr {
  private static _inst: StoreMgr | undefined

  static get inst(): StoreMgr {
    StoreMgr._inst ??= new StoreMgr()
    return StoreMgr._inst
  }

  /** With `gotoRecharge`, too little money leads to the shop; without it there is only a toast. */
  buyItem(shopID: number, gotoRecharge = true): void {
    const goods = ShopConfig.inst.getTypeData(shopID)
    if (!goods || isStillPaying()) return
    const { goodsType, showPrice, showCurrencyType, isBatch } = goods
    if (!ShopConfig.inst.canBuyLimitItem(shopID)) Toasts.show('今天购买次数已用完，请明天再来哦')
    else if (GiftGoodsType.includes(goodsType)) openGiftBag(goods)
    else {
      const purchase: Purchase = { shopID, moneyType: showCurrencyType, gotoRecharge }
      const answered = new CallBackVo(this.onBuyWindowCallback, this, purchase)
      GameTextTipsMgr.getInstance().createBuyWindow(showPrice, showCurrencyType, goods, answered, isBatch ? MAX_PER_PURCHASE : 1)
    }
  }

  private onBuyWindowCallback(button: AlertBtnType, { num = 1, customArg }: { num?: number; customArg: Purchase }): void {
    const { shopID, moneyType, gotoRecharge } = customArg
    if (button === AlertBtnType.SURE) CMD.instance.shopBuy(shopID, num, moneyType, (reply) => this.handleBuyRes(reply, moneyType, gotoRecharge), gotoRecharge)
  }

  /** Only tells the player if he has too little money; goods and balances arrive as pushes. */
  handleBuyRes({ code }: Reply, priceType: `${MoneyType}`, gotoRecharge = true): void {
    if (code !== TOO_POOR) return
    if (gotoRecharge) offerMore(priceType)
    else Toasts.show(Tagged.of(CommStrConfig.inst.getNoMoneyTip(priceType, false)))
  }
}
