/*
 * Ties the `treasureShop` table to a reader with typed rows; the row class only narrows the type
 * of `price`, and the registration runs as soon as the module is imported.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { emptyMap } from '#tables/getters'
import type { Price } from '#tables/readers/ItemConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The gift bag of the treasure page. */
export class TreasureShopTypeData extends rowOf<'treasureShop'>() {
  price!: Price
}

export class TreasureShopConfig extends BaseConfig<TreasureShopTypeData> {
  declare static readonly inst: TreasureShopConfig
  protected readonly typeDataClass = TreasureShopTypeData
  /** Nothing fills it. */
  @emptyMap readonly mapForType!: Map<number, unknown>
}

registerTable('treasureShop', TreasureShopConfig)
