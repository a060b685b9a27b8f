/** Two packages for a first recharge, one a day. */
import { ActivityId } from '#common/define/Enums'
import { refuse } from '#server/answers'
import { midnightBefore } from '#server/days'
import type { ActivityRules } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'

interface Fields {
  /** Yuan so far. */
  value: number
  /** A bit for each package that is taken. */
  flag: number
  /** Time of the last claim. */
  time: number
}

export default {
  id: ActivityId.FirstCharge,
  createRecord: () => ({ value: 0, flag: 0, time: 0 }),

  onEvent(activity, { type, count }) {
    if (type === 'recharge') activity.update({ value: activity.record.value + count })
  },

  opers: {
    getReward(activity, { index = 0 }) {
      const { record, args, game } = activity
      const bit = 1 << (index - 1)
      const isClaimed = record.flag & bit
      if (!isClaimed && record.time >= midnightBefore(game.seconds)) return refuse('请明天再来领取哦')
      const state = { isReached: record.value >= args.maxValue, isClaimed }
      return activity.claim(state, entryOf(args.bonus, index - 1), { flag: record.flag | bit, time: game.seconds })
    },
  },
} satisfies ActivityRules<Fields>
