import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The reward for `weekTimes` draws in a week; `id` is its bit in the player's record, from 1. */
export class TreasureWelfareTypeData extends rowOf<'treasureWelfare'>() {}

export class TreasureWelfareConfig extends BaseConfig<TreasureWelfareTypeData> {
  declare static readonly inst: TreasureWelfareConfig
  protected readonly typeDataClass = TreasureWelfareTypeData
}

registerTable('treasureWelfare', TreasureWelfareConfig)
