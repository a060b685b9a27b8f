import { above } from '#common/above'
import { Config } from '#common/Config'
import { ModuleState } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { Log } from '#common/Log'
import { FullViewLoading, LoadingViewType } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseModuleMediator, CommonStartUpParams } from '#framework/module/BaseModuleMediator'
import type { IconClass } from '#framework/module/ModuleIcons'
import { ModuleIcons } from '#framework/module/ModuleIcons'
import { ModuleQueue } from '#framework/module/ModuleQueue'
import type { StartRecord } from '#framework/module/startRecords'
import { Toasts } from '#framework/ui/Toasts'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { guard, reportError } from '#platform/engine/current'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'
import { DataConfigMgr } from '#tables/DataConfigMgr'
import type { GameIconPanle } from '#widgets/icons/GameIconPanle'

export type ModuleClass = new () => BaseModuleMediator

/** How a module shall start once it is there. */
interface OpenRequest {
  startUpParams: CommonStartUpParams | undefined
  /** Only built, not shown. */
  isPreload: boolean
  /** Id of the queued operation that waits for this opening; −1: none. */
  syncId: number
  /** Popup entries of requests that a later one has replaced. */
  heldCookies: number[]
}

/** The phases of a module. One without an entry isn't loaded at all. */
type ModuleEntry =
  /** The module's bundle is being loaded. */
  | { phase: 'loading'; request: OpenRequest }
  /** The module is built, and the tables that it needs are being loaded. */
  | { phase: 'preparing'; request: OpenRequest; mediator: BaseModuleMediator }
  /** The module was started. `moduleState` of the mediator tells whether it is open. */
  | { phase: 'built'; mediator: BaseModuleMediator }
  /** The module is just closing or being disposed. Requests that come meanwhile wait in `later`. */
  | { phase: 'leaving'; later: (() => void)[]; closing?: BaseModuleMediator }

const NOT_THERE = '功能暂未开启'
const FAILED = '暂时无法打开，请稍后再试'

/** Modules whose tables haven't been loaded yet. One that is closed and opened again meanwhile still has to wait for them. */
const unprepared = new WeakSet<BaseModuleMediator>()
const queue = new ModuleQueue()
const icons = new ModuleIcons()
/** By module id: callbacks that hear how its next opening ends. */
const watchers = new Map<string, ((isOpen: boolean) => void)[]>()

/** Opens, keeps and disposes the feature modules. Screens never build one another: they name a module here. */
export class ModuleMgr extends Mediator {
  /** How many closed modules are kept. Each is disposed when so many others have closed after it. */
  static readonly MAX_MODULE_CACHE = 4

  private static readonly moduleDefines = new Map<string, ModuleClass>()
  private static readonly moduleDic = new Map<string, ModuleEntry>()
  /** Closed modules that may be disposed, the one kept longest first. */
  private static readonly moduleCache: BaseModuleMediator[] = []

  static get iconPanel(): GameIconPanle | null {
    return icons.panel
  }

  static set iconPanel(panel: GameIconPanle | null) {
    icons.panel = panel
  }

  /** Every module's code does this each time its bundle comes. */
  static registerModule(id: string, type: ModuleClass): void {
    ModuleMgr.moduleDefines.set(id, type)
  }

  static registerIcon(key: string, type: IconClass): void {
    icons.moduleIconDefines.set(key, type)
  }

  // --- opening

