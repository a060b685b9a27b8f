/*
 * Registers the reader of the `treasureDiscount` table, whose row class adds nothing to the
 * columns that `rowOf` gives it, so that other code can look the table up by name.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { emptyMap } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Comes with the tables; nothing reads it. */
export class TreasureDiscountTypeData extends rowOf<'treasureDiscount'>() {}

export class TreasureDiscountConfig extends BaseConfig<TreasureDiscountTypeData> {
  declare static readonly inst: TreasureDiscountConfig
  protected readonly typeDataClass = TreasureDiscountTypeData
  /** Nothing fills it. */
  @emptyMap readonly mapForType!: Map<number, unknown>
}

registerTable('treasureDiscount', TreasureDiscountConfig)
