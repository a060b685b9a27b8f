/** The gym's daily tasks. One counts the time online; the others name the event that they count as `taskType` of their condition. */
import { TrainingCampTaskProgressStyle } from '#common/define/Enums'
import type { TrainingTaskProgress } from '#models/vo/trainingCamp'
import type { Answer, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { grant } from '#server/belongings'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import { isSeasoned } from '#server/guestKinds'
import { objectionToGym } from '#server/gym/camp'
import type { Player } from '#server/Player'
import { postLeftOfDay } from '#server/PlayerActivity'
import { rowOf, rows } from '#server/tables'

interface Tasks {
  counts: Record<number, number>
  taken: number[]
}

const noTasksDone = (): Tasks => ({ counts: {}, taken: [] })

/** A guest who has played before has one reward to take, and has taken another. */
export function tasksOf(player: Player): Tasks {
  return player.part('trainingTasks', () => (isSeasoned(player.kind) ? { counts: { 1: 2, 3: 1 }, taken: [3] } : noTasksDone()))
}

/** None until the gym is open: the client shows its button as soon as a reward waits. `until`: the second to which the time online is counted. */
export function progressOf(player: Player, game: Game, until = game.seconds): Required<TrainingTaskProgress> {
  const { counts, taken } = tasksOf(player)
  const isClosed = !!objectionToGym(player)
  const online = player.userInfo.curOnlineTime + until - player.userInfo.loginTime
  const values = rows('trainingCampTask').map(({ id = 0, progressStyle, condition }) => {
    const value = progressStyle === TrainingCampTaskProgressStyle.TIME ? online : (counts[id] ?? 0)
    return [id, { value: isClosed ? 0 : Math.min(value, condition.result) }]
  })
  return { task: Object.fromEntries(values), finishTask: taken }
}

export const countEvent: EventHandler = (player, { type, count }, game) => {
  const { counts } = tasksOf(player)
  const tasks = rows('trainingCampTask').filter(({ condition }) => condition.taskType === type)
  for (const { id = 0 } of tasks) counts[id] = (counts[id] ?? 0) + count
  // With a new day they begin anew.
  if (tasks.length > 0 || type === 'loginDay') game.push(player, 'MSG_TRAINING_CAMP_TASK_UPDATA', progressOf(player, game))
}

const isReached = ({ task }: Required<TrainingTaskProgress>, { id, condition }: Body) => task[id].value >= condition.result

/** The next day's tasks begin; what was reached before and not taken comes by letter. */
export function renewTasks(player: Player, game: Game): void {
  const progress = progressOf(player, game, player.lastSeen)
  const left = rows('trainingCampTask').filter((row) => isReached(progress, row) && !progress.finishTask.includes(row.id ?? 0))
  postLeftOfDay(
    player,
    '训练馆任务',
    left.map(({ bonus }) => bonus),
    game,
  )
  Object.assign(tasksOf(player), noTasksDone())
}

export const finishTrainingTask: Answer = (player, { taskId }, game) => {
  const row = rowOf('trainingCampTask', taskId)
  const progress = progressOf(player, game)
  if (!row || !isReached(progress, row)) return refuse('任务还没有完成')
  if (progress.finishTask.includes(row.id)) return refuse('奖励已经领取过了')
  tasksOf(player).taken.push(row.id)
  grant(player, row.bonus, game)
  return { code: 0, ...progressOf(player, game) }
}
