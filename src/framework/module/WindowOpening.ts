import { Log } from '#common/Log'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { FullViewLoading, LoadingViewType } from '#framework/load/FullViewLoading'
import { preRender } from '#framework/load/preRender'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { WindowCreation } from '#framework/ui/FuiUtil'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { AssetRequest } from '#platform/engine/assets/assets'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { FuiPackage } from '#platform/ui/FuiPackage'

// biome-ignore lint/suspicious/noExplicitAny: windows of modules take what their module starts them with
export type WindowClass<W extends ModuleWindow = ModuleWindow> = new (...args: any[]) => W

/** How its caller wants the window. A later request for the same window takes the place of this part. */
export interface WindowRequest {
  ready: ((window: ModuleWindow) => void) | null
  /** false for windows that are embedded in another one. */
  show: boolean
  startArgs: unknown[]
}

export interface WindowPlan {
  cls: WindowClass
  pkgName: string
  resName: string
  /** The package's path in the module's bundle; null: it is loaded already. */
  pkgPath: string | null
  bundle: Bundle
  resources: AssetRequest[]
  preRenders: boolean
  /** null: without a loading view. */
  loadFlag: string | null
}

interface Listener {
  /** The resources are loaded, and the window is made over the next frames. */
  creating(): void
  built(window: ModuleWindow, request: WindowRequest): void
  failed(reason: unknown): void
}

const LOAD = 'preloadByLoadAny'
const CREATE = 'createWindow'

/** An opening of a window: first its resources are loaded, then the window is made. It ends once: built, failed or cancelled. */
export class WindowOpening {
  private readonly _queue: TaskQueueHelper
  private _creation: WindowCreation | null = null

  constructor(
    private readonly _plan: WindowPlan,
    public request: WindowRequest,
    /** null once the opening has ended, because running loads still call back. */
    private _listener: Listener | null,
  ) {
    const { loadFlag } = _plan
    this._queue = new TaskQueueHelper(null, loadFlag === null ? null : (progress) => FullViewLoading.setProgress(loadFlag, progress))
  }

  get isCreating(): boolean {
    return this._creation !== null
  }

  start(): void {
    const { resources, loadFlag } = this._plan
    // biome-ignore lint/suspicious/noTemplateCurlyInString: the loading view fills it in
    if (loadFlag !== null) FullViewLoading.showLoading(loadFlag, '${progressTxt}', LoadingViewType.TINY)
    const bundles = new Set(resources.flatMap((one) => ('bundle' in one && !assets.getBundle(one.bundle) ? [one.bundle] : [])))
    for (const name of bundles) this._queue.addTask(() => this._loadBundle(name), 1, `bundle_${name}`, 1)
    this._queue.addTask(() => this._load(), 2, LOAD, resources.length)
    this._queue.addTask(() => this._create(), 3, CREATE, 2)
    this._queue.start()
  }

  cancel(): void {
    this._creation?.cancel()
    this._end()
  }

  private _loadBundle(name: string): void {
    assets.loadBundle(name, null, (error) => {
      if (error) this._fail(error)
      else this._queue.finishTask(`bundle_${name}`)
    })
  }

  private _load(): void {
    const { resources, preRenders } = this._plan
    const progress = (finished: number, total: number) => this._queue.setProgress(LOAD, finished / total)
    assets.loadMany(resources, progress, (error, loaded) => {
      if (!this._listener) return
      if (error) {
        this._fail(error)
        return
      }
      if (preRenders) preRender(loaded ?? [])
      this._queue.finishTask(LOAD)
    })
  }

  private _create(): void {
    const { cls, pkgName, resName, pkgPath, bundle } = this._plan
    if (pkgPath !== null) FuiPackage.add(bundle, pkgPath)
    if (!FuiPackage.has(pkgName, resName)) {
      this._fail(new Error(`there is no "${resName}" in package "${pkgName}"`))
      return
    }
    this._listener?.creating()
    try {
      this._creation = FuiUtil.createWindowAsync(pkgName, resName, cls, (window) => this._built(window), ...this.request.startArgs)
      this._creation.onFailed = (error) => this._fail(error)
      // The constructor may have closed the module.
      if (!this._listener) this._creation.cancel()
    } catch (error) {
      this._fail(error)
    }
  }

  private _built(window: ModuleWindow): void {
    const listener = this._listener
    this._end()
    Log.d(`window open complete:${this._plan.pkgName} ${this._plan.resName}`)
    listener?.built(window, this.request)
  }

  private _fail(reason: unknown): void {
    const listener = this._listener
    this._end()
    listener?.failed(reason)
  }

  private _end(): void {
    this._listener = null
    this._queue.dispose()
    if (this._plan.loadFlag !== null) FullViewLoading.closeLoading(this._plan.loadFlag)
  }
}
