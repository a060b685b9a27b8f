import { GlobalValue } from '#common/GlobalValue'
import { CreditConfig } from '#tables/readers/CreditConfig'

/** Whether the player has enough credit to team up. A server may leave out the score of others, and that speaks against nobody. */
export function hasCredit({ creditScore = Number.POSITIVE_INFINITY }: { creditScore?: number }): boolean {
  return creditScore >= CreditConfig.inst.matchLimit
}

/** Why credit forbids to invite that player, if it does. */
export function creditObstacle(other: { creditScore?: number }): string | undefined {
  if (!hasCredit(GlobalValue.userInfo)) return `你的信誉分<${CreditConfig.inst.matchLimit}分，无法邀请`
  return hasCredit(other) ? undefined : '对方信誉分过低，无法邀请'
}
