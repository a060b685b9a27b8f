import { BaseConfig } from '#tables/BaseConfig'
import { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { registerTable } from '#tables/registry'

/** How it looks when the player strikes a role down. */
export class KnockoutFxConfig extends BaseConfig<BaseCustomizeTypeData> {
  declare static readonly inst: KnockoutFxConfig
  protected readonly typeDataClass = BaseCustomizeTypeData

  getAll(): readonly BaseCustomizeTypeData[] {
    return this.dicList
  }
}

registerTable('knockoutFx', KnockoutFxConfig)
