/** Two roles for sale, each with tasks that begin when it is owned for ever. */

import { ByteTool } from '#common/ByteTool'
import { ActivityId } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Body } from '#server/answers'
import { isOwnedForEver } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { ActivityRules, PlayerActivity, Reward, RewardOf } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'
import { sendMail } from '#server/social/mail'
import { rowOf, rows } from '#server/tables'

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

const THANKS = { title: '银钩的谢礼', content: '你为我做的事，我都记着呢。<br>没来得及取的谢礼，我都装进这封信里了。桥头见。<br>——银钩' }

/** The role has to be had within the player's first days. */
function hasJustBegun({ hasEnded, record, player, args, game }: PlayerActivity<RoleTasks>): boolean {
  const lastMidnight = midnightBefore(player.userInfo.firstLoginTime) + args.keepDays[0] * DAY_SECONDS
  return !hasEnded && !record.time && game.seconds < lastMidnight && isOwnedForEver(player.userInfo.roleData[args.roleID])
}

/** The days since the role was had. */
const isOver = ({ hasEnded, record, args, game }: PlayerActivity<RoleTasks>) =>
  hasEnded || game.seconds >= midnightBefore(record.time) + (args.keepDays[1] + 1) * DAY_SECONDS

function advance(activity: PlayerActivity<RoleTasks>, id: number, steps = 1): void {
  const { time, tasks } = activity.record
  const num = Math.min((tasks[id]?.num ?? 0) + steps, activity.args.tasks[id].num)
  if (time && !isOver(activity)) activity.update({ tasks: { ...tasks, [id]: { ...tasks[id], num } } })
}

function taskOf({ record: { tasks }, args }: PlayerActivity<RoleTasks>, id: number): Reward<RoleTasks> {
  const row = entryOf<Body>(args.tasks, id)
  const { num = 0, isFinish } = tasks[id] ?? {}
  return [{ isReached: num >= row?.num, isClaimed: isFinish }, row?.bonus, { tasks: { ...tasks, [id]: { num, isFinish: 1 } } }]
}

/** What the page no longer offers comes by letter: the first two rewards once the third is full, and all when its days are over. */
function payClosed(activity: PlayerActivity<RoleTasks>): void {
  const isFull = (activity.record.tasks[3]?.num ?? 0) >= activity.args.maxNum
  activity.postLeft(isOver(activity) ? [1, 2, 3] : isFull ? [1, 2] : [], taskOf, THANKS)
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
    getTaskReward: (activity, { taskID = 0 }) => activity.claim(...taskOf(activity, taskID)),
  },
}

function countEvent(activity: PlayerActivity<RoleTasks>, type: string): void {
  const taskType = type === 'startTrainingCamp' ? 'JoinTrainingCamp' : type
  for (const [id, task] of Object.entries<Body>(activity.args.tasks)) if (task.taskType === taskType) advance(activity, Number(id))
}

const levelOf: RewardOf<RoleLevels> = ({ record: { cnt, rbit } }, level) => {
  const row = rowOf('activity_30', level)
  const state = { isReached: cnt >= Number(row?.levelUpValue), isClaimed: row && ByteTool.getBytesBit(rbit, level) }
  return [state, row?.bonus, { rbit: row ? ByteTool.setBytesBit(rbit, level, 1) : rbit }]
}

/** Points can't lie in a letter, so those of the last day's tasks that weren't claimed are added. Returns how many are news. */
function countLeftPoints(activity: PlayerActivity<RoleLevels>): number {
  const { record, args } = activity
  const left = Object.entries<Body>(args.tasks).filter(([id]) => {
    const [{ isReached, isClaimed }] = taskOf(activity, Number(id))
    return isReached && !isClaimed
  })
  const points = left.reduce((sum, [, { bonusNum }]) => sum + bonusNum, 0)
  const wasGrown = record.cnt >= Number(rows('activity_30').at(-1)?.levelUpValue)
  activity.update({ tasks: {}, cnt: record.cnt + points })
  return wasGrown ? 0 : points
}

/** Daily tasks give points, and these levels with rewards. */
const levelRewards: ActivityRules<RoleLevels> = {
  id: ActivityId.RoleLevels,
  createRecord: () => ({ time: 0, tasks: {}, cnt: 0, rbit: '' }),
  newDay(activity) {
    // The letter about the end brings what the last points lead to.
    const points = isOver(activity) ? 0 : countLeftPoints(activity)
    const content = `上次的任务，你有达成了却没领的成长值。<br>${points}点都替你记上了，新的一天已经开始了。`
    if (points > 0) sendMail(activity.player, { title: '石兰成长的成长值', content }, activity.game)
  },
  refresh(activity) {
    if (hasJustBegun(activity)) activity.update({ time: activity.game.seconds })
    countEvent(activity, 'login')
    if (!isOver(activity)) return
    countLeftPoints(activity)
    activity.postLeft(
      rows('activity_30').map(({ level = 0 }) => level),
      levelOf,
    )
  },
  onEvent: (activity, { type }) => countEvent(activity, type),
  opers: {
    getTaskReward(activity, { taskID = 0 }) {
      const [state, , noted] = taskOf(activity, taskID)
      const points = entryOf<Body>(activity.args.tasks, taskID)?.bonusNum
      return activity.claim(state, points && {}, { ...noted, cnt: activity.record.cnt + points })
    },
    getLevelReward: (activity, { level = 0 }) => activity.claim(...levelOf(activity, level)),
    /** The purchase dialog opens or closes; nothing here depends on that. */
    handleUI() {},
  },
}

export default [purchaseTasks, levelRewards]
