/** Counted quests, the first of them for days with a login. */
import type { Body } from '#server/answers'
import { advances } from '#server/events'
import type { ActivityRules, PlayerActivity } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'

interface Quests {
  cnts: number[]
}

/** The server writes this in place of a claimed quest's count. */
const TAKEN = 100

function count(activity: PlayerActivity<Quests>, counts: (quest: Body) => boolean): void {
  const { limit } = activity.args
  activity.update({ cnts: activity.record.cnts.map((cnt, i) => (cnt < limit[i].cnt && counts(limit[i]) ? cnt + 1 : cnt)) })
}

export default {
  id: 2,
  createRecord: ({ isSeasoned }) => ({ cnts: isSeasoned ? [5, 3, 2, TAKEN] : [1, 0, 0, 0] }),
  newDay: (activity) => count(activity, ({ taskType }) => taskType === 'login'),
  onEvent: (activity, event) => count(activity, ({ taskType, con }) => event.type !== 'login' && advances(taskType, con, event)),
  opers: {
    getReward(activity, { flag }) {
      const { record, args } = activity
      const cnt = record.cnts[flag - 1]
      const cnts = record.cnts.map((one, i) => (i === flag - 1 ? TAKEN : one))
      return activity.claim({ isReached: cnt >= args.limit[flag - 1]?.cnt, isClaimed: cnt === TAKEN }, entryOf(args.bonus, flag - 1), { cnts })
    },
    addCnts: (activity) => count(activity, () => true),
  },
} satisfies ActivityRules<Quests>
