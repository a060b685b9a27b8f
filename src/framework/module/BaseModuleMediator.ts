import { CallBackVo } from '#common/CallBackVo'
import { DebugValue } from '#common/DebugValue'
import { ModuleState } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ModuleWindow } from '#framework/module/ModuleWindow'
import type { WindowClass, WindowPlan, WindowRequest } from '#framework/module/WindowOpening'
import { WindowOpening } from '#framework/module/WindowOpening'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { AssetRequest } from '#platform/engine/assets/assets'
import { assets } from '#platform/engine/assets/assets'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { guard } from '#platform/engine/current'
import { Mediator } from '#platform/notify/Mediator'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { globals } from '#platform/util/globals'

/** Start parameters that every module has. Each adds its own. */
export interface CommonStartUpParams {
  /** The popup queue's entry that opened the module. It ends when the module closes. */
  delayCookie?: number
  /** The popup queue's entry ends as soon as the module is open. */
  delDelayOnOpened?: boolean
  onOpened?: (() => void) | CallBackVo
  /** The player has to answer it: it stays when a match or replay begins, which closes all other modules. */
  staysOpen?: boolean
}

/** A path in the module's bundle, a web address, or a request. A request without a bundle means the module's. */
export type WindowRes = string | AssetRequest | { path: string }

export interface WindowOptions<W extends ModuleWindow> {
  /** By default the module's id. */
  pkgName?: string
  /** Called when the window has been made. */
  ready?: (window: W) => void
  /** The package's path in the module's bundle. Only needed if `resources` doesn't contain the package. */
  pkgPath?: string
  /** What is loaded before the window is made. By default the whole UI folder of the module. */
  resources?: readonly WindowRes[]
  showLoading?: boolean
  /** false for a window that is embedded in another one. */
  show?: boolean
  /** Passed to the window's constructor and to its `onStartUp`. */
  startArgs?: unknown[]
}

/** The folder of a module's package and pictures in its bundle. */
const UI_FOLDER = 'fui'

/** Owns the windows of one module. `ModuleMgr` builds, starts, closes and disposes the mediator. New modules extend `OneWindowMediator` or `MyModuleMediator`. */
// biome-ignore lint/suspicious/noExplicitAny: most modules read a few members and declare none
export class BaseModuleMediator<Params extends object = any> extends Mediator {
  // --- options, which subclasses set in their constructor

  closeModuleWhenNoneView = true
  /** Whether disposing the module also frees its bundle. */
  removeBundleWhenClose = true
  removeFuiOfModuleBundle = true
  /** Never disposed while closed modules are kept at all. */
  staticModule = false
  /** Uploads the textures of a window to the graphics device before it opens. */
  preRenderUiTexture = false
  /** Tables that are loaded before the start: "faq.csv". */
  configFiles: string[] = []

  // --- written by `ModuleMgr`

  moduleName = ''
  moduleBundle!: Bundle
  moduleState = ModuleState.CACHE
  /** A cached module is disposed when this reaches 0. It gets less with each other module that closes. */
  openWeight = 0
  /** The module was opened again while it was open. Its windows are then shown even if their options say `show: false`. */
  handledOpenModule = false
  /** Read by modules that may finish something before they close. */
  delayClose = false

  // --- of the last start

  startUpParams: (Params & CommonStartUpParams) | undefined
  isPreload = false
  delayCookie: number | undefined
  delDelayOnOpened: boolean | undefined
  onOpened: CommonStartUpParams['onOpened']

  // --- windows

  readonly relatedViews: BaseWindow[] = []
  /** By package and component name. */
  readonly relatedViewMap = new Map<string, BaseWindow>()
  /** The window that was opened or shown last. */
  mainWin: BaseWindow | null = null
  disposed = false

  /** Windows that are still loading, by the window's key. */
  private readonly openings = new Map<string, WindowOpening>()
  /** Entries of popup queues that opened the module earlier. They too end when the module closes. */
  private readonly earlierCookies: number[] = []
  /** The module was opened and hasn't been left yet. Not `moduleState`, because with `delayClose` only the second close leaves it. */
  private isEntered = false
  private _syncId = -1

  override getMediatorName(): string {
    return UIDefine.getModuleMediator(this.moduleName)
  }

  /** Id of the queued operation that waits for this opening. Setting a lower id has no effect. */
  get syncId(): number {
    return this._syncId
  }

  set syncId(id: number) {
    this._syncId = Math.max(this._syncId, id)
  }

  // --- start

  /** Subclasses call this first and then open their first window. */
  startModule(startUpParams?: Params, isPreload = false): void {
    if (!isPreload) MVCMgr.facade.registerMediator(this)
    Log.i(this.moduleName, 'startModule', startUpParams)
    if (!isPreload) Log.rainbow(this.moduleName)
    if (DebugValue.isDebug) globals.publish(this.getMediatorName(), this)
    this.moduleState = isPreload ? ModuleState.CACHE : ModuleState.OPENED
    this.isPreload = isPreload
    if (!isPreload) this.isEntered = true
    this.startUpParams = startUpParams
    const { delayCookie, delDelayOnOpened, onOpened } = (startUpParams ?? {}) as CommonStartUpParams
    if (this.delayCookie !== undefined && this.delayCookie !== delayCookie) this.holdDelayNotice(this.delayCookie)
    this.delayCookie = delayCookie
    this.delDelayOnOpened = delDelayOnOpened
    this.onOpened = onOpened
  }

