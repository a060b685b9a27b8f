import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { ModuleMgr } from '#framework/module/ModuleMgr'

/** A module that may close itself. */
// biome-ignore lint/suspicious/noExplicitAny: most modules read a few members and declare none
export class MyModuleMediator<Params extends object = any> extends BaseModuleMediator<Params> {
  closeModule(): void {
    ModuleMgr.closeModule(this.moduleName)
  }
}
