import { above } from '#common/above'
import { Config } from '#common/Config'
import { ModuleState } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { FullViewLoading, LoadingViewType } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseModuleMediator, CommonStartUpParams } from '#framework/module/BaseModuleMediator'
import type { IconClass } from '#framework/module/ModuleIcons'
import { ModuleIcons } from '#framework/module/ModuleIcons'
import { ModuleQueue } from '#framework/module/ModuleQueue'
import { moduleHooks } from '#framework/module/moduleHooks'
import type { StartRecord } from '#framework/module/startRecords'
import { Toasts } from '#framework/ui/Toasts'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { isGone } from '#platform/engine/assets/Gone'
import { guard, reportError } from '#platform/engine/current'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'
import { DataConfigMgr } from '#tables/DataConfigMgr'
import type { GameIconPanle } from '#widgets/icons/GameIconPanle'

export type ModuleClass = new () => BaseModuleMediator

/** `hasFailed`: the module isn't open because it couldn't be, and not because it was closed before. */
type OpeningCallback = (isOpen: boolean, hasFailed: boolean) => void

/** How a module is to be started when it has been loaded. */
interface OpenRequest {
  startUpParams: CommonStartUpParams | undefined
  /** The module is only loaded and built, not shown. */
  isPreload: boolean
  /** Id of the queued operation that waits for this opening; −1: none. */
  syncId: number
  /** Popup entries of earlier requests that this one has replaced. */
  earlierCookies: number[]
}

/** The phases of a module. A module without an entry isn't loaded. */
type ModuleEntry =
  /** The module's bundle is being loaded. */
  | { phase: 'loading'; request: OpenRequest }
  /** The module is built, and the tables that it needs are being loaded. */
  | { phase: 'preparing'; request: OpenRequest; mediator: BaseModuleMediator }
  /** The module was started. `moduleState` of the mediator tells whether it is open. */
  | { phase: 'built'; mediator: BaseModuleMediator }
  /** The module is being closed or disposed. Requests that come during this wait in `postponed`. */
  | { phase: 'leaving'; postponed: (() => void)[]; closing?: BaseModuleMediator }

/** Screens from which a player can go on. */
const HOMES: readonly string[] = [UIDefine.HudMain, UIDefine.RoomModule]
const NOT_AVAILABLE_TEXT = '功能暂未开启'
const OPENING_FAILED_TEXT = '暂时无法打开，请稍后再试'

/** Modules whose tables aren't loaded yet. One that is closed and opened again meanwhile still has to wait for them. */
const withoutTables = new WeakSet<BaseModuleMediator>()
const queue = new ModuleQueue()
const icons = new ModuleIcons()
/** The callbacks of `afterOpening`, by module id. */
const openingCallbacks = new Map<string, OpeningCallback[]>()
/** The screen that the player can't do without, and that has failed. He is asked about it, and the queue waits. */
let missing: { id: string; syncId: number; question: { hideNow(): void } | null } | null = null

/** Opens, closes, caches and disposes modules. Modules open each other through it, by id. */
export class ModuleMgr extends Mediator {
  /** How many closed modules are cached. A cached one is disposed when this many others have closed after it. */
  static readonly MAX_MODULE_CACHE = 4

  private static readonly moduleDefines = new Map<string, ModuleClass>()
  private static readonly moduleDic = new Map<string, ModuleEntry>()
  /** Closed modules that are kept for the next opening, the oldest first. */
  private static readonly moduleCache: BaseModuleMediator[] = []

  static get iconPanel(): GameIconPanle | null {
    return icons.panel
  }

  static set iconPanel(panel: GameIconPanle | null) {
    icons.panel = panel
  }

  /** Called by every module's code, each time its bundle is loaded. */
  static registerModule(id: string, type: ModuleClass): void {
    ModuleMgr.moduleDefines.set(id, type)
  }

  static registerIcon(key: string, type: IconClass): void {
    icons.moduleIconDefines.set(key, type)
  }

  // --- opening

