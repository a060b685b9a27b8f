/** Two packages for a first recharge, one a day. */
import { ActivityId } from '#common/define/Enums'
import { refuse } from '#server/answers'
import { midnightBefore } from '#server/days'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'
import { entryOf, keepTimePast } from '#server/PlayerActivity'

interface Fields {
  /** Yuan so far. */
  value: number
  /** A bit for each package that is taken. */
  flag: number
  /** Time of the last claim. */
  time: number
}

/**
 * Packages count from 1 while bits and `args.bonus` count from 0, hence the `index - 1`: package 2
 * has the bit 1 << 1 = 2, and claiming it after package 1 turns the flag from 1 into 3. Both
 * packages need the same sum, `maxValue`.
 */
const packageOf: RewardOf<Fields> = ({ args, record: { value, flag }, game }, index) => {
  const bit = 1 << (index - 1)
  return [{ isReached: value >= args.maxValue, isClaimed: flag & bit }, entryOf(args.bonus, index - 1), { flag: flag | bit, time: game.seconds }]
}

export default {
  id: ActivityId.FirstCharge,
  createRecord: () => ({ value: 0, flag: 0, time: 0 }),
  rewards: [() => [1, 2], packageOf],
  refresh: keepTimePast,

  onEvent(activity, { type, count }) {
    if (type === 'recharge') activity.update({ value: activity.record.value + count })
  },

  opers: {
    getReward(activity, { index = 0 }) {
      const reward = packageOf(activity, index)
      const [{ isClaimed }] = reward
      // A claimed package skips this test, so that `claim` answers for it instead of a promise for
      // tomorrow. The initial time of 0 lies before any midnight, so it holds nobody back.
      if (!isClaimed && activity.record.time >= midnightBefore(activity.game.seconds)) return refuse('请明天再来领取哦')
      return activity.claim(...reward)
    },
  },
} satisfies ActivityRules<Fields>
