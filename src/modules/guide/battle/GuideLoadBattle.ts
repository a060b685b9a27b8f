import type { BattleData } from '#battle/define/snapshot'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MainTimer } from '#framework/MainTimer'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import { now } from '#platform/engine/time'
import { BattleOpening } from '#session/battle/BattleOpening'
import { askToRetry } from '#session/guide/retryLoading'

const TASK_RES_LOAD = 'TASK_RES_LOAD'
const TASK_MESH_INIT = 'TASK_MESH_INIT'
const TASK_BATTLE_DATA_INIT = 'TASK_BATTLE_DATA_INIT'
const VIRTUAL_BAR = 'VirtualBar'
/** Share of the real load from which on the bar moves fast enough without its virtual part. */
const NEARLY_LOADED = 0.67
/** How often the virtual part moves by up to `MAX_CREEP`, if the real load has gained less than `MIN_PROGRESS` meanwhile. */
const CREEP_INTERVAL_MS = 500
const MIN_PROGRESS = 0.01
const MAX_CREEP = 0.03

export interface LoadOptions {
  /** Name of its loading view, or of its task in `parent`. */
  name: string
  parent?: TaskQueueHelper
  /** Whether a part of the bar moves on by itself while the real load makes no progress. */
  virtualBar: boolean
  /** Whether a battle server has to be told when the client is ready. */
  resReadyOk: boolean
  done(): void
}

/** Follows the loading of a battle that a tutorial leads into: its resources, its module and its map. */
export class GuideLoadBattle {
  /** Per cent of the bar that belong to its virtual part. */
  static readonly VirtualBarProgress = 30

  private readonly queue = new TaskQueueHelper(
    () => this.complete(),
    (progress) => this.show(progress),
  )
  /** How full the virtual part is, from 0 to 1. */
  private virtual = 0
  private lastCreep = Number.NEGATIVE_INFINITY
  private lastReal = 0
  private readonly opening = new BattleOpening({ loaded: (percent) => this.filesLoaded(percent), failed: askToRetry })

  constructor(private readonly options: LoadOptions) {
    const virtual = options.virtualBar ? GuideLoadBattle.VirtualBarProgress : 0
    const weights = { [VIRTUAL_BAR]: virtual, [TASK_RES_LOAD]: 85 - virtual, [TASK_MESH_INIT]: 10, [TASK_BATTLE_DATA_INIT]: 5 }
    // These tasks are finished by notifications.
    for (const [task, weight] of Object.entries(weights)) if (weight > 0) this.queue.addTask(() => {}, 1, task, weight)
    if (virtual) MainTimer.instance.node.on(MainTimer.ON_TIMER, this.tick, this)
    this.queue.start()
  }

  /** false while the match is still being made. */
  get isLoading(): boolean {
    return this.opening.hasBattle
  }

  setLoadData(battle: BattleData): void {
    this.opening.start(battle)
  }

  getModuleComplete(moduleId: string): void {
    if (moduleId === UIDefine.BattleModule) this.queue.finishTask(TASK_BATTLE_DATA_INIT)
  }

  getMeshMapProgress(share: number): void {
    this.queue.setProgress(TASK_MESH_INIT, share)
  }

  getMeshMapInited(): void {
    this.queue.finishTask(TASK_MESH_INIT)
  }

  /** The battle won't come. */
  cancel(): void {
    this.opening.stop()
    this.queue.dispose()
    this.release()
  }

  private filesLoaded(percent: number): void {
    this.queue.setProgress(TASK_RES_LOAD, percent / 100)
    if (percent < 100) return
    this.queue.finishTask(TASK_RES_LOAD)
    ModuleMgr.closeModule(UIDefine.Agreement)
  }

  private show(progress: number): void {
    const { name, parent } = this.options
    if (parent) parent.setProgress(name, progress)
    else FullViewLoading.setProgress(name, progress)
  }

  private complete(): void {
    const { parent, resReadyOk, done } = this.options
    if (!parent) MVCMgr.facade.sendNotification(MainNotes.USER_ALL_LOAD_OK)
    this.release()
    if (resReadyOk) CMD.instance.resReadyOk()
    done()
  }

  private release(): void {
    const { name, parent } = this.options
    this.stopTicking()
    if (parent) parent.finishTask(name)
    else FullViewLoading.closeLoading(name)
  }

  private tick(): void {
    const real = this.queue.progress - (this.virtual * GuideLoadBattle.VirtualBarProgress) / 100
    if (real >= NEARLY_LOADED) this.setVirtual(1)
    else if (now() - this.lastCreep >= CREEP_INTERVAL_MS) {
      this.lastCreep = now()
      if (real - this.lastReal > MIN_PROGRESS) this.lastReal = real
      else this.setVirtual(this.virtual + MAX_CREEP * Math.random())
    }
  }

  private setVirtual(share: number): void {
    this.virtual = Math.min(1, share)
    this.queue.setProgress(VIRTUAL_BAR, this.virtual)
    if (share < 1) return
    this.stopTicking()
    this.queue.finishTask(VIRTUAL_BAR)
  }

  private stopTicking(): void {
    MainTimer.instance.node.off(MainTimer.ON_TIMER, this.tick, this)
  }
}
