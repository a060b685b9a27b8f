import { BaseConfig } from '#tables/BaseConfig'
import { emptyMap } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A kind of problem that players report. The first row, "config", has `lmtDay` in `args`: reports a day. */
export class FeedbackTypeData extends rowOf<'feedBack'>() {}

export class FeedbackConfig extends BaseConfig<FeedbackTypeData> {
  declare static readonly inst: FeedbackConfig
  protected readonly typeDataClass = FeedbackTypeData
  /** Nothing fills it. */
  @emptyMap readonly mapForType!: Map<number, unknown>
}

registerTable('feedBack', FeedbackConfig)
