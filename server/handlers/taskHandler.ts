/** The daily and the calling tasks. Their progress is stored in the player's record. */
import { RoleType } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { grant, isOwnedForEver, mergeBonuses, updateUser } from '#server/belongings'
import { mondayBefore } from '#server/days'
import type { EventHandler, GameEvent } from '#server/events'
import { stepsOf } from '#server/events'
import type { Game } from '#server/Game'
import type { GuestKind } from '#server/guestKinds'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { postLeftOfDay, postRewards } from '#server/PlayerActivity'
import { rowOf, rows } from '#server/tables'

/**
 * The `group` of rows that are measured by activity points, not by a count of their own.
 */
const CHEST = 2
const NOT_REACHED = '尚未达成领取条件'
const CLAIMED = '奖励已领取'

/**
 * Builds new objects at each call, so players don't share their progress.
 */
const newDaily = (): Body => ({ taskDaily: { actNum: 0, doing: {}, finish: [] } })

/** Roles for the calling tasks that each player of that kind owns. */
const firstRoles = (kind: GuestKind) => (kind === 'human' || kind === 'ghost' ? [105, 308] : [101, 301])

/** The last of the calling tasks changes from week to week, as do the roles that two of them name. */
const LAST_TASKS = [4, 5, 6]

/**
 * Keyed by task id. `nums` holds the progress towards each goal, and `con` the roles that an event
 * must come from; an empty `con` accepts all events.
 */
function newCalling([human, ghost]: readonly number[], lastTask = LAST_TASKS[0]): Body {
  return {
    taskCalling: { 1: { nums: [0], con: [] }, 2: { nums: [0, 0], con: [human] }, 3: { nums: [0, 0], con: [ghost] }, [lastTask]: { nums: [0], con: [] } },
  }
}

function callingOfWeek({ userInfo, kind }: Player, game: Game): Body {
  // Numbers the weeks, so that the two remainders below move on by one from week to week.
  const week = Math.round(mondayBefore(game.seconds) / (7 * DAY_SECONDS))
  const roles = [RoleType.HUMAN, RoleType.GHOST].map((camp, i) => {
    const owned = rows('role').flatMap(({ id = 0, type }) => (type === camp && isOwnedForEver(userInfo.roleData[id]) ? id : []))
    // With three owned roles, week 10 picks index 10 % 3 = 1. With none, the remainder is NaN, the
    // lookup finds nothing, and the first role of that camp steps in.
    return owned[week % owned.length] ?? firstRoles(kind)[i]
  })
  return newCalling(roles, LAST_TASKS[week % LAST_TASKS.length])
}

export function newDay(player: Player, game: Game): Body {
  // Must run before the new record is returned: it reads the old day's progress and collects the
  // bonuses that were earned but not claimed.
  postLeftOfDay(player, '每日任务', finishAllDaily(player, game), game)
  return newDaily()
}

const LEFT_OF_WEEK = { title: '悬赏任务的赏钱', content: '上次的告示，你办妥了却没来领赏。<br>赏钱都装在这封信里，新的告示已经贴出来了。' }

export function newWeek(player: Player, game: Game): Body {
  const { taskCalling } = player.userInfo
  const bonuses = rows('taskCalling').flatMap((row) => {
    // The table has more tasks than a player has in a week, so rows without an entry in his record
    // are skipped.
    const task = taskCalling[row.taskID ?? 0]
    return task && !task.flag && isFinished(row, task) ? [row.bonus] : []
  })
  postRewards(player, LEFT_OF_WEEK, bonuses, game)
  // Replaces all calling tasks, claimed flags included, so the finished ones have to be posted
  // before this.
  return callingOfWeek(player, game)
}

export function userInfo(kind: GuestKind): Body {
  const { taskCalling } = newCalling(firstRoles(kind))
  // Other players start from nothing; the seasoned ones get the half-done tasks below.
  if (!isSeasoned(kind)) return { ...newDaily(), taskCalling }
  taskCalling[1].nums = [2]
  taskCalling[2].nums = [2, 1]
  taskCalling[3].nums = [1, 0]
  // Already claimed, because `flag` is set.
  taskCalling[4] = { flag: 1, nums: [1], con: [] }
  // Task 1 is in `finish`, so its bonus is taken and its points are part of the 20.
  return { taskDaily: { actNum: 20, doing: { 1: { num: 1 }, 2: { num: 3 }, 3: { num: 2 } }, finish: [1] }, taskCalling }
}

// --- progress

