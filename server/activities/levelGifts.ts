/** Gifts by the highest role level, and packs to buy once. */
import { ActivityId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { ActivityRules } from '#server/PlayerActivity'
import { entryOf, renewWindow } from '#server/PlayerActivity'

interface LevelGifts {
  endTime: number
  /** 1 by index. */
  reward: Record<number, number>
  isBuy: Record<number, number>
}

export default {
  id: ActivityId.LevelGifts,
  createRecord: ({ isSeasoned }): LevelGifts => ({ endTime: 0, reward: isSeasoned ? { 0: 1 } : {}, isBuy: {} }),
  refresh: renewWindow,
  opers: {
    getFreeBonus(activity, { index }) {
      const { reward } = activity.record
      const gift = entryOf<Body>(activity.args.freeInfo, index)
      const state = { isReached: activity.player.userInfo.maxRoleLevel >= gift?.freeLevel, isClaimed: reward[index] }
      return activity.claim(state, gift?.freeBonus, { reward: { ...reward, [index]: 1 } })
    },
    buy(activity, { index }) {
      const { isBuy } = activity.record
      const pack = entryOf<Body>(activity.args.buyInfo, index)
      if (!pack) return refuse('该礼包不存在')
      if (isBuy[index]) return refuse('已达到购买上限')
      return activity.sell(pack.costType, pack.costValue, pack.bonus, { isBuy: { ...isBuy, [index]: 1 } })
    },
  },
} satisfies ActivityRules<LevelGifts>
