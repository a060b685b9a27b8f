/** Three lines of tasks that are bought once and open on their own days. */

import { ActivityId, MultiplePayId, TaskState } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { written } from '#content/tables/calendar'
import type { Answer, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { midnightBefore } from '#server/days'
import { stepsOf } from '#server/events'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'
import { keepTimePast, PlayerActivity } from '#server/PlayerActivity'
import { rowOf, rows } from '#server/tables'

interface Blockade {
  /** Time of the purchase in s; 0: not bought. */
  time: number
  task: Record<number, { num?: number; status?: number }>
}

const CASH_BACK = 1

/** A line without a date opens on the day after the purchase. */
function isOpen({ record, game }: PlayerActivity<Blockade>, { condition }: Body): boolean {
  if (!record.time) return false
  return condition.time ? written.digits(game.now()) >= condition.time : game.seconds >= midnightBefore(record.time) + DAY_SECONDS
}

/** An answer to `multiplePay`. */
export const buyBlockade: Answer = (player, _request, game) => {
  const activity = new PlayerActivity<Blockade>(ActivityId.Blockade, player, game)
  if (activity.refusal) return activity.refusal
  if (activity.record.time) return refuse('已经购买过了')
  const refusal = activity.pay('emoney', Number(rowOf('multiplePay', MultiplePayId.blockade)?.emoney))
  if (refusal) return refusal
  activity.update({ time: game.seconds })
}

/** What comes back for the purchase is due at the end at the latest, and so is the task of a line that would have opened only after it. */
const rewardOf: RewardOf<Blockade> = (activity, id) => {
  const row = rowOf('activity40', id)
  const { task, time } = activity.record
  const status = task[id]?.status
  const isDue = !!row && (isOpen(activity, row) || (!!time && activity.hasEnded))
  const isTooLate = !row?.condition.time && midnightBefore(time) + DAY_SECONDS > activity.lastSecond
  const isEarned = row?.subType === CASH_BACK || status === TaskState.COMPLETED || isTooLate
  const state = { isReached: isDue && isEarned, isClaimed: status === TaskState.RECEIVED_REWARD }
  return [state, row?.bonus, { task: { ...task, [id]: { ...task[id], status: TaskState.RECEIVED_REWARD } } }]
}

export default {
  id: ActivityId.Blockade,
  createRecord: (): Blockade => ({ time: 0, task: {} }),
  rewards: [() => rows('activity40').map(({ id = 0 }) => id), rewardOf],
  refresh: keepTimePast,
  onEvent(activity, event) {
    for (const row of rows('activity40')) {
      const { id = 0, subType, condition } = row
      const { type, ...facts } = condition.deed
      const { task } = activity.record
      const steps = stepsOf(event, type, facts)
      if (subType === CASH_BACK || task[id]?.status || !isOpen(activity, row) || !steps) continue
      const num = (task[id]?.num ?? 0) + steps
      activity.update({ task: { ...task, [id]: { num, status: num >= condition.completeGameCnt ? TaskState.COMPLETED : 0 } } })
    }
  },
  opers: {
    getReward: (activity, { id = 0 }) => activity.claim(...rewardOf(activity, id)),
  },
} satisfies ActivityRules<Blockade>
