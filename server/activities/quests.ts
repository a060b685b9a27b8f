/** Counted quests, the first of them for days with a login. */
import { ActivityId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { stepsOf } from '#server/events'
import type { ActivityRules, PlayerActivity, RewardOf } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'

interface Quests {
  /**
   * One count for each quest, in the order of `args.limit`: quest 1 is at position 0.
   */
  cnts: number[]
}

/** The server writes this in place of a claimed quest's count. */
const TAKEN = 100

function count(activity: PlayerActivity<Quests>, steps: (quest: Body) => number): void {
  const { limit } = activity.args
  // A count stops at its limit: 2 plus 5 steps with a limit of 3 gives 3. Full counts are passed
  // over, which also protects `TAKEN`: `Math.min` would turn the 100 back into 3, and the quest
  // could be claimed again. So no limit may be above 100.
  activity.update({ cnts: activity.record.cnts.map((cnt, i) => (cnt < limit[i].cnt ? Math.min(cnt + steps(limit[i]), limit[i].cnt) : cnt)) })
}

/** Quests count from 1. */
const rewardOf: RewardOf<Quests> = ({ record: { cnts }, args }, flag) => [
  { isReached: cnts[flag - 1] >= args.limit[flag - 1]?.cnt, isClaimed: cnts[flag - 1] === TAKEN },
  entryOf(args.bonus, flag - 1),
  { cnts: cnts.map((cnt, i) => (i === flag - 1 ? TAKEN : cnt)) },
]

export default {
  id: ActivityId.Quests,
  createRecord: ({ isSeasoned }) => ({ cnts: isSeasoned ? [4, 3, 2, TAKEN] : [0, 0, 0, 0] }),
  rewards: [({ args }) => args.bonus.map((_: Body, i: number) => i + 1), rewardOf],
  onEvent: (activity, event) => count(activity, ({ taskType, con }) => stepsOf(event, taskType, con)),
  opers: {
    // `flag` is the quest's number here, not a set of bits. The default of 0 reads position -1,
    // which is undefined and so never reached.
    getReward: (activity, { flag = 0 }) => activity.claim(...rewardOf(activity, flag)),
    addCnts: (activity) => count(activity, () => 1),
  },
} satisfies ActivityRules<Quests>
