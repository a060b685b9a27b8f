import { above } from '#common/above'
import { BaseConfig } from '#tables/BaseConfig'
import { IconTypeData } from '#tables/IconTypeData'
import { registerTable } from '#tables/registry'

/** The lobby's icon of a feature module. */
export class ModuleIconTypeData extends IconTypeData {
  moduleName!: string
  /** Under which the icon's class is registered, where it isn't the module's id: one module may bring several icons. */
  iconName!: string
  /** Only rows with `isClose` hide their icon. */
  isClose = 0

  get iconKey(): string {
    return this.iconName || this.moduleName
  }
}

export class ModuleIconConfig extends BaseConfig<ModuleIconTypeData> {
  declare static readonly inst: ModuleIconConfig
  protected readonly typeDataClass = ModuleIconTypeData

  /** After the login: every row that says how its icon looks gets one. */
  checkAllIcon(): void {
    for (const { moduleName, iconKey, iconUrlData } of this.dicList) if (iconUrlData) above.ModuleMgr?.loadModuleIcon(moduleName, iconKey)
  }

  getByIcon(iconKey: string): ModuleIconTypeData | undefined {
    return this.dicList.find((row) => row.iconKey === iconKey)
  }
}

registerTable('moduleIcon', ModuleIconConfig)
