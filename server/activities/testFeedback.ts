/** One reward for the testers, within their own days. */

import { ActivityId } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { ActivityRules } from '#server/PlayerActivity'

export default {
  id: ActivityId.TestFeedback,
  // The days count from the creation of this player's record: with `keepDays` 2 it ends 172800
  // seconds later.
  createRecord: ({ game, args }) => ({ time: game.seconds + args.keepDays * DAY_SECONDS, flag: 0 }),
  opers: {
    // At the very second of `time` it is already too late.
    getReward: (activity) =>
      activity.claim({ isReached: activity.game.seconds < activity.record.time, isClaimed: activity.record.flag }, activity.args.bonus, { flag: 1 }),
  },
} satisfies ActivityRules<{ time: number; flag: number }>
