/** Gifts that the bag lacks are bought as they are sent. */

import type { MoneyType } from '#common/define/Enums'
import { ItemId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { askSure } from '#session/askSure'
import type { GiftTypeData } from '#tables/readers/GiftConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'

const CURRENCY_ITEMS: Readonly<Record<string, ItemId>> = { money: ItemId.MONEY, smoney: ItemId.SMONEY, emoney: ItemId.EMONEY }

export function missingOf(gift: GiftTypeData, count: number): number {
  return Math.max(0, count - MVCMgr.itemProxy.getItemTotalAmount(gift.itemID))
}

export function canAfford({ costType, costValue }: GiftTypeData, missing: number): boolean {
  return (GlobalValue.userInfo[costType as 'money' | 'smoney' | 'emoney'] ?? 0) >= missing * costValue
}

/** Asks first when something has to be paid. */
export function confirmGift(gift: GiftTypeData, count: number, send: () => void): void {
  const missing = missingOf(gift, count)
  if (missing === 0) {
    send()
    return
  }
  const currency = ItemConfig.inst.getTypeData(CURRENCY_ITEMS[gift.costType])?.name ?? ''
  askSure(`确定花费${currency}${missing * gift.costValue}\n购买[color=#FFA020]${gift.name}[/color]X${missing}吗？`, () =>
    canAfford(gift, missing) ? send() : GameTextTipsMgr.getInstance().createNoMoneyAlert(gift.costType as MoneyType),
  )
}