  /**
   * Opens a module. One that is open already is started again with the new parameters. `showLoading`: a loading view covers the screen until it is
   * open. `isPreload`: it is only built.
   */
  static openModule<Id extends string>(id: Id, showLoading = true, startUpParams?: StartRecord<Id>, isPreload = false, syncId = -1): void {
    Log.i(`ModuleMgr/openModule打开模块：${id}`)
    const entry = ModuleMgr.moduleDic.get(id)
    if (entry?.phase === 'leaving') {
      entry.postponed.push(() => ModuleMgr.openModule(id, showLoading, startUpParams, isPreload, syncId))
      return
    }
    // A few modules start with a plain page number, which has none of the common members.
    const request: OpenRequest = { startUpParams: startUpParams as object | undefined, isPreload, syncId, earlierCookies: [] }
    if (!isPreload) request.syncId = Math.max(syncId, endQuestion(id))
    if (!ModuleMgr.hasModule(id)) {
      Log.w('ModuleMgr', `没有这个模块，跳过：${id}`)
      showFailure(request, null, NOT_AVAILABLE_TEXT)
      finishOpening(id, false)
      releaseRequest(request)
      return
    }
    const hasWindows = entry?.phase === 'built' && entry.mediator.relatedViews.length > 0
    if (showLoading && (isPreload ? !entry : !hasWindows)) FullViewLoading.showLoading(ModuleMgr.getLoadingFlag(id), '', LoadingViewType.TINY)
    if (!entry) ModuleMgr.load(id, request)
    else if (entry.phase === 'built') ModuleMgr.reopen(entry.mediator, request)
    else mergeRequests(entry.request, request)
  }

  /** Call this before `openModule`. `done` is called once: with true when the module is open, with false if it has failed or was closed before. */
  static afterOpening(id: string, done: OpeningCallback): void {
    openingCallbacks.set(id, [...(openingCallbacks.get(id) ?? []), done])
  }

  private static load(id: string, request: OpenRequest): void {
    const entry: ModuleEntry = { phase: 'loading', request }
    ModuleMgr.moduleDic.set(id, entry)
    const loaded = assets.getBundle(id)
    if (loaded) {
      ModuleMgr.build(id, request, loaded)
      return
    }
    assets.loadBundle(id, null, (error, bundle) => {
      const current = ModuleMgr.moduleDic.get(id)
      if (current === entry) ModuleMgr.build(id, request, bundle, error)
      // The module was closed meanwhile. If it was opened again since, that opening uses the bundle.
      else if (!current && bundle) assets.removeBundle(bundle)
    })
  }

  private static build(id: string, request: OpenRequest, bundle: Bundle | null, error?: Error | null): void {
    const mediator = bundle && ModuleMgr.makeMediator(id)
    if (!mediator) {
      if (bundle) assets.removeBundle(bundle)
      // A bundle that registers only an icon counts as no module.
      const text = bundle && !ModuleMgr.moduleDefines.has(id) ? NOT_AVAILABLE_TEXT : OPENING_FAILED_TEXT
      ModuleMgr.openingFailed(id, request, () => ModuleMgr.endFailedOpening(id, request), error, text)
      return
    }
    mediator.moduleName = id
    mediator.moduleBundle = bundle
    if (mediator.configFiles.length === 0) ModuleMgr.startBuilt(mediator, request)
    else ModuleMgr.prepare(mediator, request)
  }

