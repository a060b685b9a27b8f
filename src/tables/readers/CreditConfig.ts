import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** What players of a band of credit may do, and what costs credit. */
export class CreditTypeData extends rowOf<'credit'>() {
  /** The upper end of the band. */
  scoreMax!: number
  /** Players with less credit cannot team up. */
  scoreLimitMatch!: number
  /** Offences up to `costLmt[i]` cost `cost[i]`; the last cost is for all above. */
  costLmt!: number[]
  cost!: number[]
}

const FULL_CREDIT = 100

export class CreditConfig extends BaseConfig<CreditTypeData> {
  declare static readonly inst: CreditConfig
  protected readonly typeDataClass = CreditTypeData

  /** The least credit with which a player may team up. */
  get matchLimit(): number {
    return this.getTypeData(FULL_CREDIT)?.scoreLimitMatch ?? 0
  }

  /** Below it a battle brings no box. */
  get dropLimit(): number {
    return this.getTypeData(FULL_CREDIT)?.scoreLimitDrop ?? 0
  }
}

registerTable('credit', CreditConfig)
