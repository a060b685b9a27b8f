/** Counted quests, the first of them for days with a login. */
import { ActivityId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { stepsOf } from '#server/events'
import type { ActivityRules, PlayerActivity } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'

interface Quests {
  cnts: number[]
}

/** The server writes this in place of a claimed quest's count. */
const TAKEN = 100

function count(activity: PlayerActivity<Quests>, steps: (quest: Body) => number): void {
  const { limit } = activity.args
  activity.update({ cnts: activity.record.cnts.map((cnt, i) => (cnt < limit[i].cnt ? Math.min(cnt + steps(limit[i]), limit[i].cnt) : cnt)) })
}

export default {
  id: ActivityId.Quests,
  createRecord: ({ isSeasoned }) => ({ cnts: isSeasoned ? [4, 3, 2, TAKEN] : [0, 0, 0, 0] }),
  onEvent: (activity, event) => count(activity, ({ taskType, con }) => stepsOf(event, taskType, con)),
  opers: {
    getReward(activity, { flag = 0 }) {
      const { record, args } = activity
      const cnt = record.cnts[flag - 1]
      const cnts = record.cnts.map((one, i) => (i === flag - 1 ? TAKEN : one))
      return activity.claim({ isReached: cnt >= args.limit[flag - 1]?.cnt, isClaimed: cnt === TAKEN }, entryOf(args.bonus, flag - 1), { cnts })
    },
    addCnts: (activity) => count(activity, () => 1),
  },
} satisfies ActivityRules<Quests>