  /** Every module calls this once after each start, mostly when its first window is ready, because other operations wait for it. */
  dispatchModuleOpenComplete(): void {
    Log.i(this.moduleName, 'Module load complete')
    // A window that finds nothing to show may have closed the module meanwhile.
    if (this.moduleState === ModuleState.OPENED) this.sendNotification(MainNotes.MODULE_OPEN_COMPLETE, this.moduleName)
    else if (this.isPreload) FullViewLoading.closeLoading(ModuleMgr.getLoadingFlag(this.moduleName))
    if (this.delayCookie !== undefined && this.delDelayOnOpened) MVCMgr.delayProxy.delDelayNotice(this.delayCookie)
    if (this.onOpened instanceof CallBackVo) this.onOpened.apply()
    else this.onOpened?.()
    if (this.syncId > 0) ModuleMgr.nextSyncOp(this.syncId)
  }

  // --- opening windows

  /**
   * Loads and makes the window, or shows it again. If it is still loading, only the request is replaced.
   */
  openModuleWindow<W extends ModuleWindow>(cls: WindowClass<W>, resName: string, options: WindowOptions<W> = {}): void {
    const { pkgName = this.moduleName, ready = null, pkgPath = null, resources = null, showLoading = false, show = true, startArgs = [] } = options
    const key = pkgName + resName
    const request: WindowRequest = { ready: ready as WindowRequest['ready'], show, startArgs }
    const known = this.relatedViewMap.get(key) as ModuleWindow | undefined
    if (known) {
      this.showWindow(known, request)
      return
    }
    const running = this.openings.get(key)
    if (running) {
      running.request = request
      return
    }
    const { list, pkgPath: path } = this.checkWindowRes(resources, pkgPath)
    if (!list) {
      this.reportFailure('dependOnRes参数中没有有效的记录，或者没有fui资源目录，或者fui资源目录没有内容')
      return
    }
    const { moduleBundle: bundle, preRenderUiTexture: preRenders } = this
    const loadFlag = showLoading ? this.getLoadFlag(pkgName, resName) : null
    this.startOpening(key, { cls, pkgName, resName, pkgPath: path, bundle, resources: list, preRenders, loadFlag }, request)
  }

  private startOpening(key: string, plan: WindowPlan, request: WindowRequest): void {
    const opening: WindowOpening = new WindowOpening(plan, request, {
      // A window that is being made cancels all others that are still loading, so that never two are made at once.
      creating: () => this.cancelOpenings((other) => other !== opening),
      built: (window, latest) => {
        this.openings.delete(key)
        window.moduleMediator = this
        this.relateView(window, key)
        this.showWindow(window, latest)
      },
      failed: (reason) => {
        this.openings.delete(key)
        this.reportFailure(reason)
      },
    })
    this.openings.set(key, opening)
    opening.start()
    this.cancelOpenings((other) => other !== opening && !other.isCreating)
  }

  /** Starts and shows the window, unless the module was only preloaded. */
  private showWindow(window: ModuleWindow, { ready, show, startArgs }: WindowRequest): void {
    this.mainWin = window
    if (this.isOpen && (show || this.handledOpenModule)) {
      window.beginOpening()
      guard(window.onStartUp, window, ...startArgs)
      // `onStartUp` may have closed the window because there was nothing to show.
      if (this.isOpen && !window.isDisposed) window.show()
    }
    if (ready) guard(ready, null, window)
  }

  private get isOpen(): boolean {
    return this.moduleState === ModuleState.OPENED
  }

  private reportFailure(reason: unknown): void {
    console.error(this.moduleName, reason)
    ModuleMgr.windowFailed(this, this, reason)
  }

  /** Returns what has to be loaded for a window, and the path of its package. Without `resources` it is the module's whole UI folder. */
  checkWindowRes(resources: readonly WindowRes[] | null = null, pkgPath: string | null = null): { list: AssetRequest[] | null; pkgPath: string | null } {
    const { moduleBundle: bundle } = this
    const list = resources?.length ? resources.map((one) => this.toRequest(one)) : bundle.list(UI_FOLDER)
    if (list.length === 0) return { list: null, pkgPath }
    const description = list.find((one) => 'path' in one && one.bundle === bundle.name && bundle.has(one.path, BufferAsset)) as { path: string } | undefined
    return { list, pkgPath: pkgPath ?? description?.path ?? null }
  }

