import type { CallBackVo } from '#common/CallBackVo'
import { ModuleState } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import type { BaseWindow } from '#framework/module/BaseWindow'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { AssetRequest } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { Mediator } from '#platform/notify/Mediator'

/** What every module understands; the rest of the record belongs to the module. */
export interface CommonStartUpParams {
  /** The entry of the popup queues that opened the module: it ends when the module closes. */
  delayCookie?: number
  /** It ends as soon as the module is open. */
  delDelayOnOpened?: boolean
  onOpened?: (() => void) | CallBackVo
}

// biome-ignore lint/suspicious/noExplicitAny: windows of modules take what their module starts them with
export type WindowClass<W extends ModuleWindow = ModuleWindow> = new (...args: any[]) => W

/** Paths of the module's bundle, addresses, or requests as they are. */
export type WindowRes = string | AssetRequest

/** Owns the windows of one module. `ModuleMgr` builds, starts, closes and disposes it. */
// biome-ignore lint/suspicious/noExplicitAny: most modules read a few members and declare none
export class BaseModuleMediator<Params extends object = any> extends Mediator {
  moduleName = ''
  moduleBundle!: Bundle
  moduleState = ModuleState.CACHE
  closeModuleWhenNoneView = true
  removeBundleWhenClose = true
  removeFuiOfModuleBundle = true
  /** Never disposed while closed modules are kept at all. */
  staticModule = false
  preRenderUiTexture = false
  openWeight = 0
  /** Tables that are loaded before the start: "faq.csv". */
  configFiles: string[] = []
  handledOpenModule = false
  startUpParams: (Params & CommonStartUpParams) | undefined
  isPreload = false
  delayCookie: number | undefined
  delDelayOnOpened: boolean | undefined
  onOpened: (() => void) | CallBackVo | undefined
  delayClose = false
  readonly relatedViews: BaseWindow[] = []
  readonly relatedViewMap = new Map<string, BaseWindow>()
  mainWin: BaseWindow | null = null
  disposed = false
  syncId = -1

  override getMediatorName(): string {
    return UIDefine.getModuleMediator(this.moduleName)
  }

  /** Subclasses call this first and then open their first window. */
  startModule(_startUpParams?: Params, _isPreload = false): void {}

  /** Opens the window, or shows it again. `ready` runs once it is there. */
  openModuleWindow<W extends ModuleWindow>(
    _cls: WindowClass<W>,
    _pkgName: string,
    _resName: string,
    _ready: ((window: W) => void) | null = null,
    _pkgPath: string | null = null,
    _resources: readonly WindowRes[] | null = null,
    _showLoading = false,
    _show = true,
    ..._startArgs: unknown[]
  ): void {}

  checkWindowRes(_resources: readonly WindowRes[] | null = null, pkgPath: string | null = null): { list: AssetRequest[] | null; pkgPath: string | null } {
    return { list: null, pkgPath }
  }

  getLoadFlag(pkgName: string, resName: string): string {
    return `openModule_${this.moduleName}_${pkgName}_${resName}`
  }

  /** Every module tells once for each start that it is open: others wait for it. */
  dispatchModuleOpenComplete(): void {}

  relateView(_window: BaseWindow, _key: string): void {}
  unrelateView(_window: BaseWindow): void {}
  removeWindowObserver(): void {}
  clearOpenWindowQueue(): void {}
  clearSyncCreateWindowOperation(): void {}

  // --- for `ModuleMgr`

  hideModuleWindow(): void {}
  onClose(): void {}
  stepDelayNotice(): void {}
  dispose(): void {}
}
