import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The reward of one of the first days; `id` is the day, from 1. */
export class SevenDaysLoginTypeData extends rowOf<'sevenDaysLogin'>() {
  /** Shown instead of `tipsItemId` to players who chose the other rewards. */
  reverseTipsItemId!: number
}

export class SevenDaysLoginConfig extends BaseConfig<SevenDaysLoginTypeData> {
  declare static readonly inst: SevenDaysLoginConfig
  protected readonly typeDataClass = SevenDaysLoginTypeData

  get totalDays(): number {
    return this.dicList.length
  }
}

registerTable('sevenDaysLogin', SevenDaysLoginConfig)
