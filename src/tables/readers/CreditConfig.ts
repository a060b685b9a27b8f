import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** What players of a band of credit may do, and what costs credit. */
export class CreditTypeData extends rowOf<'credit'>() {
  /** The upper end of the band. */
  scoreMax!: number
  /** Below it nobody teams up. */
  scoreLimitMatch!: number
  /** Up to `costLmt[i]` costs `cost[i]`; the last cost is for all above. */
  costLmt!: number[]
  cost!: number[]
}

export class CreditConfig extends BaseConfig<CreditTypeData> {
  declare static readonly inst: CreditConfig
  protected readonly typeDataClass = CreditTypeData
}

registerTable('credit', CreditConfig)
