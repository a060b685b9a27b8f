import { GlobalValue } from '#common/GlobalValue'
import { CreditConfig } from '#tables/readers/CreditConfig'

/** Whether a player has enough credit to team up. The server may leave out the score of others; then they have. */
export function hasCredit({ creditScore = Number.POSITIVE_INFINITY }: { creditScore?: number }): boolean {
  return creditScore >= CreditConfig.inst.matchLimit
}

/** Why that player can't be invited, if one of the two has too little credit. */
export function creditObstacle(other: { creditScore?: number }): string | undefined {
  if (!hasCredit(GlobalValue.userInfo)) return `你的信誉分<${CreditConfig.inst.matchLimit}分，无法邀请`
  return hasCredit(other) ? undefined : '对方信誉分过低，无法邀请'
}
