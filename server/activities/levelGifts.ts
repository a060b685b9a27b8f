/** Gifts by the highest role level, and packs to buy once. */
import { ActivityId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'
import { beginOwnDays, entryOf } from '#server/PlayerActivity'

interface LevelGifts {
  endTime: number
  /** 1 by index. */
  reward: Record<number, number>
  /**
   * 1 by index, as in `reward`, but for the packs in `buyInfo`. The two lists are numbered
   * separately.
   */
  isBuy: Record<number, number>
}

const giftOf: RewardOf<LevelGifts> = ({ args, player, record: { reward } }, index) => {
  // For an index outside the list the gift is undefined, and comparing a level with undefined is
  // false, so the state is not reached.
  const gift = entryOf<Body>(args.freeInfo, index)
  const state = { isReached: player.userInfo.maxRoleLevel >= gift?.freeLevel, isClaimed: reward[index] }
  return [state, gift?.freeBonus, { reward: { ...reward, [index]: 1 } }]
}

export default {
  id: ActivityId.LevelGifts,
  // Indexes begin at 0, so { 0: 1 } marks the first gift as taken.
  createRecord: ({ isSeasoned }): LevelGifts => ({ endTime: 0, reward: isSeasoned ? { 0: 1 } : {}, isBuy: {} }),
  rewards: [({ args }) => [...args.freeInfo.keys()], giftOf],
  refresh: beginOwnDays,
  opers: {
    getFreeBonus: (activity, { index = 0 }) => activity.claim(...giftOf(activity, index)),
    buy(activity, { index = 0 }) {
      const { isBuy } = activity.record
      const pack = entryOf<Body>(activity.args.buyInfo, index)
      if (!pack) return refuse('该礼包不存在')
      if (isBuy[index]) return refuse('已达到购买上限')
      // The mark goes along with the price instead of being written beforehand, since it isn't
      // known here whether the player can pay. The spread keeps the marks of the other packs.
      return activity.sell(pack.costType, pack.costValue, pack.bonus, { isBuy: { ...isBuy, [index]: 1 } })
    },
  },
} satisfies ActivityRules<LevelGifts>
