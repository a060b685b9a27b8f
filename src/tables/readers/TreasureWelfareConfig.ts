import { BaseConfig } from '#tables/BaseConfig'
import { emptyMap } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The reward for `weekTimes` draws in a week; `id` is its bit in the player's record, from 1. */
export class TreasureWelfareTypeData extends rowOf<'treasureWelfare'>() {}

export class TreasureWelfareConfig extends BaseConfig<TreasureWelfareTypeData> {
  declare static readonly inst: TreasureWelfareConfig
  protected readonly typeDataClass = TreasureWelfareTypeData
  /** Nothing fills it. */
  @emptyMap readonly mapForType!: Map<number, unknown>
}

registerTable('treasureWelfare', TreasureWelfareConfig)
