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

/** What the caller wants of the window. A later request for the same window replaces it. */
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
  /** The resources are loaded, and the window is about to be made, over several frames. */
  creating(): void
  built(window: ModuleWindow, request: WindowRequest): void
  failed(reason: unknown): void
}

const LOAD = 'preloadByLoadAny'
const CREATE = 'createWindow'

/** Loads the resources of a window and then makes it. Ends in one of three ways: built, failed or cancelled. */
export class WindowOpening {
  private readonly queue: TaskQueueHelper
  private creation: WindowCreation | null = null

  constructor(
    private readonly plan: WindowPlan,
    public request: WindowRequest,
    /** null when the opening has ended. Needed because running loads still call back. */
    private listener: Listener | null,
  ) {
    const { loadFlag } = plan
    this.queue = new TaskQueueHelper(null, loadFlag === null ? null : (progress) => FullViewLoading.setProgress(loadFlag, progress))
  }

  get isCreating(): boolean {
    return this.creation !== null
  }

  start(): void {
    const { resources, loadFlag } = this.plan
    // biome-ignore lint/suspicious/noTemplateCurlyInString: the loading view fills it in
    if (loadFlag !== null) FullViewLoading.showLoading(loadFlag, '${progressTxt}', LoadingViewType.TINY)
    const bundles = new Set(resources.flatMap((one) => ('bundle' in one && !assets.getBundle(one.bundle) ? [one.bundle] : [])))
    for (const name of bundles) this.queue.addTask(() => this.loadBundle(name), 1, `bundle_${name}`, 1)
    this.queue.addTask(() => this.load(), 2, LOAD, resources.length)
    this.queue.addTask(() => this.create(), 3, CREATE, 2)
    this.queue.start()
  }

  cancel(): void {
    this.creation?.cancel()
    this.end()
  }

  private loadBundle(name: string): void {
    assets.loadBundle(name, null, (error) => {
      if (error) this.fail(error)
      else this.queue.finishTask(`bundle_${name}`)
    })
  }

  private load(): void {
    const { resources, preRenders } = this.plan
    const progress = (finished: number, total: number) => this.queue.setProgress(LOAD, finished / total)
    assets.loadMany(resources, progress, (error, loaded) => {
      if (!this.listener) return
      if (error) {
        this.fail(error)
        return
      }
      if (preRenders) preRender(loaded ?? [])
      this.queue.finishTask(LOAD)
    })
  }

  private create(): void {
    const { cls, pkgName, resName, pkgPath, bundle } = this.plan
    if (pkgPath !== null) FuiPackage.add(bundle, pkgPath)
    if (!FuiPackage.has(pkgName, resName)) {
      this.fail(new Error(`there is no "${resName}" in package "${pkgName}"`))
      return
    }
    this.listener?.creating()
    try {
      this.creation = FuiUtil.createWindowAsync(pkgName, resName, cls, (window) => this.built(window), ...this.request.startArgs)
      this.creation.onFailed = (error) => this.fail(error)
      // The window's constructor may have closed the module, which cancels the opening.
      if (!this.listener) this.creation.cancel()
    } catch (error) {
      this.fail(error)
    }
  }

  private built(window: ModuleWindow): void {
    const listener = this.listener
    this.end()
    Log.d(`window open complete:${this.plan.pkgName} ${this.plan.resName}`)
    listener?.built(window, this.request)
  }

  private fail(reason: unknown): void {
    const listener = this.listener
    this.end()
    listener?.failed(reason)
  }

  private end(): void {
    this.listener = null
    this.queue.dispose()
    if (this.plan.loadFlag !== null) FullViewLoading.closeLoading(this.plan.loadFlag)
  }
}