function advanceDaily(player: Player, event: GameEvent, game: Game): void {
  for (const { taskID = 0, taskType, condition, num: goal = 0 } of rows('taskDaily')) {
    // Read again for each row, because an update for an earlier row has replaced `taskDaily`. A
    // copy from before the loop would undo that progress.
    const { taskDaily } = player.userInfo
    const before = taskDaily.doing[taskID]?.num ?? 0
    // Stops at the goal: 2 done and 3 more steps towards a goal of 4 give 4.
    const num = Math.min(before + stepsOf(event, taskType, condition), goal)
    if (num > before) updateUser(player, { taskDaily: { ...taskDaily, doing: { ...taskDaily.doing, [taskID]: { num } } } }, game)
  }
}

function advanceCalling(player: Player, event: GameEvent, game: Game): void {
  for (const { taskID = 0, taskType, condition, nums: goals } of rows('taskCalling')) {
    const task = player.userInfo.taskCalling[taskID]
    // Claimed tasks no longer count. A task that names a role advances only through events with
    // that `roleID`.
    if (!task || task.flag || task.con.some((roleID: number) => roleID !== event.roleID)) continue
    // Counted up to the goal and no further, because the client compares for equality.
    const nums = task.nums.map((num: number, i: number) => Math.min(num + stepsOf(event, taskType[i], condition?.[i]), goals[i]))
    // `map` makes a new array each time, so the contents are compared as text; without a change
    // nothing is sent.
    if (String(nums) !== String(task.nums)) updateCalling(player, taskID, { nums }, game)
  }
}

/**
 * Changes the given fields of one task and keeps the rest, so progress and `flag` can be written
 * separately.
 */
function updateCalling(player: Player, taskID: number, fields: Body, game: Game): void {
  const { taskCalling } = player.userInfo
  updateUser(player, { taskCalling: { ...taskCalling, [taskID]: { ...taskCalling[taskID], ...fields } } }, game)
}

export const onEvent: EventHandler = (player, event, game) => {
  advanceDaily(player, event, game)
  advanceCalling(player, event, game)
}

// --- rewards

function isFinished({ nums, finishAllNums }: Body, task: Body): boolean {
  const met: boolean[] = nums.map((goal: number, i: number) => task.nums[i] >= goal)
  return finishAllNums ? !met.includes(false) : met.includes(true)
}

/**
 * A chest compares the day's points with `num`, other tasks their own progress. What is in
 * `finish` can't be claimed again.
 */
function isClaimable({ userInfo: { taskDaily } }: Player, { taskID, group, num }: Body): boolean {
  return !taskDaily.finish.includes(taskID) && (group === CHEST ? taskDaily.actNum : (taskDaily.doing[taskID]?.num ?? 0)) >= num
}

/** Gives its bonus to the caller. */
function finishDaily(player: Player, { taskID, actNum = 0, bonusIcon }: Body, game: Game): Body {
  const { taskDaily } = player.userInfo
  // Points and the claimed mark are written together: 20 points and a task worth 10 give 30, which
  // may open a chest.
  updateUser(player, { taskDaily: { ...taskDaily, actNum: taskDaily.actNum + actNum, finish: [...taskDaily.finish, taskID] } }, game)
  return bonusIcon
}

/** Chests come last in the table, so those that are opened by the points of these tasks are included. */
function finishAllDaily(player: Player, game: Game): Body[] {
  // Each row is checked just after the rows before it were finished, so `isClaimable` sees their
  // points.
  return rows('taskDaily').flatMap((task) => (isClaimable(player, task) ? finishDaily(player, task, game) : []))
}

export const WispwoldArea: Answers = {
  taskDailyReward(player, { taskID }, game) {
    const task = rowOf('taskDaily', taskID)
    if (!task) return refuse('该任务不存在')
    // Both cases fail the same check, so the list of claimed tasks tells which message fits.
    if (!isClaimable(player, task)) return refuse(player.userInfo.taskDaily.finish.includes(taskID) ? CLAIMED : NOT_REACHED)
    // The argument is worked out first, so the task is marked as claimed before the bonus is
    // granted.
    grant(player, finishDaily(player, task, game), game)
  },

  oneKeyGetReward(player, _request, game) {
    const bonuses = finishAllDaily(player, game)
    // Nothing was marked in this case, since a bonus comes back for each task that is finished.
    if (bonuses.length === 0) return refuse(NOT_REACHED)
    grant(player, mergeBonuses(bonuses), game)
  },

  taskCallingReward(player, { taskID = 0 }, game) {
    const row = rowOf('taskCalling', taskID)
    // Also refuses a task that is in the table but not among the player's tasks this week.
    const task = row && player.userInfo.taskCalling[taskID]
    if (!task) return refuse('该任务不存在')
    if (task.flag) return refuse(CLAIMED)
    if (!isFinished(row, task)) return refuse(NOT_REACHED)
    // The flag also keeps `newWeek` from posting this bonus a second time.
    updateCalling(player, taskID, { flag: 1 }, game)
    grant(player, row.bonus, game)
  },
}
