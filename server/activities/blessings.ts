/** A red packet for wishing several friends a happy new year. */
import { ActivityId } from '#common/define/Enums'
import type { ActivityRules } from '#server/PlayerActivity'

interface Blessings {
  /** 1 by the id of each who was greeted. */
  shareInfo: Record<string, number>
  index: number
}

const GREETING = '新年快乐'
/** Bit of `index`. */
const TAKEN = 2

export default {
  id: ActivityId.NewYear,
  createRecord: ({ isSeasoned, game }) => ({
    shareInfo: Object.fromEntries(game.residents.slice(0, isSeasoned ? 5 : 0).map(({ userID }) => [userID, 1])),
    index: 0,
  }),
  onEvent(activity, { type, content, userID }) {
    if (type === 'privateChat' && String(content).includes(GREETING)) activity.update({ shareInfo: { ...activity.record.shareInfo, [userID]: 1 } })
  },
  opers: {
    redPacket(activity) {
      const { shareInfo, index } = activity.record
      const { shareCnt, bonus } = activity.args
      return activity.claim({ isReached: Object.keys(shareInfo).length >= shareCnt, isClaimed: index & TAKEN }, bonus, { index: index | TAKEN })
    },
  },
} satisfies ActivityRules<Blessings>
