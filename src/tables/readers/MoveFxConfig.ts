/*
 * Registers the reader of 'moveFx', whose rows are picked for a role by the shared test
 * `isForRole`.
 */
import type { RoleType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { isForRole, RoleUseBaseCustomizeTypeData } from '#tables/RoleUseBaseCustomizeTypeData'
import { registerTable } from '#tables/registry'

/** The trail that a role leaves when it walks. */
export class MoveFxTypeData extends RoleUseBaseCustomizeTypeData {
  roleType!: RoleType | undefined
}

export class MoveFxConfig extends BaseConfig<MoveFxTypeData> {
  declare static readonly inst: MoveFxConfig
  protected readonly typeDataClass = MoveFxTypeData

  getByRole(roleId: number): MoveFxTypeData[] {
    // `filter` builds a new array on each call, empty if no row passes, so callers can sort it
    // without reordering `dicList`.
    return this.dicList.filter(isForRole(roleId))
  }
}

registerTable('moveFx', MoveFxConfig)
