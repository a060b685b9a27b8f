import type { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { Mediator } from '#platform/notify/Mediator'

export type ModuleClass = new () => BaseModuleMediator

/** The lobby's icon of a module. */
export interface ModuleIcon extends Mediator {
  moduleName: string
}
export type IconClass = new () => ModuleIcon

/** Opens, keeps and disposes the feature modules. Screens never build one another: they name a module here. */
export class ModuleMgr extends Mediator {
  static iconPanel: object | null = null

  /** Every module's code does this once when its bundle comes. */
  static registerModule(_id: string, _type: ModuleClass): void {}
  static registerIcon(_key: string, _type: IconClass): void {}

  static openModule(_id: string, _showLoading = true, _startUpParams?: object, _isPreload = false, _syncId = -1): void {}
  static closeModule(_id: string, _syncId = -1): void {}
  static disposeModule(_id: string, _syncId = -1): void {}
  /** All but those in the list. */
  static disposeAllModule(_except: readonly string[] = [], _syncId = -1): void {}

  // --- one after another: each waits until the one before it is done

  static syncOpenModule(_id: string, _showLoading = true, _startUpParams?: object, _isPreload = false): typeof ModuleMgr {
    return ModuleMgr
  }
  static syncCloseModule(_id: string): typeof ModuleMgr {
    return ModuleMgr
  }
  static syncDisposeModule(_id: string): typeof ModuleMgr {
    return ModuleMgr
  }
  static nextSyncOp(_finishedId: number): void {}

  static moduleIsOpen(_id: string): boolean {
    return false
  }
  static moduleIsOpening(_id: string): boolean {
    return false
  }
  static getOpenedModule<M extends BaseModuleMediator>(_id: string): M | null {
    return null
  }
  /** Open with that start parameter; without a key, with those start parameters. */
  static subModuleIsOpen(_id: string, _key: string | null, _value: unknown): boolean {
    return false
  }
  static getLoadingFlag(id: string): string {
    return `module_loading_${id}`
  }
  /** Modules that know of it close themselves when they are done. */
  static delayCloseModule(_id: string): void {}

  static loadModuleIcon(_id: string, _iconKey = _id): void {}
  static removeModuleIcon(_id: string): void {}
}
