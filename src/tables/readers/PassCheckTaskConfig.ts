import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A weekly task of the season pass; "{num}" in `desc` stands for the progress. */
export class PassCheckTaskTypeData extends rowOf<'pass_check_task'>() {
  /** Experience that each week adds to `exp`. */
  quotiety!: number
  /** How often it counts in a week; 0: without end. */
  weekMaxCnt = 0
}

export class PassCheckTaskConfig extends BaseConfig<PassCheckTaskTypeData> {
  declare static readonly inst: PassCheckTaskConfig
  protected readonly typeDataClass = PassCheckTaskTypeData
}

registerTable('pass_check_task', PassCheckTaskConfig)
