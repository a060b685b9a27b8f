import { GlobalValue } from '#common/GlobalValue'
import { ActivityDefine } from '#models/activity/ActivityDefine'
import type { MonthCardTypeData } from '#tables/readers/MonthCardConfig'

export interface CardState {
  daysLeft: number
  claimsLeft: number
  isClaimedToday: boolean
}

/** The card's row names the fields of the player's record that keep it. */
export function cardOf({ fileName, rewardCntFileName, rewardFileName }: MonthCardTypeData): CardState {
  const field = (name: string) => Number(Reflect.get(GlobalValue.userInfo, name)) || 0
  return { daysLeft: ActivityDefine.getDayByTimeStamp(field(fileName)), claimsLeft: field(rewardCntFileName), isClaimedToday: field(rewardFileName) === 1 }
}
