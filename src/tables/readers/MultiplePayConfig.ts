import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A price that has no goods in the shop. */
export class MultiplePayTypeData extends rowOf<'multiplePay'>() {
  /** For opening a box early: `script` is a formula with the seconds left; one screen charges `smoney` for each `time` seconds instead. */
  cost_arg!: { args: { script: string[]; time: number; smoney: number } }
}

export class MultiplePayConfig extends BaseConfig<MultiplePayTypeData> {
  declare static readonly inst: MultiplePayConfig
  protected readonly typeDataClass = MultiplePayTypeData
}

registerTable('multiplePay', MultiplePayConfig)
