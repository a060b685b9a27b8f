import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Numbered unlike `TaskState`. */
export enum CallingTaskState {
  REACHED,
  IN_PROGRESS,
  CLAIMED,
}

/** A task with several targets; its lists have one entry for each. */
export class TaskCallingTypeData extends rowOf<'taskCalling'>() {
  nums!: number[]
  /** Whether all targets have to be reached; otherwise one is enough. */
  finishAllNums!: boolean
  /** "{role}" stands for the role that the server names, "{num}" for the progress. */
  desc!: string[]
}

export class TaskCallingConfig extends BaseConfig<TaskCallingTypeData> {
  declare static readonly inst: TaskCallingConfig
  protected readonly typeDataClass = TaskCallingTypeData

  /** A task that the table lacks is never reached. */
  getState(taskID: number | string): CallingTaskState {
    const progress = GlobalValue.userInfo.taskCalling?.[Number(taskID)]
    if (progress?.flag) return CallingTaskState.CLAIMED
    const row = progress?.nums && this.getTypeData(taskID)
    if (!row) return CallingTaskState.IN_PROGRESS
    const isMet = (target: number, i: number) => progress.nums[i] === target
    return (row.finishAllNums ? row.nums.every(isMet) : row.nums.some(isMet)) ? CallingTaskState.REACHED : CallingTaskState.IN_PROGRESS
  }

  /** Tasks that can be claimed. */
  getFinishCount(): number {
    return Object.keys(GlobalValue.userInfo.taskCalling ?? {}).filter((id) => this.getState(id) === CallingTaskState.REACHED).length
  }
}

registerTable('taskCalling', TaskCallingConfig)
