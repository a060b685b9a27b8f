/** Packs that pages sell for a currency of the game. */
import { MoneyType } from '#common/define/enums/shop'
import { GlobalValue } from '#common/GlobalValue'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'

export type PackCurrency = 'money' | 'smoney' | 'emoney'

export interface Pack {
  costValue: number
  /** emoney unless given. */
  costType?: PackCurrency
  bonus: Bonus
}

/** false: the player has too little, and is offered the shop. */
export function canPay({ costValue, costType = 'emoney' }: Omit<Pack, 'bonus'>): boolean {
  const isEnough = GlobalValue.userInfo[costType] >= costValue
  if (!isEnough) GameTextTipsMgr.getInstance().createNoMoneyAlert(MoneyType[costType])
  return isEnough
}

/** "(内含：铜钱*100、改名卡)" */
export function contentsOf({ bonus }: Pack): string {
  const names = RewardUtil.analysisBonus(bonus).map(({ itemTypeData, amount }) => itemTypeData.itemName + (amount > 1 ? `*${amount}` : ''))
  return names.length > 0 ? `(内含：${names.join('、')})` : '(内含)'
}
