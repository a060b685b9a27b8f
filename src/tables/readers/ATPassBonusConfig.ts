import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Row 1 is the reward for all beginners' tasks of the advanced trial. */
export class ATPassBonusTypeData extends rowOf<'ATPassBonus'>() {}

export class ATPassBonusConfig extends BaseConfig<ATPassBonusTypeData> {
  declare static readonly inst: ATPassBonusConfig
  protected readonly typeDataClass = ATPassBonusTypeData
}

registerTable('ATPassBonus', ATPassBonusConfig)
