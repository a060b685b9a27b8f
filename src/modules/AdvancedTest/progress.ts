/** How far the player has come with the trials. The server keeps the record; this only reads it. */
import { hasBit } from '#common/CBitOperation'
import { RoleType, TaskState } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { AdvancedTest } from '#models/vo/userRecords'
import type { ATTaskTypeData } from '#tables/readers/ATTaskConfig'
import { ATTaskConfig } from '#tables/readers/ATTaskConfig'

/** Column `tab` of a task. */
export enum Page {
  Graded = 1,
  OfCamp,
}

/** The reward for a whole set of tasks, as the server numbers it. */
export enum PassReward {
  Graded = 1,
  Human,
  Ghost,
}

type Tasks = readonly ATTaskTypeData[]

const ORDER = [TaskState.COMPLETED, TaskState.IN_PROGRESS, TaskState.RECEIVED_REWARD]
const ALL_PASS_REWARDS = 0b111

const stateOf = ({ id }: ATTaskTypeData) => ATTaskConfig.inst.getState(id)

export function trialRecord(): AdvancedTest {
  return { finishTask: [], waitAward: [], index: 0, ...GlobalValue.userInfo.advancedTest }
}

export function isFinished(task: ATTaskTypeData): boolean {
  return stateOf(task) !== TaskState.IN_PROGRESS
}

export function tasksFor(reward: PassReward): ATTaskTypeData[] {
  const side = reward === PassReward.Human ? RoleType.HUMAN : RoleType.GHOST
  return ATTaskConfig.inst.dicList.filter(({ tab, camp }) => (reward === PassReward.Graded ? tab === Page.Graded : tab === Page.OfCamp && camp === side))
}

/** A set without tasks counts as finished. */
export function stateOfPass(reward: PassReward): TaskState {
  if (!tasksFor(reward).every(isFinished)) return TaskState.IN_PROGRESS
  return hasBit(trialRecord().index, reward - 1) ? TaskState.RECEIVED_REWARD : TaskState.COMPLETED
}

export function areClaimed(tasks: Tasks): boolean {
  return tasks.every((task) => stateOf(task) === TaskState.RECEIVED_REWARD)
}

export function isAllDone(): boolean {
  const { waitAward, index } = trialRecord()
  return ATTaskConfig.inst.dicList.every(isFinished) && waitAward.length === 0 && index === ALL_PASS_REWARDS
}

/** The tasks of the present grade. A finished grade stays until its rewards are claimed. */
export function gradeOnShow(): ATTaskTypeData[] {
  const tasks = tasksFor(PassReward.Graded)
  const ofGrade = (grade: number) => tasks.filter(({ star }) => star === grade)
  let finished = 0
  while (ofGrade(finished + 1).length > 0 && ofGrade(finished + 1).every(isFinished)) finished++
  const top = Math.max(...tasks.map(({ star }) => star))
  return ofGrade(areClaimed(ofGrade(finished)) ? Math.min(finished + 1, top) : finished)
}

/** Claimable tasks first, then unfinished ones, then claimed ones. */
export function inListOrder(tasks: Tasks): ATTaskTypeData[] {
  return [...tasks].sort((a, b) => ORDER.indexOf(stateOf(a)) - ORDER.indexOf(stateOf(b)) || a.index - b.index)
}
