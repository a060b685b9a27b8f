/** Goals of levels and games. The client works out their states by itself; they are checked when they are claimed. */
import { ActivityId, GameModeID } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { mergeBonuses } from '#server/belongings'
import type { ActivityRules, PlayerActivity, RewardOf } from '#server/PlayerActivity'
import { rowOf, rows } from '#server/tables'

interface Growth {
  /** 1 by the id of each claimed task. */
  data: Record<number, number>
}

/**
 * A condition is judged by one thing only: games in the free mode if it names a count, or else a
 * level, of one camp if it names a role type and of any role if not. Without a free mode record
 * the comparison is with undefined, which is false.
 */
function isReached({ player: { userInfo } }: PlayerActivity<Growth>, { condition }: Body): boolean {
  const { completeGameCnt, roleType, level = 0 } = condition
  if (completeGameCnt) return userInfo.modeData[GameModeID.free]?.completeGameCnt >= completeGameCnt
  return (roleType ? userInfo.campMaxRoleLevel[roleType] : userInfo.maxRoleLevel) >= level
}

/**
 * Builds a new object and leaves the record as it is. Claiming tasks 4 and 5 on top of { 1: 1 }
 * gives { 1: 1, 4: 1, 5: 1 }.
 */
const withClaimed = ({ data }: Growth, tasks: readonly Body[]): Growth => ({ data: { ...data, ...Object.fromEntries(tasks.map(({ id }) => [id, 1])) } })

const rewardOf: RewardOf<Growth> = (activity, id) => {
  // The empty condition of an unknown id asks for level 0, so its state can look reached. Only the
  // bonus, which is then undefined, tells it from a real task.
  const task: Body = rowOf('activity3', id) ?? { condition: {} }
  return [{ isReached: isReached(activity, task), isClaimed: activity.record.data[id] }, task.bonus, withClaimed(activity.record, [task])]
}

export default {
  id: ActivityId.RoleGoals,
  createRecord: ({ isSeasoned }): Growth => ({ data: isSeasoned ? { 1: 1 } : {} }),
  rewards: [() => rows('activity3').map(({ id = 0 }) => id), rewardOf],
  opers: {
    getReward: (activity, { flag = 0 }) => activity.claim(...rewardOf(activity, flag)),
    oneKeyGetReward(activity) {
      // Claimed tasks are dropped here, which is why `isClaimed` can be a plain false below. With
      // no task left, `isReached` is 0.
      const tasks = rows('activity3').filter((task: Body) => isReached(activity, task) && !activity.record.data[task.id])
      return activity.claim({ isReached: tasks.length, isClaimed: false }, mergeBonuses(tasks.map(({ bonus }) => bonus)), withClaimed(activity.record, tasks))
    },
  },
} satisfies ActivityRules<Growth>
