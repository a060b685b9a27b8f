import { above } from '#common/above'
import { BaseConfig } from '#tables/BaseConfig'
import { IconTypeData } from '#tables/IconTypeData'
import { registerTable } from '#tables/registry'

/** The lobby's icon of a feature module. */
export class ModuleIconTypeData extends IconTypeData {
  moduleName!: string
  /** Under which the icon's class is registered, where it isn't the module's id: one module may bring several icons. */
  iconName: string | undefined
  /** Only rows with `isClose` hide their icon. */
  isClose = 0
}

export class ModuleIconConfig extends BaseConfig<ModuleIconTypeData> {
  declare static readonly inst: ModuleIconConfig
  protected readonly typeDataClass = ModuleIconTypeData

  /** After the login: every row that says how its icon looks gets one. */
  checkAllIcon(): void {
    for (const { moduleName, iconName, iconUrlData } of Object.values(this.dic)) {
      if (iconUrlData) above.ModuleMgr?.loadModuleIcon(moduleName, iconName || moduleName)
    }
  }
}

registerTable('moduleIcon', ModuleIconConfig)
