import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'

/** How an operation is logged. */
export class BehaviorTypeData {
  /** A `LogId`. */
  __id!: number
  /** The `LogType` of calls that give none. */
  type!: number
  /** 1: new players of the sample are followed beyond their first half hour. */
  track!: number
}

export class BehaviorConfig extends BaseConfig<BehaviorTypeData> {
  declare static readonly inst: BehaviorConfig
  protected readonly typeDataClass = BehaviorTypeData
}

registerTable('behavior', BehaviorConfig)
