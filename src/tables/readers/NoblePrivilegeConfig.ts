import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'

/** What players of some VIP level may do or get. */
export class NoblePrivilegeTypeData {
  id!: number
  /** Lowest VIP level that has it. */
  openLevel!: number
  /** Value for VIP level n at n - 1. */
  data!: number[]

  /** undefined for players who don't have it. */
  valueAt(level: number): number | undefined {
    return level >= this.openLevel ? this.data[level - 1] : undefined
  }
}

export class NoblePrivilegeConfig extends BaseConfig<NoblePrivilegeTypeData> {
  declare static readonly inst: NoblePrivilegeConfig
  protected readonly typeDataClass = NoblePrivilegeTypeData
}

registerTable('noblePrivilege', NoblePrivilegeConfig)
