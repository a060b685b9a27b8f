import type { ComplainType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A reason to complain of a player. */
export class ComplainTypeData extends rowOf<'tipOff'>() {
  /** The situation in which the reason is offered; without one, always. */
  type!: ComplainType
}

export class ComplainConfig extends BaseConfig<ComplainTypeData> {
  declare static readonly inst: ComplainConfig
  protected readonly typeDataClass = ComplainTypeData

  getReasonList(type: ComplainType): number[] {
    return this.dicList.filter((row) => !row.type || row.type === type).map((row) => row.id)
  }
}

registerTable('tipOff', ComplainConfig)
