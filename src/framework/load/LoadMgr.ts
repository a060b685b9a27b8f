import { Config } from '#common/Config'
import { Log } from '#common/Log'
import { installBackgroundClock } from '#framework/load/backgroundClock'
import { preRender } from '#framework/load/preRender'
import type { Asset, AssetType } from '#platform/engine/assets/Asset'
import type { AssetRequest, LoadDone } from '#platform/engine/assets/assets'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { guard } from '#platform/engine/current'
import type { TimerId } from '#platform/engine/time'
import { now, timers, wallNow } from '#platform/engine/time'
import { web } from '#platform/net/web'

/** A folder of a bundle; "" is all of it. */
export interface DirItem {
  bundle: string
  path: string
}

/** One asset, or with `dir` a whole folder. */
export type AssetItem = Exclude<AssetRequest, { url: string }>

type BundleDone = LoadDone<Bundle>
type Progress = (done: number, total: number) => void

/** Pause between two batches of callbacks for a bundle that has been loaded. */
const CALLBACK_INTERVAL_MS = 20
const BATCH_SIZE = 5
/** The start doesn't wait longer for the list of remote bundles. */
const LIST_TIMEOUT_MS = 10_000

const loadEngineBundle = assets.loadBundle

/**
 * Loads what lies in bundles: `loadRes` a single asset, `loadList` many. (A picture is shown by `showPicture`, which also loads it.)
 *
 * It replaces the engine's bundle loading, so that all requests pass through here. When a bundle has been loaded, the callbacks of its requests run
 * a few at a time, because many of them build modules and windows.
 */
export class LoadMgr {
  /** false: callbacks run at once, all together. For loading a battle, when nothing else is shown. */
  static asyncLoadMode = true

  private static instance: LoadMgr | null = null

  /** Versions of the bundles that lie on the resource host, by name. */
  readonly remoteBundleMark = new Map<string, string>()
  private readonly m_pBundleLoadingDic = new Set<string>()
  private readonly m_pBundleCompleteDic = new Map<string, BundleDone[]>()
  /** Timers of the bundles whose callbacks are being run. */
  private readonly divLoadResInterval = new Map<string, TimerId>()

  static getInstance(): LoadMgr {
    LoadMgr.instance ??= new LoadMgr()
    return LoadMgr.instance
  }

  /** Called once in a run, before anything is loaded. */
  overrideEngine(): void {
    assets.loadBundle = (nameOrUrl, options, done) => {
      if (typeof options === 'function') this.loadBundle(nameOrUrl, null, options)
      else this.loadBundle(nameOrUrl, options, done)
    }
    installBackgroundClock()
    // Loaded early, before anything is drawn with it.
    assets.loadBundle('shaders', null)
  }

  /** Reads the list of bundles that Android phones load from the resource host. `done` is called even if it can't be read. */
  init(done: () => void): void {
    if (!Config.isAndroid) {
      done()
      return
    }
    const url = `${Config.remoteResUrl}bundles.txt?ver=${wallNow()}`
    web.request({ url, timeout: LIST_TIMEOUT_MS }, (reply) => {
      if (reply.ok) {
        Log.i('LoadMgr', url, reply.text)
        this.readRemoteList(reply.text)
      } else console.error('加载远程bundle列表文件失败', reply.failure || reply.status)
      done()
    })
  }

  // --- bundles

  /** A bundle was loaded, or could not be: the callbacks that wait for it begin to run. */
  private bundleComplete(name: string, error: Error | null, bundle: Bundle | null): void {
    this.m_pBundleLoadingDic.delete(name)
    const waiting = this.callbacksFor(name)
    if (!bundle) {
      console.error('LoadMgr/bundleComplete/bundle不存在 err:', error)
      for (const done of waiting.splice(0)) guard(done, null, error, null)
    } else if (LoadMgr.asyncLoadMode) this.startCallbacks(name, bundle, waiting)
    else {
      for (let done = waiting.pop(); done; done = waiting.pop()) guard(done, null, null, bundle)
    }
  }

  /** Loads all at the same time; failed ones count as done. */
  loadBundleList(names: readonly string[] | null | undefined, done: () => void, progress?: Progress | null): void {
    if (!names?.length) {
      done()
      return
    }
    let finished = 0
    for (const name of names) {
      assets.loadBundle(name, null, () => {
        finished++
        progress?.(finished, names.length)
        if (finished === names.length) done()
      })
    }
  }

  loadAllBundle(items: readonly AssetItem[], done: () => void, progress?: Progress | null): void {
    this.loadBundleList(this.getAllBundles(items), done, progress)
  }

  getAllBundles(items: readonly { bundle: string }[]): string[] {
    return [...new Set(items.map((item) => item.bundle))]
  }

  // --- assets

  loadRes<A extends Asset>(
    bundleName: string,
    path: string,
    type: AssetType<A>,
    done?: ((asset: A, path: string) => void) | null,
    failed?: ((error: Error) => void) | null,
  ): void {
    const fail = (error: Error) => {
      console.error(`bundleName:${bundleName} url:${path} ${error}`)
      failed?.(error)
    }
    assets.loadBundle(bundleName, null, (bundleError, bundle) => {
      if (!bundle) return fail(bundleError as Error)
      const ready = bundle.get(path, type)
      if (ready) return done?.(ready, path)
      bundle.load(path, type, (error, asset) => (asset ? done?.(asset, path) : fail(error as Error)))
    })
  }

