/*
 * Registers the reader of the table 'hallwayFx', which picks the rows that suit a given role.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { RoleUseBaseCustomizeTypeData } from '#tables/RoleUseBaseCustomizeTypeData'
import { registerTable } from '#tables/registry'

/** The look of passages that a role opens. */
export class HallwayFxTypeData extends RoleUseBaseCustomizeTypeData {}

export class HallwayFxConfig extends BaseConfig<HallwayFxTypeData> {
  declare static readonly inst: HallwayFxConfig
  protected readonly typeDataClass = HallwayFxTypeData

  getByRole(roleId: number): HallwayFxTypeData[] {
    // A row whose `specRoleId` is 0 or missing suits every role; one with 5 is returned for role 5
    // alone.
    return this.dicList.filter((row) => !row.specRoleId || row.specRoleId === roleId)
  }
}

registerTable('hallwayFx', HallwayFxConfig)
