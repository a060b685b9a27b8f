import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A VIP level; 0 is no VIP. */
export class NobleLevelUpExpTypeData extends rowOf<'nobleLevelUpExp'>() {
  /** Points that the level takes. */
  levelUpExp!: number
  weekBonus!: object | null
}

export class NobleLevelUpExpConfig extends BaseConfig<NobleLevelUpExpTypeData> {
  declare static readonly inst: NobleLevelUpExpConfig
  protected readonly typeDataClass = NobleLevelUpExpTypeData
}

registerTable('nobleLevelUpExp', NobleLevelUpExpConfig)
