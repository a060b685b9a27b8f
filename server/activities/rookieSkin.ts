/** A skin for wins in both camps within the player's own days. */
import { ActivityId } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'
import { beginOwnDays } from '#server/PlayerActivity'

interface RookieSkin {
  /** Wins as a human and as the ghost. */
  winCnt: number[]
  /**
   * 1 once the skin is claimed, 0 before.
   */
  flag: number
  endTime: number
}

/**
 * Each camp has its own goal, and a surplus in one doesn't make up for the other: if [5, 1] were
 * needed, [9, 0] would not do.
 */
const rewardOf: RewardOf<RookieSkin> = ({ args: { needWinCnt, bonus }, record: { winCnt, flag } }) => [
  { isReached: winCnt.every((wins, i) => wins >= needWinCnt[i]), isClaimed: flag },
  bonus,
  { flag: 1 },
]

export default {
  id: ActivityId.RookieSkin,
  createRecord: ({ isSeasoned }) => ({ winCnt: isSeasoned ? [5, 1] : [0, 0], flag: 0, endTime: 0 }),
  rewards: [() => [1], rewardOf],
  refresh: beginOwnDays,
  onEvent(activity, { type, result, roleType }) {
    // Positions count from 0 and role types from 1, so a win with role type 2 turns [3, 0] into
    // [3, 1]. Battles that weren't won change nothing.
    if (type === 'finishCombat' && result === BattleResult.WON)
      activity.update({ winCnt: activity.record.winCnt.map((wins, i) => wins + Number(i + 1 === roleType)) })
  },
  opers: {
    getReward: (activity) => activity.claim(...rewardOf(activity, 1)),
    setWinCnt: (activity, { winCnt }) => activity.update({ winCnt: [0, 1].map((i) => [winCnt ?? []].flat()[i] ?? 0) }),
  },
} satisfies ActivityRules<RookieSkin>
