/** A skin for wins in both camps within the player's own days. */
import { ActivityId } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import type { ActivityRules } from '#server/PlayerActivity'
import { renewWindow } from '#server/PlayerActivity'

interface RookieSkin {
  /** Wins as a human and as the ghost. */
  winCnt: number[]
  flag: number
  endTime: number
}

export default {
  id: ActivityId.RookieSkin,
  createRecord: ({ isSeasoned }) => ({ winCnt: isSeasoned ? [5, 1] : [0, 0], flag: 0, endTime: 0 }),
  refresh: renewWindow,
  onEvent(activity, { type, result, roleType }) {
    if (type === 'finishCombat' && result === BattleResult.WON)
      activity.update({ winCnt: activity.record.winCnt.map((wins, i) => wins + Number(i + 1 === roleType)) })
  },
  opers: {
    getReward(activity) {
      const { winCnt, flag } = activity.record
      const { needWinCnt, bonus } = activity.args
      return activity.claim({ isReached: winCnt.every((wins, i) => wins >= needWinCnt[i]), isClaimed: flag }, bonus, { flag: 1 })
    },
    setWinCnt: (activity, { winCnt }) => activity.update({ winCnt: [0, 1].map((i) => Number(winCnt?.[i]) || 0) }),
  },
} satisfies ActivityRules<RookieSkin>
