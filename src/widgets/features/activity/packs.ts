/** Packs that pages sell for a currency of the game. */
import type { Money } from '#models/wallet'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'

export interface Pack {
  costValue: number
  /** emoney unless given. */
  costType?: Money
  bonus: Bonus
}

/** "(内含：铜钱*100、改名卡)" */
export function contentsOf({ bonus }: Pack): string {
  const names = RewardUtil.analysisBonus(bonus).map(({ itemTypeData, amount }) => itemTypeData.itemName + (amount > 1 ? `*${amount}` : ''))
  return names.length > 0 ? `(内含：${names.join('、')})` : '(内含)'
}
