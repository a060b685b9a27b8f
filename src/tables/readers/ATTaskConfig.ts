import { TaskState } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A task of the advanced trial. */
export class ATTaskTypeData extends rowOf<'ATTask'>() {
  /** 1: for beginners, in groups by `star`; 2: a trial of the side `camp`. */
  tab!: number
}

export class ATTaskConfig extends BaseConfig<ATTaskTypeData> {
  declare static readonly inst: ATTaskConfig
  protected readonly typeDataClass = ATTaskTypeData

  getState(taskId: number): TaskState {
    const record = GlobalValue.userInfo.advancedTest
    if (!record?.finishTask?.includes(taskId)) return TaskState.IN_PROGRESS
    return record.waitAward?.includes(taskId) ? TaskState.COMPLETED : TaskState.RECEIVED_REWARD
  }
}

registerTable('ATTask', ATTaskConfig)