  /** A module that is open starts again with the new parameters. `isPreload`: it is built and waits for the real opening. */
  static openModule<Id extends string>(id: Id, showLoading = true, startUpParams?: StartRecord<Id>, isPreload = false, syncId = -1): void {
    Log.i(`ModuleMgr/openModule打开模块：${id}`)
    const entry = ModuleMgr.moduleDic.get(id)
    if (entry?.phase === 'leaving') {
      entry.later.push(() => ModuleMgr.openModule(id, showLoading, startUpParams, isPreload, syncId))
      return
    }
    // A few modules start with a plain page number, which has none of the common members.
    const request: OpenRequest = { startUpParams: startUpParams as object | undefined, isPreload, syncId, heldCookies: [] }
    if (!ModuleMgr.hasModule(id)) {
      Log.w('ModuleMgr', `没有这个模块，跳过：${id}`)
      tellFailure(request, NOT_THERE)
      endWaiting(id, false)
      settle(request)
      return
    }
    const hasWindows = entry?.phase === 'built' && entry.mediator.relatedViews.length > 0
    if (showLoading && (isPreload ? !entry : !hasWindows)) FullViewLoading.showLoading(ModuleMgr.getLoadingFlag(id), '', LoadingViewType.TINY)
    if (!entry) ModuleMgr.load(id, request)
    else if (entry.phase === 'built') ModuleMgr.reopen(entry.mediator, request)
    else if (entry.phase === 'preparing' && isPreload) entry.request.syncId = Math.max(entry.request.syncId, syncId)
    else join(entry.request, request)
  }

  /** Call this before opening the module: `done` hears once whether it has opened, or has failed or closed before that. */
  static afterOpening(id: string, done: (isOpen: boolean) => void): void {
    watchers.set(id, [...(watchers.get(id) ?? []), done])
  }

  private static load(id: string, request: OpenRequest): void {
    const entry: ModuleEntry = { phase: 'loading', request }
    ModuleMgr.moduleDic.set(id, entry)
    const loaded = assets.getBundle(id)
    if (loaded) {
      ModuleMgr.build(id, request, loaded)
      return
    }
    assets.loadBundle(id, null, (_error, bundle) => {
      const current = ModuleMgr.moduleDic.get(id)
      if (current === entry) ModuleMgr.build(id, request, bundle)
      // The module was closed meanwhile. The bundle stays if a later opening waits for it.
      else if (!current && bundle) assets.removeBundle(bundle)
    })
  }

  private static build(id: string, request: OpenRequest, bundle: Bundle | null): void {
    const mediator = bundle && ModuleMgr.makeMediator(id)
    if (!mediator) {
      if (bundle) assets.removeBundle(bundle)
      // A bundle that registers only an icon counts as no module.
      tellFailure(request, bundle && !ModuleMgr.moduleDefines.has(id) ? NOT_THERE : FAILED)
      ModuleMgr.abandon(id, request)
      return
    }
    mediator.moduleName = id
    mediator.moduleBundle = bundle
    if (mediator.configFiles.length === 0) ModuleMgr.enter(mediator, request)
    else ModuleMgr.prepare(mediator, request)
  }

  private static prepare(mediator: BaseModuleMediator, request: OpenRequest): void {
    const id = mediator.moduleName
    unprepared.add(mediator)
    const entry: ModuleEntry = { phase: 'preparing', request, mediator }
    ModuleMgr.moduleDic.set(id, entry)
    const ready = () => {
      unprepared.delete(mediator)
      if (ModuleMgr.moduleDic.get(id) === entry) ModuleMgr.enter(mediator, request)
    }
    const progress = (fraction: number) => FullViewLoading.setProgress(ModuleMgr.getLoadingFlag(id), fraction)
    DataConfigMgr.loadConfig(mediator.configFiles, ready, progress, Config.remoteDataConfigUrl)
  }

  private static makeMediator(id: string): BaseModuleMediator | null {
    const Type = ModuleMgr.moduleDefines.get(id)
    if (!Type) {
      console.error(`当前不存在模块定义：${id}`)
      return null
    }
    try {
      return new Type()
    } catch (error) {
      reportError(error)
      return null
    }
  }

  private static enter(mediator: BaseModuleMediator, request: OpenRequest): void {
    ModuleMgr.moduleDic.set(mediator.moduleName, { phase: 'built', mediator })
    ModuleMgr.start(mediator, request)
  }

