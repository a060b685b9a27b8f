/** Gifts that the bag lacks are bought as they are sent. */

import { ItemId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { askSure } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { Money } from '#models/wallet'
import { isStillPaying, payOrOfferMore } from '#models/wallet'
import { tagged } from '#platform/ui/text/Tagged'
import type { GiftTypeData } from '#tables/readers/GiftConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'

const CURRENCY_ITEMS: Readonly<Record<string, ItemId>> = { money: ItemId.MONEY, smoney: ItemId.SMONEY, emoney: ItemId.EMONEY }

export function missingOf(gift: GiftTypeData, count: number): number {
  return Math.max(0, count - MVCMgr.itemProxy.getCanItemTotalAmount(gift.itemID))
}

/** Asks first when something has to be paid. Returns the question, which the caller disposes when its screen closes. */
export function confirmGift(gift: GiftTypeData, count: number, send: () => void): MyAlertWindow | undefined {
  const missing = missingOf(gift, count)
  if (missing < count && isStillPaying()) return undefined
  if (missing === 0) {
    send()
    return undefined
  }
  const price = missing * gift.costValue
  const currency = ItemConfig.inst.getTypeData(CURRENCY_ITEMS[gift.costType])?.name ?? ''
  const question = tagged`确定花费${currency}${price}\n购买[color=#FFA020]${gift.name}[/color]X${missing}吗？`
  return askSure(question, () => payOrOfferMore(gift.costType as Money, price, send))
}
