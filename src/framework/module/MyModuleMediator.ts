import type { WindowOptions } from '#framework/module/BaseModuleMediator'
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { WindowClass } from '#framework/module/WindowOpening'

/** The base of modules with several windows. */
// biome-ignore lint/suspicious/noExplicitAny: most modules read a few members and declare none
export class MyModuleMediator<Params extends object = any> extends BaseModuleMediator<Params> {
  closeModule(): void {
    ModuleMgr.closeModule(this.moduleName)
  }
}

/**
 * The base of a module with a single window, to which the start record is passed:
 * `class MailMediator extends OneWindowMediator<MailParams>(MailWindow, 'MainUI') {}`.
 */
export function OneWindowMediator<Params extends object = object>(
  cls: WindowClass,
  resName: string,
  options?: Omit<WindowOptions<ModuleWindow>, 'ready' | 'startArgs'>,
): new () => MyModuleMediator<Params> {
  return class extends MyModuleMediator<Params> {
    override startModule(params?: Params, isPreload = false): void {
      super.startModule(params, isPreload)
      this.openModuleWindow(cls, resName, { ...options, ready: () => this.dispatchModuleOpenComplete(), startArgs: [params] })
    }
  }
}