  private static reopen(mediator: BaseModuleMediator, request: OpenRequest): void {
    const wasCached = ModuleMgr.uncache(mediator)
    if (request.isPreload) {
      settle(request)
      return
    }
    if (!wasCached) mediator.handledOpenModule = true
    if (unprepared.has(mediator)) ModuleMgr.prepare(mediator, request)
    else ModuleMgr.start(mediator, request)
  }

  private static start(mediator: BaseModuleMediator, request: OpenRequest): void {
    mediator.syncId = request.syncId
    for (const cookie of request.heldCookies) mediator.holdDelayNotice(cookie)
    try {
      mediator.startModule(request.startUpParams, request.isPreload)
    } catch (error) {
      reportError(error)
      ModuleMgr.windowFailed(mediator, request)
      settle(request)
    }
  }

  /** The module failed to load: releases everything that waits for it. */
  private static abandon(id: string, request: OpenRequest): void {
    ModuleMgr.moduleDic.delete(id)
    endWaiting(id, false)
    settle(request)
  }

  /** A window of the module could not be made. If the module shows nothing else, it closes and can be opened again. */
  static windowFailed(mediator: BaseModuleMediator, wanted: Pick<OpenRequest, 'startUpParams' | 'isPreload'> = mediator): void {
    const { moduleName: id, syncId } = mediator
    tellFailure(wanted)
    if (!mediator.relatedViews.some((window) => window.isVisible())) {
      ModuleMgr.closeModule(id)
      return
    }
    endWaiting(id, true)
    if (syncId > 0) queue.next(syncId)
  }

  // --- closing

  /** The closed module is kept for a while, in case the player comes back. */
  static closeModule(id: string, syncId = -1): void {
    const entry = ModuleMgr.moduleDic.get(id)
    if (entry?.phase === 'leaving') {
      entry.later.push(() => ModuleMgr.closeModule(id, syncId))
      return
    }
    if (entry?.phase === 'loading') ModuleMgr.cancel(id, entry)
    else if (entry) ModuleMgr.close(entry.mediator)
    if (entry?.phase === 'preparing') settle(entry.request)
    if (syncId !== -1) queue.next(syncId)
  }

  private static close(mediator: BaseModuleMediator): void {
    const id = mediator.moduleName
    const hide = () => {
      guard(mediator.hideModuleWindow, mediator)
      guard(mediator.onClose, mediator)
      mediator.moduleState = ModuleState.CLOSE
      // After `moduleState` is set: caching may dispose other modules, and a listener of that may open this one again.
      if (Config.useModuleCache && !mediator.staticModule) ModuleMgr.cache(mediator)
    }
    const later = ModuleMgr.leave(id, hide, mediator)
    ModuleMgr.moduleDic.set(id, { phase: 'built', mediator })
    if (!Config.useModuleCache) ModuleMgr.disposeModule(id)
    ModuleMgr.release(mediator)
    for (const op of later) op()
  }

  /** Closes or disposes the module by `act`, and returns the requests that came meanwhile. */
  private static leave(id: string, act: () => void, closing?: BaseModuleMediator): (() => void)[] {
    const later: (() => void)[] = []
    ModuleMgr.moduleDic.set(id, { phase: 'leaving', later, closing })
    endWaiting(id, false)
    act()
    return later
  }

  /** Lets everybody go on who has waited for the module to open or to close. */
  private static release(mediator: BaseModuleMediator): void {
    mediator.stepDelayNotice()
    if (mediator.syncId > 0) queue.next(mediator.syncId)
  }

  /** Ends an opening whose module has never started. */
  private static cancel(id: string, entry: ModuleEntry & { request: OpenRequest }): void {
    if (entry.phase === 'preparing') entry.mediator.dispose()
    ModuleMgr.abandon(id, entry.request)
  }

  // --- the cache

