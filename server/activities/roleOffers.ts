/** Two roles for sale, each with tasks that begin when it is owned for ever. */

import { ByteTool } from '#common/ByteTool'
import { ActivityId } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Body } from '#server/answers'
import { isOwnedForEver } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { ActivityRules, PlayerActivity } from '#server/PlayerActivity'
import { entryOf, mergeBonuses } from '#server/PlayerActivity'
import { sendMail } from '#server/social/mail'
import { rowOf } from '#server/tables'

interface RoleTasks {
  /** When the role was had; 0 before. */
  time: number
  tasks: Record<number, { num: number; isFinish?: number } | undefined>
}

interface RoleLevels extends RoleTasks {
  /** Points, which the tasks give. */
  cnt: number
  /** A bit for each claimed level. */
  rbit: string
}

const THANKS = { title: '银钩的谢礼', content: '约好的事，你一件都没落下。<br>没来得及取的谢礼，我都装进这封信里了。桥头见。<br>——银钩' }

const hasJustBegun = ({ hasEnded, record, player, args }: PlayerActivity<RoleTasks>) =>
  !hasEnded && !record.time && isOwnedForEver(player.userInfo.roleData[args.roleID])

function advance(activity: PlayerActivity<RoleTasks>, id: number, steps = 1): void {
  const { time, tasks } = activity.record
  const num = Math.min((tasks[id]?.num ?? 0) + steps, activity.args.tasks[id].num)
  if (time) activity.update({ tasks: { ...tasks, [id]: { ...tasks[id], num } } })
}

/** For `claim`: how the task stands, and the record once it is claimed. */
function taskOf({ record: { tasks }, args }: PlayerActivity<RoleTasks>, id: number) {
  const row = entryOf<Body>(args.tasks, id)
  const { num = 0, isFinish } = tasks[id] ?? {}
  return { row, state: { isReached: num >= row?.num, isClaimed: isFinish }, finished: { tasks: { ...tasks, [id]: { num, isFinish: 1 } } } }
}

/** What the page no longer offers comes by letter: the first two rewards once the third is full, and all when its days are over. */
function payClosed(activity: PlayerActivity<RoleTasks>): void {
  const { record, args, player, game } = activity
  const isOver = activity.hasEnded || game.seconds >= midnightBefore(record.time) + (args.keepDays[1] + 1) * DAY_SECONDS
  const isFull = (record.tasks[3]?.num ?? 0) >= args.maxNum
  const closed = isOver ? [1, 2, 3] : isFull ? [1, 2] : []
  const due = closed.flatMap((id) => {
    const { row, state, finished } = taskOf(activity, id)
    if (!state.isReached || state.isClaimed) return []
    activity.update(finished)
    return [row?.bonus ?? {}]
  })
  if (due.length > 0) sendMail(player, { ...THANKS, bonusInfo: mergeBonuses(due) }, game)
}

/** Task 1 is the purchase, 2 counts battles with the role, and 3 the emoney that these give back. */
const purchaseTasks: ActivityRules<RoleTasks> = {
  id: ActivityId.RoleTasks,
  createRecord: () => ({ time: 0, tasks: {} }),
  refresh(activity) {
    if (hasJustBegun(activity)) activity.update({ time: activity.game.seconds, tasks: { 1: { num: 1 } } })
    payClosed(activity)
  },
  onEvent(activity, { type, roleID }) {
    if (type !== 'finishCombat' || roleID !== activity.args.roleID) return
    advance(activity, 2)
    advance(activity, 3, activity.args.perBattle)
    payClosed(activity)
  },
  opers: {
    getTaskReward(activity, { taskID }) {
      const { row, state, finished } = taskOf(activity, taskID)
      return activity.claim(state, row?.bonus, finished)
    },
  },
}

function countEvent(activity: PlayerActivity<RoleTasks>, type: string): void {
  const taskType = type === 'startTrainingCamp' ? 'JoinTrainingCamp' : type
  for (const [id, task] of Object.entries<Body>(activity.args.tasks)) if (task.taskType === taskType) advance(activity, Number(id))
}

/** Daily tasks give points, and these levels with rewards. */
const levelRewards: ActivityRules<RoleLevels> = {
  id: ActivityId.RoleLevels,
  createRecord: () => ({ time: 0, tasks: {}, cnt: 0, rbit: '' }),
  newDay: (activity) => activity.update({ tasks: {} }),
  refresh(activity) {
    if (hasJustBegun(activity)) activity.update({ time: activity.game.seconds })
    countEvent(activity, 'login')
  },
  onEvent: (activity, { type }) => countEvent(activity, type),
  opers: {
    getTaskReward(activity, { taskID }) {
      const { row, state, finished } = taskOf(activity, taskID)
      return activity.claim(state, row && {}, { ...finished, cnt: activity.record.cnt + row?.bonusNum })
    },
    getLevelReward(activity, { level }) {
      const { cnt, rbit } = activity.record
      const row = rowOf('activity_30', level)
      const state = { isReached: cnt >= Number(row?.levelUpValue), isClaimed: row && ByteTool.getBytesBit(rbit, level) }
      return activity.claim(state, row?.bonus, { rbit: row ? ByteTool.setBytesBit(rbit, level, 1) : rbit })
    },
    /** The purchase dialog opens or closes; nothing here depends on that. */
    handleUI() {},
  },
}

export default [purchaseTasks, levelRewards]
