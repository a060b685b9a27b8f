import { TaskState } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { stateOfTask } from '#tables/taskStates'

export enum TaskDailyGroup {
  TASK = 1,
  /** Opens with the day's activity points. */
  CHEST,
}

/** Among the finished ids a chest is this plus its place in the table. */
const CHEST_IDS = 10_000

export class TaskDailyTypeData extends rowOf<'taskDaily'>() {
  group!: TaskDailyGroup
  /** The count to reach; of a chest, the activity points. */
  num!: number
  /** The activity points that a task gives. */
  actNum!: number
  /** "{num}" stands for the progress. */
  desc!: string
}

export class TaskDailyConfig extends BaseConfig<TaskDailyTypeData> {
  declare static readonly inst: TaskDailyConfig
  protected readonly typeDataClass = TaskDailyTypeData

  getState(taskID?: number | string): TaskState {
    const row = taskID ? this.getTypeData(taskID) : null
    if (!row) return TaskState.IN_PROGRESS
    const progress = GlobalValue.userInfo.taskDaily?.doing?.[row.taskID]
    return stateOfTask(this.isClaimed(row.taskID), !!progress && progress.num >= row.num)
  }

  isClaimed(taskID: number): boolean {
    return GlobalValue.userInfo.taskDaily?.finish?.some((id) => Number(id) === taskID) ?? false
  }

  /** Tasks and chests that can be claimed. */
  getFinishID(): number[] {
    const { doing, actNum = 0 } = GlobalValue.userInfo.taskDaily ?? {}
    if (!doing) return []
    const tasks = Object.keys(doing).filter((id) => this.getState(id) === TaskState.COMPLETED)
    const chests = this.dicList.flatMap((row, at) =>
      row.group === TaskDailyGroup.CHEST && row.num <= actNum && !this.isClaimed(row.taskID) ? CHEST_IDS + at : [],
    )
    return [...tasks.map(Number), ...chests]
  }

  getFinishCount(): number {
    return this.getFinishID().length
  }
}

registerTable('taskDaily', TaskDailyConfig)
