import { BaseConfig } from '#tables/BaseConfig'
import { emptyMap } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Goods for `amount` of the item `itemID`, which players get for their draws. */
export class TreasureExchangeTypeData extends rowOf<'treasureExchange'>() {
  /** 1 and 8: a role, 2: a skin, else something that `bigRes` shows. */
  type!: number
}

export class TreasureExchangeConfig extends BaseConfig<TreasureExchangeTypeData> {
  declare static readonly inst: TreasureExchangeConfig
  protected readonly typeDataClass = TreasureExchangeTypeData
  /** Nothing fills it. */
  @emptyMap readonly mapForType!: Map<number, unknown>
}

registerTable('treasureExchange', TreasureExchangeConfig)
