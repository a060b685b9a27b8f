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

/** What every module understands; the rest of the record belongs to the module. */
export interface CommonStartUpParams {
  /** The entry of the popup queues that opened the module: it ends when the module closes. */
  delayCookie?: number
  /** The popup entry ends as soon as the module is open. */
  delDelayOnOpened?: boolean
  onOpened?: (() => void) | CallBackVo
}

/** Paths in the module's bundle, web addresses, or whole requests; a request without a bundle means the module's. */
export type WindowRes = string | AssetRequest | { path: string }

export interface WindowOptions<W extends ModuleWindow> {
  /** The module's id unless given. */
  pkgName?: string
  /** Runs once the window is there. */
  ready?: (window: W) => void
  /** The package's path in the module's bundle, if that can't be told from the resources. */
  pkgPath?: string
  /** What is loaded first; the whole UI folder of the module unless given. */
  resources?: readonly WindowRes[]
  showLoading?: boolean
  /** false for a window that somebody embeds. */
  show?: boolean
  /** For the window's constructor and its `onStartUp`. */
  startArgs?: unknown[]
}

/** The folder of a module's package and pictures in its bundle. */
const UI_FOLDER = 'fui'

/** Owns the windows of one module. `ModuleMgr` builds, starts, closes and disposes the mediator. */
// biome-ignore lint/suspicious/noExplicitAny: most modules read a few members and declare none
export class BaseModuleMediator<Params extends object = any> extends Mediator {
  // --- how the module wants to be treated; subclasses set these in their constructor

  closeModuleWhenNoneView = true
  /** Whether disposing the module also frees its bundle. */
  removeBundleWhenClose = true
  removeFuiOfModuleBundle = true
  /** Never disposed while closed modules are kept at all. */
  staticModule = false
  /** Draws the textures of a window once before it opens. */
  preRenderUiTexture = false
  /** Tables that are loaded before the start: "faq.csv". */
  configFiles: string[] = []

  // --- what `ModuleMgr` keeps here

  moduleName = ''
  moduleBundle!: Bundle
  moduleState = ModuleState.CACHE
  /** How long the module stays in the cache: one less with each other module that closes. */
  openWeight = 0
  /** Opened again while it was built already: its windows are shown even if their opening says otherwise. */
  handledOpenModule = false
  /** For modules that may finish something before they really close. */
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
  /** Opened or shown again last. */
  mainWin: BaseWindow | null = null
  disposed = false

  /** Windows that are still loading, by the window's key. */
  private readonly openings = new Map<string, WindowOpening>()
  /** Popup entries of earlier starts: they too end only when the module closes. */
  private readonly heldCookies: number[] = []
  private _syncId = -1

  override getMediatorName(): string {
    return UIDefine.getModuleMediator(this.moduleName)
  }

  /** Id of the queued operation that waits for this opening; only grows. */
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
    if (DebugValue.isDebug) globals.publish(this.getMediatorName(), this)
    this.moduleState = isPreload ? ModuleState.CACHE : ModuleState.OPENED
    this.isPreload = isPreload
    this.startUpParams = startUpParams
    const { delayCookie, delDelayOnOpened, onOpened } = (startUpParams ?? {}) as CommonStartUpParams
    if (this.delayCookie !== undefined && this.delayCookie !== delayCookie) this.holdDelayNotice(this.delayCookie)
    this.delayCookie = delayCookie
    this.delDelayOnOpened = delDelayOnOpened
    this.onOpened = onOpened
  }

  /** Every module tells once for each start that it is open, mostly when its first window is ready: others wait for it. */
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
   * Loads and builds the window, or shows it again. A further opening takes the place of one that is still loading.
   */
  openModuleWindow<W extends ModuleWindow>(cls: WindowClass<W>, resName: string, options: WindowOptions<W> = {}): void {
    const { pkgName = this.moduleName, ready = null, pkgPath = null, resources = null, showLoading = false, show = true, startArgs = [] } = options
    const key = pkgName + resName
    const request: WindowRequest = { ready: ready as WindowRequest['ready'], show, startArgs }
    const known = this.relatedViewMap.get(key) as ModuleWindow | undefined
    if (known) {
      this.present(known, request)
      return
    }
    const running = this.openings.get(key)
    if (running) {
      running.request = request
      return
    }
    const { list, pkgPath: path } = this.checkWindowRes(resources, pkgPath)
    if (!list) {
      this.openingFailed('dependOnRes参数中没有有效的记录，或者没有fui资源目录，或者fui资源目录没有内容')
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
        this.present(window, latest)
      },
      failed: (reason) => {
        this.openings.delete(key)
        this.openingFailed(reason)
      },
    })
    this.openings.set(key, opening)
    opening.start()
    this.cancelOpenings((other) => other !== opening && !other.isCreating)
  }

  /** Starts and shows the window, unless the module was only preloaded. */
  private present(window: ModuleWindow, { ready, show, startArgs }: WindowRequest): void {
    this.mainWin = window
    if (this.isOpen && (show || this.handledOpenModule)) {
      window.registerObserver()
      guard(window.onStartUp, window, ...startArgs)
      // `onStartUp` may have closed the window because there was nothing to show.
      if (this.isOpen && !window.isDisposed) window.show()
    }
    if (ready) guard(ready, null, window)
  }

  private get isOpen(): boolean {
    return this.moduleState === ModuleState.OPENED
  }

  private openingFailed(reason: unknown): void {
    console.error(this.moduleName, reason)
    ModuleMgr.windowFailed(this)
  }

  /** What has to be loaded for a window, and where its package lies. Without resources: the whole UI folder of the module. */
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

  /** Windows that are still loading never come. */
  clearOpenWindowQueue(): void {
    this.cancelOpenings((opening) => !opening.isCreating)
  }

  /** The window that is being made never comes. */
  clearSyncCreateWindowOperation(): void {
    this.cancelOpenings((opening) => opening.isCreating)
  }

  private cancelOpenings(which: (opening: WindowOpening) => boolean = () => true): void {
    for (const [key, opening] of this.openings) {
      if (!which(opening)) continue
      this.openings.delete(key)
      opening.cancel()
    }
  }

  // --- the module's windows

  /** The window belongs to the module until it is disposed; hidden ones are used again. */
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

  removeWindowObserver(): void {
    for (const window of this.relatedViews) if (window instanceof ModuleWindow) window.removeObserver()
  }

  // --- for `ModuleMgr`

  /** Windows that are still loading are cancelled. */
  hideModuleWindow(): void {
    this.cancelOpenings()
    if (!this.mainWin) return
    for (const window of new Set([this.mainWin, ...this.relatedViews])) hideWindow(window)
    FuiRoot.inst.updateModalLayer()
  }

  onClose(): void {
    if (this.wasRegistered) this.sendNotification(MainNotes.MODULE_CLOSED, this.moduleName)
    this.removeWindowObserver()
    this.unregister()
  }

  /** The popup queues wait until the module closes for this entry as well. */
  holdDelayNotice(cookie: number): void {
    this.heldCookies.push(cookie)
  }

  /** The popups that opened the module are over: the next ones may come. */
  stepDelayNotice(): void {
    const cookies = this.heldCookies.splice(0)
    if (this.delayCookie !== undefined) cookies.push(this.delayCookie)
    this.delayCookie = undefined
    for (const cookie of cookies) MVCMgr.delayProxy.delDelayNotice(cookie)
  }

  dispose(): void {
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