  private static prepare(mediator: BaseModuleMediator, request: OpenRequest): void {
    const id = mediator.moduleName
    withoutTables.add(mediator)
    const entry: ModuleEntry = { phase: 'preparing', request, mediator }
    ModuleMgr.moduleDic.set(id, entry)
    const ready = () => {
      withoutTables.delete(mediator)
      if (ModuleMgr.moduleDic.get(id) === entry) ModuleMgr.startBuilt(mediator, request)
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

  private static startBuilt(mediator: BaseModuleMediator, request: OpenRequest): void {
    ModuleMgr.moduleDic.set(mediator.moduleName, { phase: 'built', mediator })
    ModuleMgr.start(mediator, request)
  }

  private static reopen(mediator: BaseModuleMediator, request: OpenRequest): void {
    const wasCached = ModuleMgr.uncache(mediator)
    if (request.isPreload) {
      releaseRequest(request)
      return
    }
    if (!wasCached) mediator.handledOpenModule = true
    if (withoutTables.has(mediator)) ModuleMgr.prepare(mediator, request)
    else ModuleMgr.start(mediator, request)
  }

  private static start(mediator: BaseModuleMediator, request: OpenRequest): void {
    mediator.syncId = request.syncId
    for (const cookie of request.earlierCookies) mediator.holdDelayNotice(cookie)
    try {
      mediator.startModule(request.startUpParams, request.isPreload)
    } catch (error) {
      reportError(error)
      ModuleMgr.windowFailed(mediator, request)
      releaseRequest(request)
    }
  }

  /** The module won't open: releases everything that waits for it. */
  private static endFailedOpening(id: string, request: OpenRequest): void {
    ModuleMgr.moduleDic.delete(id)
    finishOpening(id, false)
    releaseRequest(request)
  }

  /** A window of the module could not be made. If the module shows nothing else, it closes and can be opened again. */
  static windowFailed(mediator: BaseModuleMediator, wanted: Asked = mediator, reason?: unknown): void {
    const { moduleName: id, syncId } = mediator
    if (!mediator.relatedViews.some((window) => window.isVisible())) {
      ModuleMgr.openingFailed(id, { ...wanted, syncId }, () => ModuleMgr.closeModule(id), reason)
      return
    }
    showFailure(wanted, reason)
    finishOpening(id, true)
    if (syncId > 0) queue.next(syncId)
  }

  /**
   * Nothing of the module can be shown. If it was to be the player's only screen, the one that it replaces stays, and he is asked whether to try again.
   * `end` releases what waits for the module.
   */
  private static openingFailed(id: string, request: Omit<OpenRequest, 'earlierCookies'>, end: () => void, error?: unknown, text?: string): void {
    const { startUpParams, syncId } = request
    const isMissed = isAskedFor(request) && ModuleMgr.isMissed(id, syncId)
    if (isMissed) {
      if (isGone(error)) moduleHooks.offerRestart()
      ModuleMgr.forgetMissing()
      queue.heldId = syncId
    } else showFailure(request, error, text)
    finishOpening(id, false, true)
    end()
    if (isMissed) missing = { id, syncId, question: moduleHooks.askToRetry(() => ModuleMgr.openModule(id, true, startUpParams as never)) }
  }

  /** Whether the player would stand before an empty picture without the module. A battle that has begun meanwhile is a screen, too. */
  private static isMissed(id: string, syncId: number): boolean {
    const stays = (home: string) => home !== id && ModuleMgr.moduleIsOpen(home) && !queue.willClose(home)
    return (HOMES.includes(id) || queue.isReplacing(syncId)) && !GlobalValue.isInBattle && !HOMES.some(stays)
  }

  /** The player isn't asked any more about a screen that couldn't be opened, or only not about that one. The queue goes on. */
  static forgetMissing(id = missing?.id): void {
    const syncId = endQuestion(id)
    if (syncId > 0) queue.next(syncId)
  }

  // --- closing

  /** The closed module stays in the cache for a while, in case the player comes back. */
  static closeModule(id: string, syncId = -1): void {
    const entry = ModuleMgr.moduleDic.get(id)
    if (entry?.phase === 'leaving') {
      entry.postponed.push(() => ModuleMgr.closeModule(id, syncId))
      return
    }
    ModuleMgr.forgetMissing(id)
    if (entry?.phase === 'loading') ModuleMgr.cancelOpening(id, entry)
    else if (entry) ModuleMgr.close(entry.mediator)
    if (entry?.phase === 'preparing') releaseRequest(entry.request)
    if (syncId !== -1) queue.next(syncId)
  }

  private static close(mediator: BaseModuleMediator): void {
    const id = mediator.moduleName
    const hide = () => {
      guard(mediator.hideModuleWindow, mediator)
      guard(mediator.onClose, mediator)
      mediator.moduleState = ModuleState.CLOSE
      // Last, because caching may dispose other modules, whose listeners may open this one again.
      if (Config.useModuleCache && !mediator.staticModule) ModuleMgr.cache(mediator)
    }
    const postponed = ModuleMgr.runAsLeaving(id, hide, mediator)
    ModuleMgr.moduleDic.set(id, { phase: 'built', mediator })
    if (!Config.useModuleCache) ModuleMgr.disposeModule(id)
    ModuleMgr.releaseWaiting(mediator)
    for (const op of postponed) op()
  }

  /** Runs `act`, which closes or disposes the module, and returns the requests that came during it. */
  private static runAsLeaving(id: string, act: () => void, closing?: BaseModuleMediator): (() => void)[] {
    const postponed: (() => void)[] = []
    ModuleMgr.moduleDic.set(id, { phase: 'leaving', postponed, closing })
    finishOpening(id, false)
    act()
    return postponed
  }

  /** Continues the popup queues and queued operations that have waited for the module. */
  private static releaseWaiting(mediator: BaseModuleMediator): void {
    mediator.stepDelayNotice()
    if (mediator.syncId > 0) queue.next(mediator.syncId)
  }

  /** Ends an opening before the module was started. */
  private static cancelOpening(id: string, entry: ModuleEntry & { request: OpenRequest }): void {
    if (entry.phase === 'preparing') entry.mediator.dispose()
    ModuleMgr.endFailedOpening(id, entry.request)
  }

  // --- the cache

  private static cache(mediator: BaseModuleMediator): void {
    const { moduleCache, MAX_MODULE_CACHE } = ModuleMgr
    mediator.moduleState = ModuleState.CACHE
    // One that has failed, and that the player is asked about, doesn't age: its disposal would end the question.
    for (const other of moduleCache.filter((one) => one !== mediator && one.moduleName !== missing?.id)) {
      other.openWeight--
      if (other.openWeight <= 0) ModuleMgr.disposeModule(other.moduleName)
    }
    if (!moduleCache.includes(mediator)) {
      if (moduleCache.length >= MAX_MODULE_CACHE) ModuleMgr.disposeModule(lowestWeight(moduleCache).moduleName)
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

  /** Disposes the module with everything that belongs to it. Static modules are only closed, unless caching is switched off. */
  static disposeModule(id: string, syncId = -1): void {
    const entry = ModuleMgr.moduleDic.get(id)
    if (entry?.phase === 'leaving') {
      entry.postponed.push(() => ModuleMgr.disposeModule(id, syncId))
      return
    }
    ModuleMgr.forgetMissing(id)
    if (entry?.phase === 'built') {
      if (entry.mediator.staticModule && Config.useModuleCache) ModuleMgr.close(entry.mediator)
      else ModuleMgr.disposeBuilt(entry.mediator)
    } else if (entry) ModuleMgr.cancelOpening(id, entry)
    if (syncId !== -1) queue.next(syncId)
  }

  private static disposeBuilt(mediator: BaseModuleMediator): void {
    const id = mediator.moduleName
    const postponed = ModuleMgr.runAsLeaving(id, () => {
      ModuleMgr.uncache(mediator)
      guard(mediator.onClose, mediator)
      guard(mediator.dispose, mediator)
    })
    ModuleMgr.moduleDic.delete(id)
    ModuleMgr.releaseWaiting(mediator)
    for (const op of postponed) op()
  }

  /** Modules in `except`, and those that were started with `staysOpen`, stay, unless they are closed and only cached. */
  static disposeAllModule(except: readonly string[] = [], syncId = -1): void {
    for (const id of [...ModuleMgr.moduleDic.keys()]) if (!except.includes(id) && !staysOpen(ModuleMgr.moduleDic.get(id))) ModuleMgr.disposeModule(id)
    for (const mediator of [...ModuleMgr.moduleCache]) ModuleMgr.disposeModule(mediator.moduleName)
    if (syncId !== -1) queue.next(syncId)
  }

  // --- queued operations: each waits for the one before; an opening ends when the module reports that it is open

  /** Not at once: opens the module when the operations that were queued before have ended. */
  static syncOpenModule<Id extends string>(id: Id, showLoading = true, startUpParams?: StartRecord<Id>, isPreload = false): typeof ModuleMgr {
    queue.add((syncId) => ModuleMgr.openModule(id, showLoading, startUpParams, isPreload, syncId))
    return ModuleMgr
  }

  static syncCloseModule(id: string): typeof ModuleMgr {
    ModuleMgr.forgetMissing(id)
    queue.add((syncId) => ModuleMgr.closeModule(id, syncId), id)
    return ModuleMgr
  }

  static syncDisposeModule(id: string): typeof ModuleMgr {
    ModuleMgr.forgetMissing(id)
    queue.add((syncId) => ModuleMgr.disposeModule(id, syncId), id)
    return ModuleMgr
  }

  /** Reports the end of the queued operation with that id; −1: of the running one. */
  static nextSyncOp(finishedId: number): void {
    queue.next(finishedId)
  }

  // --- questions

  /** Ids from tables and pushes have to be checked with this, because they may name a module that the client doesn't have. Some bundles contain only an icon. */
  static hasModule(id: string): boolean {
    return ModuleMgr.moduleDefines.has(id) || (assets.hasCode(id) && !assets.getBundle(id))
  }

  /** True from the module's start on; its window may still be loading. */
  static moduleIsOpen(id: string): boolean {
    return ModuleMgr.getOpenedModule(id) !== null
  }

  /** Whether the module's bundle is still being loaded, if only for a preload. */
  static moduleIsOpening(id: string): boolean {
    return ModuleMgr.moduleDic.get(id)?.phase === 'loading'
  }

  /** Whether the module will open as soon as its bundle and tables are loaded, perhaps after a question to the player. */
  static moduleWillOpen(id: string): boolean {
    const entry = ModuleMgr.moduleDic.get(id)
    return missing?.id === id || (!!entry && 'request' in entry && !entry.request.isPreload)
  }

  /** Whether the module is open or will be. One that is only preloaded isn't wanted yet. */
  static isWanted(id: string): boolean {
    return ModuleMgr.moduleIsOpen(id) || ModuleMgr.moduleWillOpen(id)
  }

  static getOpenedModule<M extends BaseModuleMediator = BaseModuleMediator>(id: string): M | null {
    const entry = ModuleMgr.moduleDic.get(id)
    const mediator = entry?.phase === 'built' ? entry.mediator : entry?.phase === 'leaving' ? entry.closing : undefined
    return mediator?.moduleState === ModuleState.OPENED ? (mediator as M) : null
  }

  /** Whether the module is open and its start parameter `key` has that value. Without a key `value` is the whole start record. */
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

  /** For modules that read `delayClose` and close themselves when they have finished. */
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
    finishOpening(note.body, true)
  }
}

function staysOpen(entry: ModuleEntry | undefined): boolean {
  if (!entry || entry.phase === 'leaving') return false
  if (entry.phase !== 'built') return !!entry.request.startUpParams?.staysOpen
  return entry.mediator.moduleState === ModuleState.OPENED && !!entry.mediator.startUpParams?.staysOpen
}

/** Adds a second request to the one for which the module is being loaded. Its parameters replace the earlier ones, unless it is only a preload. */
function mergeRequests(waiting: OpenRequest, { startUpParams, isPreload, syncId }: OpenRequest): void {
  waiting.syncId = Math.max(waiting.syncId, syncId)
  if (isPreload) return
  const cookie = waiting.startUpParams?.delayCookie
  if (cookie !== undefined) waiting.earlierCookies.push(cookie)
  waiting.startUpParams = startUpParams
  waiting.isPreload = false
}

/** Ends the question about the module, if there is one. Returns the queued operation that waits for the answer; −1: none. */
function endQuestion(id: string | undefined): number {
  if (!missing || missing.id !== id) return -1
  const { syncId, question } = missing
  missing = null
  queue.heldId = -1
  question?.hideNow()
  return syncId
}

/** Removes the loading view and calls the callbacks of `afterOpening`. */
function finishOpening(id: string, isOpen: boolean, hasFailed = false): void {
  FullViewLoading.closeLoading(ModuleMgr.getLoadingFlag(id))
  const waiting = openingCallbacks.get(id) ?? []
  openingCallbacks.delete(id)
  for (const done of waiting) guard(done, null, isOpen, hasFailed)
}

/** Continues the popup queues and queued operations that have waited for this opening. */
function releaseRequest({ startUpParams, syncId, earlierCookies }: OpenRequest): void {
  for (const cookie of [...earlierCookies, startUpParams?.delayCookie]) if (cookie !== undefined) MVCMgr.delayProxy.delDelayNotice(cookie)
  if (syncId > 0) queue.next(syncId)
}

type Asked = Pick<OpenRequest, 'startUpParams' | 'isPreload'>

/** False for popups and preloads. */
function isAskedFor({ startUpParams, isPreload }: Asked): boolean {
  return !isPreload && startUpParams?.delayCookie === undefined
}

function showFailure(request: Asked, error: unknown, text = OPENING_FAILED_TEXT): void {
  if (!isAskedFor(request)) return
  if (isGone(error)) moduleHooks.offerRestart()
  else Toasts.show(text)
}

/** The module with the lowest `openWeight`; among equals the oldest. */
function lowestWeight(modules: readonly BaseModuleMediator[]): BaseModuleMediator {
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
