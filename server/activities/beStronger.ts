/** Goals for equipment. What the roles wear is checked when a reward is claimed; feeding is counted. */
import { ActivityId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { findItem, mergeBonuses } from '#server/belongings'
import type { ActivityRules, PlayerActivity, RewardOf } from '#server/PlayerActivity'
import { rowOf, rows } from '#server/tables'

interface Goals {
  finish: number[]
  task: Record<number, { num: number }>
}

const FEEDING = 'EVENT_FEED_EQUIP'

/**
 * An unknown goal comes in as {} and is never reached: its empty `subType` matches no item, and 0
 * pieces are fewer than the default `num` of 1.
 */
function isReached({ player, record }: PlayerActivity<Goals>, { id, condition: { type, num = 1, subType = [], level = 1 } = {} }: Body): boolean {
  if (type === FEEDING) return record.task[id]?.num >= num
  const counts = (rid: unknown) =>
    rows('item').some((row) => row.id === findItem(player, rid)?.id && subType.includes(row.subType) && Number(row.quality) >= level)
  // One usable role has to wear enough pieces by itself. With `num` 4, two roles with two fitting
  // pieces each don't reach the goal.
  return Object.values<Body>(player.userInfo.roleData).some(({ canUse, equipList }) => canUse && Object.values(equipList).filter(counts).length >= num)
}

const rewardOf: RewardOf<Goals> = (activity, id) => {
  const { finish } = activity.record
  const goal: Body = rowOf('activity20', id) ?? {}
  // `finish` is copied, not pushed to, so working out a reward leaves the record as it is.
  return [{ isReached: isReached(activity, goal), isClaimed: finish.includes(id) }, goal.bonus, { finish: [...finish, id] }]
}

export default {
  id: ActivityId.BeStronger,
  createRecord: ({ isSeasoned }): Goals => (isSeasoned ? { finish: [1], task: { 1: { num: 5 }, 2: { num: 5 } } } : { finish: [], task: {} }),
  rewards: [() => rows('activity20').map(({ id = 0 }) => id), rewardOf],
  onEvent(activity, event) {
    if (event.type !== 'levelUpEquip') return
    const fed = rows('activity20').filter(({ condition }) => condition.type === FEEDING)
    // Each feeding goal has its own counter, which starts at 0 and runs on past its `num`: 5 and 5
    // become 6 and 6 after one event.
    activity.update({ task: Object.fromEntries(fed.map(({ id = 0 }) => [id, { num: (activity.record.task[id]?.num ?? 0) + 1 }])) })
  },
  opers: {
    getReward: (activity, { id = 0 }) => activity.claim(...rewardOf(activity, id)),
    oneKeyGetReward(activity) {
      const { finish } = activity.record
      // Claimed goals have to drop out here, because `isClaimed` is given as false below.
      const goals: Body[] = rows('activity20').filter((goal: Body) => isReached(activity, goal) && !finish.includes(goal.id))
      const bonus = mergeBonuses(goals.map((goal) => goal.bonus))
      // With no goal left the count is 0, which stands for not reached.
      return activity.claim({ isReached: goals.length, isClaimed: false }, bonus, { finish: [...finish, ...goals.map(({ id }) => id)] })
    },
  },
} satisfies ActivityRules<Goals>