  private toRequest(resource: WindowRes): AssetRequest {
    if (typeof resource !== 'string') return 'path' in resource ? { bundle: this.moduleBundle.name, ...resource } : resource
    return /^https?:\/\//.test(resource) ? { url: resource } : { bundle: this.moduleBundle.name, path: resource }
  }

  getLoadFlag(pkgName: string, resName: string): string {
    return `openModule_${this.moduleName}_${pkgName}_${resName}`
  }

  /** Cancels windows that are still loading. */
  clearOpenWindowQueue(): void {
    this.cancelOpenings((opening) => !opening.isCreating)
  }

  /** Cancels the window that is being made. */
  clearSyncCreateWindowOperation(): void {
    this.cancelOpenings((opening) => opening.isCreating)
  }

  private cancelOpenings(isUnwanted: (opening: WindowOpening) => boolean = () => true): void {
    for (const [key, opening] of this.openings) {
      if (!isUnwanted(opening)) continue
      this.openings.delete(key)
      opening.cancel()
    }
  }

  // --- the module's windows

  /** Adds a window to the module, until it is disposed. Hidden windows are used again. */
  relateView(window: BaseWindow, key: string): void {
    if (this.disposed || this.relatedViews.includes(window)) return
    this.relatedViews.push(window)
    this.relatedViewMap.set(key, window)
    window.on(TypeDefine.WINDOW_DISPOSED, this.unrelateView, this)
  }

  unrelateView(window: BaseWindow): void {
    window.off(TypeDefine.WINDOW_DISPOSED, this.unrelateView, this)
    for (const [key, one] of this.relatedViewMap) if (one === window) this.relatedViewMap.delete(key)
    const at = this.relatedViews.indexOf(window)
    if (at < 0) return
    this.relatedViews.splice(at, 1)
    if (this.closeModuleWhenNoneView && this.relatedViews.length === 0 && !this.disposed) ModuleMgr.closeModule(this.moduleName)
  }

  /** For windows that have to be made anew. The module stays open. */
  protected disposeWindows(): void {
    const { closeModuleWhenNoneView } = this
    this.closeModuleWhenNoneView = false
    for (const window of [...this.relatedViews]) window.dispose()
    this.closeModuleWhenNoneView = closeModuleWhenNoneView
  }

  removeWindowObserver(): void {
    for (const window of this.relatedViews) if (window instanceof ModuleWindow) window.removeObserver()
  }

  // --- for `ModuleMgr`

  /** Also cancels windows that are still loading. */
  hideModuleWindow(): void {
    this.cancelOpenings()
    if (!this.mainWin) return
    for (const window of new Set([this.mainWin, ...this.relatedViews])) hideWindow(window)
    FuiRoot.inst.updateModalLayer()
  }

  /** The player leaves the module. Called once for each opening, however the module closes. */
  protected onLeave(): void {}

  private leave(): void {
    if (!this.isEntered) return
    this.isEntered = false
    guard(this.onLeave, this)
  }

  /** Called at each closing, and again when a closed module is disposed. What the player's leaving brings about belongs into `onLeave`. */
  onClose(): void {
    this.leave()
    if (this.wasRegistered) this.sendNotification(MainNotes.MODULE_CLOSED, this.moduleName)
    this.removeWindowObserver()
    this.unregister()
  }

  /** This popup entry, too, is to end when the module closes. */
  holdDelayNotice(cookie: number): void {
    this.earlierCookies.push(cookie)
  }

  /** Ends the popup entries that opened the module, so that the next popups can come. */
  stepDelayNotice(): void {
    const cookies = this.earlierCookies.splice(0)
    if (this.delayCookie !== undefined) cookies.push(this.delayCookie)
    this.delayCookie = undefined
    for (const cookie of cookies) MVCMgr.delayProxy.delDelayNotice(cookie)
  }

  dispose(): void {
    this.leave()
    this.disposed = true
    this.cancelOpenings()
    for (const window of [...this.relatedViews]) window.dispose()
    this.mainWin = null
    this.relatedViews.length = 0
    const { moduleBundle: bundle, moduleName } = this
    if (this.removeFuiOfModuleBundle) FuiUtil.removePkgsOfBundle(bundle.name)
    if (this.removeBundleWhenClose) {
      bundle.releaseAll()
      assets.removeBundle(bundle)
    }
    Log.i(moduleName, 'Module disposed')
    LocalEventDispatcher.disposeInst(moduleName)
    if (this.wasRegistered) this.sendNotification(MainNotes.MODULE_DISPOSED, moduleName)
    this.unregister()
  }

  private unregister(): void {
    const name = this.getMediatorName()
    if (MVCMgr.facade.retrieveMediator(name) === this) MVCMgr.facade.removeMediator(name)
  }
}

/** Windows on the window layer close with their animation. An embedded window is removed at once, because its host would wait for the animation. */
function hideWindow(window: BaseWindow): void {
  if (!window.parent) return
  if (window.parent === FuiRoot.inst.windowLayer) {
    window.hide()
    return
  }
  window.removeFromParent()
  window.onHide()
  FuiRoot.inst.adjustWindowLayer()
}
