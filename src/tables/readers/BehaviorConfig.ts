import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** How an operation is logged; its id is a `LogId`. */
export class BehaviorTypeData extends rowOf<'behavior'>() {
  /** The `LogType` of calls that give none. */
  type!: number
  /** 1: also sent for sampled new players after their first half hour. */
  track!: number
}

export class BehaviorConfig extends BaseConfig<BehaviorTypeData> {
  declare static readonly inst: BehaviorConfig
  protected readonly typeDataClass = BehaviorTypeData
}

registerTable('behavior', BehaviorConfig)