  private static cache(mediator: BaseModuleMediator): void {
    const { moduleCache, MAX_MODULE_CACHE } = ModuleMgr
    mediator.moduleState = ModuleState.CACHE
    for (const other of moduleCache.filter((one) => one !== mediator)) {
      other.openWeight--
      if (other.openWeight <= 0) ModuleMgr.disposeModule(other.moduleName)
    }
    if (!moduleCache.includes(mediator)) {
      if (moduleCache.length >= MAX_MODULE_CACHE) ModuleMgr.disposeModule(lightest(moduleCache).moduleName)
      moduleCache.push(mediator)
    }
    mediator.openWeight = MAX_MODULE_CACHE
  }

  private static uncache(mediator: BaseModuleMediator): boolean {
    const at = ModuleMgr.moduleCache.indexOf(mediator)
    if (at >= 0) ModuleMgr.moduleCache.splice(at, 1)
    return at >= 0
  }

  // --- disposing

  /** Disposes the module with everything that belongs to it. Static modules only close, unless no closed module is kept. */
  static disposeModule(id: string, syncId = -1): void {
    const entry = ModuleMgr.moduleDic.get(id)
    if (entry?.phase === 'leaving') {
      entry.later.push(() => ModuleMgr.disposeModule(id, syncId))
      return
    }
    if (entry?.phase === 'built') {
      if (entry.mediator.staticModule && Config.useModuleCache) ModuleMgr.close(entry.mediator)
      else ModuleMgr.discard(entry.mediator)
    } else if (entry) ModuleMgr.cancel(id, entry)
    if (syncId !== -1) queue.next(syncId)
  }

  private static discard(mediator: BaseModuleMediator): void {
    const id = mediator.moduleName
    const later = ModuleMgr.leave(id, () => {
      ModuleMgr.uncache(mediator)
      guard(mediator.onClose, mediator)
      guard(mediator.dispose, mediator)
    })
    ModuleMgr.moduleDic.delete(id)
    ModuleMgr.release(mediator)
    for (const op of later) op()
  }

  /** Modules in `except` are spared, unless they are closed and only kept in the cache. */
  static disposeAllModule(except: readonly string[] = [], syncId = -1): void {
    for (const id of [...ModuleMgr.moduleDic.keys()]) if (!except.includes(id)) ModuleMgr.disposeModule(id)
    for (const mediator of [...ModuleMgr.moduleCache]) ModuleMgr.disposeModule(mediator.moduleName)
    if (syncId !== -1) queue.next(syncId)
  }

  // --- one after another: an opening is done when the module says that it is open

  static syncOpenModule<Id extends string>(id: Id, showLoading = true, startUpParams?: StartRecord<Id>, isPreload = false): typeof ModuleMgr {
    queue.add((syncId) => ModuleMgr.openModule(id, showLoading, startUpParams, isPreload, syncId))
    return ModuleMgr
  }

  static syncCloseModule(id: string): typeof ModuleMgr {
    queue.add((syncId) => ModuleMgr.closeModule(id, syncId))
    return ModuleMgr
  }

  static syncDisposeModule(id: string): typeof ModuleMgr {
    queue.add((syncId) => ModuleMgr.disposeModule(id, syncId))
    return ModuleMgr
  }

  /** The queued operation of that id is done; −1: whichever is running. */
  static nextSyncOp(finishedId: number): void {
    queue.next(finishedId)
  }

  // --- questions

  /** Tables, pushes and buttons may name modules that this client comes without. A bundle may also bring no more than an icon. */
  static hasModule(id: string): boolean {
    return ModuleMgr.moduleDefines.has(id) || (assets.hasCode(id) && !assets.getBundle(id))
  }

  static moduleIsOpen(id: string): boolean {
    return ModuleMgr.getOpenedModule(id) !== null
  }

  /** Whether the module's bundle is still being loaded. */
  static moduleIsOpening(id: string): boolean {
    return ModuleMgr.moduleDic.get(id)?.phase === 'loading'
  }

