/** Checks whether the player has enough money for a purchase, and offers the shop if not. The server checks again and charges the price. */
import type { MoneyName, MoneyType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'

/** The server's error code for too little money. */
export const TOO_POOR = 1

/** The currencies that the player's record counts. */
export type Money = keyof typeof MoneyName

export function canAfford(currency: Money, price: number): boolean {
  return (GlobalValue.userInfo[currency] ?? 0) >= price
}

/** Says that the player has too little of a currency and offers to open the shop. In a battle it only shows a toast, and an alert without a way to the shop while that currency isn't sold. */
export function offerMore(currency: `${MoneyType}`): MyAlertWindow | null {
  return GameTextTipsMgr.getInstance().createNoMoneyAlert(currency as MoneyType)
}

/** Whether the player has to wait, because what he owns still contains what he has just spent. He is told. To be asked before a price is worked out from that. */
export function isStillPaying(): boolean {
  const isPaying = CMD.instance.isSpending()
  if (isPaying) Toasts.show('上一笔还在确认，请稍候')
  return isPaying
}

export function payOrOfferMore(currency: Money, price: number, pay: () => unknown): void {
  if (canAfford(currency, price)) pay()
  else offerMore(currency)
}
