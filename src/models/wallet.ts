/** Whether the player's money is enough, and what he is shown when it isn't. The server decides, and takes it. */
import type { MoneyName, MoneyType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'

/** The code with which the server refuses a purchase for too little money. */
export const TOO_POOR = 1

/** The currencies that the player's record counts. */
export type Money = keyof typeof MoneyName

export function canAfford(currency: Money, price: number): boolean {
  return (GlobalValue.userInfo[currency] ?? 0) >= price
}

/** Tells the player that he has too little of a currency and leads to the shop. In a battle this is only a toast. */
export function offerMore(currency: `${MoneyType}`): MyAlertWindow | null {
  return GameTextTipsMgr.getInstance().createNoMoneyAlert(currency as MoneyType)
}

export function payOrOfferMore(currency: Money, price: number, pay: () => unknown): void {
  if (canAfford(currency, price)) pay()
  else offerMore(currency)
}
