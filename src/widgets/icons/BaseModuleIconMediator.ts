import type { CallBackVo } from '#common/CallBackVo'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ModuleIconTypeData } from '#tables/readers/ModuleIconConfig'
import { BaseIconMediator } from '#widgets/icons/BaseIconMediator'

/** The icon of a feature module. Its bundle registers the class with `ModuleMgr.registerIcon`. */
export class BaseModuleIconMediator extends BaseIconMediator {
  moduleName = ''
  declare typeData: ModuleIconTypeData

  override getMediatorName(): string {
    return `${this.typeData.iconKey}IconMediator`
  }

  get width(): number {
    return this.m_pIconComp?.width ?? 0
  }

  /** Unlike an activity's, its row may name another item of the common package. */
  override doLoadSkin(ready: CallBackVo): void {
    if (!this.typeData.iconPkgName) this.m_pResName = this.typeData.iconResName
    super.doLoadSkin(ready)
  }

  override onIconClick(): void {
    ModuleMgr.openModule(this.moduleName)
  }

  override removeIcon(): void {
    ModuleMgr.removeModuleIcon(this.moduleName)
  }
}