  static getOpenedModule<M extends BaseModuleMediator = BaseModuleMediator>(id: string): M | null {
    const entry = ModuleMgr.moduleDic.get(id)
    const mediator = entry?.phase === 'built' ? entry.mediator : entry?.phase === 'leaving' ? entry.closing : undefined
    return mediator?.moduleState === ModuleState.OPENED ? (mediator as M) : null
  }

  /** Open with that start parameter; without a key, with those start parameters. */
  static subModuleIsOpen(id: string, key: string | null, value: unknown): boolean {
    const mediator = ModuleMgr.getOpenedModule(id)
    if (!mediator) return false
    const own = key ? mediator.startUpParams?.[key] || null : mediator.startUpParams
    // biome-ignore lint/suspicious/noDoubleEquals: ids come as numbers and as texts
    return own == value
  }

  static getLoadingFlag(id: string): string {
    return `module_loading_${id}`
  }

  /** For modules that read `delayClose`: they close themselves when they are done. */
  static delayCloseModule(id: string): void {
    const entry = ModuleMgr.moduleDic.get(id)
    if (entry && 'mediator' in entry) entry.mediator.delayClose = true
  }

  // --- icons of the lobby

  static loadModuleIcon(id: string, iconKey = id): void {
    if (assets.hasCode(id) || icons.moduleIconDefines.has(iconKey)) icons.load(id, iconKey)
    else Log.w('ModuleMgr', `没有这个模块，跳过图标：${id}`)
  }

  static removeModuleIcon(id: string): void {
    icons.remove(id)
  }

  // --- as a mediator

  override listNotificationInterests(): string[] {
    return [MainNotes.MODULE_OPEN_COMPLETE]
  }

  override handleNotification(note: Notification): void {
    endWaiting(note.body, true)
  }
}

/** Joins two openings of a module that isn't built yet: the later parameters hold, but a preload doesn't replace those of a real opening. */
function join(waiting: OpenRequest, { startUpParams, isPreload, syncId }: OpenRequest): void {
  waiting.syncId = Math.max(waiting.syncId, syncId)
  if (isPreload && !waiting.isPreload) return
  const cookie = waiting.startUpParams?.delayCookie
  if (cookie !== undefined) waiting.heldCookies.push(cookie)
  waiting.startUpParams = startUpParams
  waiting.isPreload = false
}

/** Removes the loading view and tells the watchers. */
function endWaiting(id: string, isOpen: boolean): void {
  FullViewLoading.closeLoading(ModuleMgr.getLoadingFlag(id))
  const waiting = watchers.get(id) ?? []
  watchers.delete(id)
  for (const done of waiting) guard(done, null, isOpen)
}

/** Lets the popup queues and the queued operations go on that have waited for this opening. */
function settle({ startUpParams, syncId, heldCookies }: OpenRequest): void {
  for (const cookie of [...heldCookies, startUpParams?.delayCookie]) if (cookie !== undefined) MVCMgr.delayProxy.delDelayNotice(cookie)
  if (syncId > 0) queue.next(syncId)
}

/** Popups and preloads fail without a message, because the player hasn't asked for them. */
function tellFailure({ startUpParams, isPreload }: Pick<OpenRequest, 'startUpParams' | 'isPreload'>, words = FAILED): void {
  if (!isPreload && startUpParams?.delayCookie === undefined) Toasts.show(words)
}

/** The module with the lowest weight; among equals the oldest. */
function lightest(modules: readonly BaseModuleMediator[]): BaseModuleMediator {
  return modules.reduce((least, one) => (one.openWeight < least.openWeight ? one : least))
}

MVCMgr.enter('ModuleMgr', ModuleMgr)

declare module '#platform/notify/Notification' {
  /** Each has the module's id. */
  interface NoteBodies {
    MODULE_OPEN_COMPLETE: string
    MODULE_CLOSED: string
    MODULE_DISPOSED: string
  }
}

declare module '#common/above' {
  interface Above {
    ModuleMgr: typeof ModuleMgr
  }
}
above.ModuleMgr = ModuleMgr
