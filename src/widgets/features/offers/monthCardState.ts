import { DateUtil } from '#common/DateUtil'
import { GlobalValue } from '#common/GlobalValue'
import type { MonthCardTypeData } from '#tables/readers/MonthCardConfig'

export interface CardState {
  daysLeft: number
  claimsLeft: number
  isClaimedToday: boolean
}

/** Read from the fields of the player's record that the card's row names. */
export function monthCardState({ fileName, rewardCntFileName, rewardFileName }: MonthCardTypeData): CardState {
  const field = (name: string) => Number(Reflect.get(GlobalValue.userInfo, name)) || 0
  return { daysLeft: DateUtil.daysLeft(field(fileName)), claimsLeft: field(rewardCntFileName), isClaimedToday: field(rewardFileName) === 1 }
}
