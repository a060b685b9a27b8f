/*
 * Finds the weight row whose luck range holds a given value. Both ends of a range count, so with
 * [0, 9] and [10, 20] a luck of 9 finds the first row. Where ranges overlap the earlier row wins,
 * and a luck outside them all gives null.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { emptyMap } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The weight of the special prize for players with that much luck. */
export class TreasureLuckyWeightTypeData extends rowOf<'treasureLuckyWeight'>() {
  luckyValueRange!: [lowest: number, highest: number]
}

export class treasureLuckyWeightConfig extends BaseConfig<TreasureLuckyWeightTypeData> {
  declare static readonly inst: treasureLuckyWeightConfig
  protected readonly typeDataClass = TreasureLuckyWeightTypeData
  /** Nothing fills it. */
  @emptyMap readonly mapForType!: Map<number, unknown>

  getDataByLucky(luck: number): TreasureLuckyWeightTypeData | null {
    return this.dicList.find(({ luckyValueRange: [lowest, highest] }) => lowest <= luck && luck <= highest) ?? null
  }
}

registerTable('treasureLuckyWeight', treasureLuckyWeightConfig)
