/*
 * Reads the `reviveFx` table into the customization row class from `BaseCustomizeTypeData` instead
 * of declaring its own. `getAll` is typed readonly, so copy before sorting.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { registerTable } from '#tables/registry'

/** How a role comes back into a battle. */
export class ReviveFxConfig extends BaseConfig<BaseCustomizeTypeData> {
  declare static readonly inst: ReviveFxConfig
  protected readonly typeDataClass = BaseCustomizeTypeData

  getAll(): readonly BaseCustomizeTypeData[] {
    return this.dicList
  }
}

registerTable('reviveFx', ReviveFxConfig)