  /**
   * Loads a few at a time, from the end of the list, which is empty afterwards. Failures are logged and skipped.
   * `progress` counts two steps for each item, because folders take more than one.
   */
  loadList(items: AssetItem[] | null | undefined, progress: Progress | null, done: () => void, preRenders = false): void {
    const list = items ?? []
    const total = list.length * 2
    let steps = 0
    const next = () => {
      if (list.length === 0) return done()
      const batch = list.splice(-BATCH_SIZE)
      const step = () => progress?.(steps++, total)
      assets.loadMany(batch, step, (error, loaded) => {
        if (error) console.error('LoadMgr/loadList/', error)
        if (preRenders) preRender(loaded ?? [])
        timers.once(next)
      })
    }
    this.loadAllBundle(list, () => {
      const inOrder = [...list].reverse()
      assets.fetch(inOrder)
      assets.prepare(inOrder)
      next()
    })
  }

  /** Loads everything in several folders. */
  loadDirList(items: readonly (DirItem | null | undefined)[], progress: Progress | null, done: () => void): void {
    this.getDirAssetsList(items, null, (requests) => {
      if (requests.length === 0) return done()
      assets.loadMany(requests, progress, (error) => {
        if (error) console.error('LoadMgr/loadDirList/', error)
        done()
      })
    })
  }

  /** Lists what is in several folders, without loading it. A folder whose bundle is missing adds nothing. */
  getDirAssetsList(items: readonly (DirItem | null | undefined)[], progress: Progress | null, done: (requests: AssetItem[]) => void): void {
    const wanted: DirItem[] = []
    for (const item of items) if (item && !this.checkDirInList(wanted, item)) wanted.push(item)
    if (wanted.length === 0) {
      done([])
      return
    }
    let requests: AssetItem[] = []
    let finished = 0
    for (const item of wanted) {
      this.loadDirBundle(item, (error, bundle) => {
        if (bundle) requests = [...this.getDirBundleList(bundle, item.path), ...requests]
        else console.error(`LoadMgr/loadDirList/${error}`, 'arg', JSON.stringify(item))
        finished++
        progress?.(finished, wanted.length)
        if (finished === wanted.length) done(requests)
      })
    }
  }

  getDirBundleList(bundle: Bundle, path: string): AssetItem[] {
    return bundle.list(path)
  }

  checkDirInList(list: readonly DirItem[], item: DirItem): boolean {
    return list.some((one) => one.bundle === item.bundle && one.path === item.path)
  }

  loadDirBundle(item: DirItem, done: (error: Error | null, bundle: Bundle | null, item: DirItem) => void): void {
    assets.loadBundle(item.bundle, null, (error, bundle) => done(error, bundle, item))
  }

  // --- in place of the engine's functions

  private loadBundle(nameOrUrl: string, options: { version?: string } | null, done?: BundleDone): void {
    const place = nameOrUrl.replace(/\/+$/, '')
    const name = place.slice(place.lastIndexOf('/') + 1)
    if (done) this.callbacksFor(name).push(done)
    const loaded = assets.getBundle(name)
    if (loaded) this.bundleComplete(name, null, loaded)
    else if (!this.m_pBundleLoadingDic.has(name)) this.load(name, place, options)
  }

  private load(name: string, place: string, options: { version?: string } | null): void {
    this.m_pBundleLoadingDic.add(name)
    const version = this.remoteBundleMark.get(name)
    const complete: BundleDone = (error, bundle) => this.bundleComplete(name, error, bundle)
    if (version === undefined) loadEngineBundle(place, options, complete)
    else loadEngineBundle(Config.remoteResUrl + name, { ...options, version }, complete)
  }

  private callbacksFor(name: string): BundleDone[] {
    let waiting = this.m_pBundleCompleteDic.get(name)
    if (!waiting) {
      waiting = []
      this.m_pBundleCompleteDic.set(name, waiting)
    }
    return waiting
  }

  /** Runs as many callbacks in each tick as fit into its time, but at least one. Later requests join the queue. */
  private startCallbacks(name: string, bundle: Bundle, waiting: BundleDone[]): void {
    if (waiting.length === 0 || this.divLoadResInterval.has(name)) return
    const runCallbacks = () => {
      // The bundle was removed and requested again meanwhile: the callbacks wait for the new one.
      if (this.m_pBundleLoadingDic.has(name)) return
      const newest = assets.getBundle(name) ?? bundle
      const start = now()
      for (let done = waiting.shift(); done; done = waiting.shift()) {
        guard(done, null, null, newest)
        const spent = now() - start
        if (waiting.length === 0 || spent <= Config.frameTimeForAsyncLoadBundleRes) continue
        Log.w('loadBundleRes TimeOut', spent)
        return
      }
      timers.clear(this.divLoadResInterval.get(name))
      this.divLoadResInterval.delete(name)
    }
    this.divLoadResInterval.set(name, timers.every(runCallbacks, CALLBACK_INTERVAL_MS))
  }

  private readRemoteList(text: string): void {
    const lines = text.split(/\r?\n/)
    this.remoteBundleMark.clear()
    for (const line of lines) {
      const [name, version] = line.split(':')
      if (version !== undefined) this.remoteBundleMark.set(name, version)
    }
  }
}
