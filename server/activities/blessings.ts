/** A red packet for wishing several friends a happy new year. */
import { ActivityId } from '#common/define/Enums'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'

interface Blessings {
  /** 1 by the id of each who was greeted. */
  shareInfo: Record<string, number>
  index: number
}

const GREETING = '新年快乐'
/** Bit of `index`. */
const TAKEN = 2

const redPacketOf: RewardOf<Blessings> = ({ args: { shareCnt, bonus }, record: { shareInfo, index } }) => [
  { isReached: Object.keys(shareInfo).length >= shareCnt, isClaimed: index & TAKEN },
  bonus,
  { index: index | TAKEN },
]

export default {
  id: ActivityId.NewYear,
  createRecord: ({ isSeasoned, game }) => ({
    shareInfo: Object.fromEntries(game.residents.slice(0, isSeasoned ? 5 : 0).map(({ userID }) => [userID, 1])),
    index: 0,
  }),
  rewards: [() => [1], redPacketOf],
  onEvent(activity, { type, content, userID }) {
    if (type === 'privateChat' && String(content).includes(GREETING)) activity.update({ shareInfo: { ...activity.record.shareInfo, [userID]: 1 } })
  },
  opers: {
    /** The client tells of each greeting, too. It counts when the line has been said. */
    share: () => {},
    redPacket: (activity) => activity.claim(...redPacketOf(activity, 1)),
  },
} satisfies ActivityRules<Blessings>
