/** The two currencies with which the player can pay for new stock. */
import { Config } from '#common/Config'
import { AlertBtnType, ItemId, LogId, MoneyName, MultiplePayId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMarkedToday, markToday } from '#common/serverDays'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure, askWithTick } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { offerMore } from '#models/wallet'
import { CMD } from '#net/CMD'
import type { Answer } from '#net/reply'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { ShopBFHandler } from '#session/handlers/ShopBFHandler'
import { MultiplePayConfig } from '#tables/readers/MultiplePayConfig'
import { checkNoBuy, settings } from '#widgets/features/shop/binfen/stock'

export interface PaidRefresh {
  logId: LogId
  /** For `markToday`, if the player doesn't want to be asked again. */
  mark: string
  currencyName: string
  price(): number
  balance(): number
  showShortage(): void
  send(): Promise<Answer>
}

export const forEmoney: PaidRefresh = {
  logId: LogId.Log_3440,
  mark: 'BinfenRefresh1',
  currencyName: MoneyName.emoney,
  price: () => MultiplePayConfig.inst.getTypeData(MultiplePayId.stockRefresh)?.emoney ?? 0,
  balance: () => GlobalValue.userInfo.emoney,
  showShortage: () => offerMore('emoney'),
  send: () => PlayerHandler.instance.multiplePay({ id: MultiplePayId.stockRefresh, amount: 1 }),
}

export const forJingcui: PaidRefresh = {
  logId: LogId.Log_3441,
  mark: 'BinfenRefresh2',
  currencyName: '精粹',
  price: () => settings().refreshAmount,
  balance: () => MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.JING_CUI),
  showShortage() {
    const alert = askSure('精粹不足，无法刷新商城。', () => ModuleMgr.openModule(UIDefine.StoreTips, true, { type: 0 }))
    alert.setBtnText(AlertBtnType.SURE, '如何获得').setBtnText(AlertBtnType.CANCEL, '我知道了')
    if (Config.iosGameReview) alert.setButtons(AlertBtnType.CANCEL)
  },
  send: () => ShopBFHandler.instance.refresh(),
}

/** Calls `pay` when the player can afford the refresh and agrees, or has agreed for the whole day. */
export function offerRefresh(refresh: PaidRefresh, pay: () => void): void {
  CMD.instance.operlog(refresh.logId)
  if (refresh.balance() < refresh.price()) refresh.showShortage()
  else if (isMarkedToday(refresh.mark)) pay()
  else askToPay(refresh, pay)
}

/** New stock may come for nothing while the question is open. Then there is nothing to pay for. */
function askToPay(refresh: PaidRefresh, pay: () => void): void {
  const stockTime = () => GlobalValue.userInfo.shopBF?.freshTime
  const timeWhenAsked = stockTime()
  askWithTick(`是否消耗${refresh.price()}${refresh.currencyName}进行刷新？${checkNoBuy()}`, '今日不再提示', (isTicked) => {
    if (isTicked) markToday(refresh.mark)
    if (stockTime() === timeWhenAsked) pay()
    else Toasts.show('商品刚刚自动刷新过，没有扣费')
  })
}
