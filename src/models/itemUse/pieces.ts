/*
 * Decides what becomes of the pieces of a role or skin. Ownership is looked up first, then the
 * amount is compared with what the whole needs, which leads to an exchange, an offer to pay for
 * the rest, or the combination. Both offers consume pieces only after the player has agreed.
 */
import { ItemSubType, MoneyName } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { consume } from '#models/itemUse/helpers'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { payOrOfferMore } from '#models/wallet'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

/** Pieces are combined into their role or skin, or exchanged for money if the player owns it already. */
export async function usePieces(item: ItemInfo): Promise<void> {
  const { name = '', forever } = wholeOf(item.itemTypeData)
  // Tested before the amount, so even a full set is exchanged when the player has the role or skin
  // for ever.
  if (forever) offerMoney(item, name)
  else if (item.amount < item.itemTypeData.totalPiece) offerMissingPieces(item, name)
  else await consume(item, item.itemTypeData.totalPiece)
}

/**
 * Any sub-type but RolePiece is taken for a skin's pieces. `name` and `forever` are undefined when
 * the tables or the player's record lack an entry.
 */
export function wholeOf({ subType, useArg }: ItemTypeData): { name?: string; forever?: number } {
  const { roleProxy } = MVCMgr
  if (subType === ItemSubType.RolePiece)
    return { name: RoleConfig.inst.getTypeData(useArg?.roleID)?.name, forever: roleProxy.getRoleInfo(useArg?.roleID)?.forever }
  return { name: RoleSkinConfig.inst.getTypeData(useArg?.skinID)?.name, forever: roleProxy.getSkinInfo(useArg?.skinID)?.forever }
}

function offerMoney(item: ItemInfo, name: string): void {
  const { exchangeMoney, exchangeSmoney } = item.itemTypeData
  const worth = item.amount * Number(exchangeSmoney || exchangeMoney || 0)
  const currency = (exchangeMoney && MoneyName.money) || (exchangeSmoney && MoneyName.smoney) || ''
  askSure(`你已拥有${name}\n剩余碎片可兑换成${worth}${currency}，是否兑换？`, async () => {
    if (await consume(item, item.amount)) Toasts.show('兑换成功')
  })
}

/** Offers to pay for the missing pieces. The server charges the price. */
function offerMissingPieces(item: ItemInfo, name: string): void {
  const { totalPiece, precePriceType, preceExchPro, precePriceName } = item.itemTypeData
  if (!precePriceType || !preceExchPro) {
    Toasts.show('碎片不足，无法合成')
    return
  }
  // With 30 of 50 pieces at 2 each, the cost is (50 - 30) * 2 = 40.
  const cost = (totalPiece - item.amount) * preceExchPro
  // The currency is a key of `precePriceType`; `in` asks whether it is there, whatever its value.
  const currency = (['money', 'smoney'] as const).find((one) => one in precePriceType) ?? 'emoney'
  // Sends all pieces the player has, which are fewer than the whole needs. It runs when the money
  // suffices; otherwise nothing is consumed.
  askSure(`你拥有的${name}碎片不足\n是否花费${cost}${precePriceName}补足剩余的碎片？`, () => payOrOfferMore(currency, cost, () => consume(item, item.amount)))
}
