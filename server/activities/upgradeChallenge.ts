/** A task for each level to which a piece of equipment is raised. */
import { ActivityId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'
import { beginOwnDays, entryOf } from '#server/PlayerActivity'

interface Challenge {
  endTime: number
  /**
   * `num` 1 means reached, and `finish` 1 means taken. A task without an entry hasn't been
   * reached.
   */
  tasks: Record<number, { num: number; finish: number }>
}

/**
 * The change contains the other tasks too, so that claiming one doesn't lose them.
 */
const rewardOf: RewardOf<Challenge> = ({ args, record: { tasks } }, taskID) => {
  const state = { isReached: tasks[taskID]?.num, isClaimed: tasks[taskID]?.finish }
  return [state, entryOf<Body>(args.tasks, taskID)?.bonus, { tasks: { ...tasks, [taskID]: { num: 1, finish: 1 } } }]
}

export default {
  id: ActivityId.Upgrades,
  createRecord: ({ isSeasoned }): Challenge => ({ endTime: 0, tasks: isSeasoned ? { 1: { num: 1, finish: 1 }, 2: { num: 1, finish: 0 } } : {} }),
  rewards: [({ args }) => Object.keys(args.tasks).map(Number), rewardOf],
  refresh: beginOwnDays,
  onEvent(activity, { type, oldLevel, newLevel }) {
    if (type !== 'levelUpEquip') return
    // One step may pass several levels: from 1 to 3 it reaches the tasks for 2 and 3, but not one
    // for 1.
    const reached = Object.entries<Body>(activity.args.tasks).filter(([, { con }]) => oldLevel < con.lv && con.lv <= newLevel)
    // The entries already kept come last and win. Otherwise a second piece raised to the same
    // level would make a claimed task claimable again.
    activity.update({ tasks: { ...Object.fromEntries(reached.map(([id]) => [id, { num: 1, finish: 0 }])), ...activity.record.tasks } })
  },
  opers: {
    getReward: (activity, { taskID = 0 }) => activity.claim(...rewardOf(activity, taskID)),
  },
} satisfies ActivityRules<Challenge>
