/*
 * Registers the reader of 'honorTip', which finds rows in two ways: by role through the shared
 * test `isForRole`, or by role type for the default row.
 */
import type { RoleType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { isForRole, RoleUseBaseCustomizeTypeData } from '#tables/RoleUseBaseCustomizeTypeData'
import { registerTable } from '#tables/registry'

/** The announcement of a player's achievement in a battle. */
export class HonorTipTypeData extends RoleUseBaseCustomizeTypeData {
  roleType!: RoleType | undefined
  resId!: string
}

export class HonorTipConfig extends BaseConfig<HonorTipTypeData> {
  declare static readonly inst: HonorTipConfig
  protected readonly typeDataClass = HonorTipTypeData

  getByRole(roleId: number): HonorTipTypeData[] {
    return this.dicList.filter(isForRole(roleId))
  }

  getDefault(roleType: RoleType): HonorTipTypeData | null {
    // The first match in `dicList` order wins if several rows are marked 1; a role type without
    // such a row gives null.
    return this.dicList.find((row) => row.roleType === roleType && row.default === 1) ?? null
  }
}

registerTable('honorTip', HonorTipConfig)
