import type { BattleData } from '#battle/define/snapshot'
import { CallBackVo } from '#common/CallBackVo'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MainTimer } from '#framework/MainTimer'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import { now } from '#platform/engine/time'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import type { BattleSnapshot } from '#services/preload/run/snapshot'
import { untilLoaded } from '#session/guide/untilLoaded'

const TASK_RES_LOAD = 'TASK_RES_LOAD'
const TASK_MESH_INIT = 'TASK_MESH_INIT'
const TASK_BATTLE_DATA_INIT = 'TASK_BATTLE_DATA_INIT'
const VIRTUAL_BAR = 'VirtualBar'
/** The real load has come so far that the bar needs no more help. */
const NEARLY_LOADED = 0.67
/** Every so many ms, a load that has gained less than `STALLED` has the virtual share creep on by up to `CREEP`. */
const TICK = 500
const STALLED = 0.01
const CREEP = 0.03

export interface LoadOptions {
  /** The flag of its loading view, or its task in `parent`. */
  name: string
  parent?: TaskQueueHelper
  /** A share of the bar keeps moving while the real load stands still. */
  virtualBar: boolean
  /** A battle server waits to hear that the client is ready. */
  resReadyOk: boolean
  done(): void
}

/** Follows the loading of a battle that a tutorial leads into: its resources, its module and its map. */
export class GuideLoadBattle {
  /** Per cent of the whole that stand for the part of the bar that creeps on while nothing can be measured. */
  static readonly VirtualBarProgress = 30

  private readonly queue = new TaskQueueHelper(
    () => this.complete(),
    (progress) => this.show(progress),
  )
  /** 0 to 1 */
  private virtual = 0
  private lastTick = Number.NEGATIVE_INFINITY
  private lastReal = 0
  private isPreloading = false

  constructor(private readonly options: LoadOptions) {
    const virtual = options.virtualBar ? GuideLoadBattle.VirtualBarProgress : 0
    const weights = { [VIRTUAL_BAR]: virtual, [TASK_RES_LOAD]: 85 - virtual, [TASK_MESH_INIT]: 10, [TASK_BATTLE_DATA_INIT]: 5 }
    // These tasks are finished by notifications.
    for (const [task, weight] of Object.entries(weights)) if (weight > 0) this.queue.addTask(() => {}, 1, task, weight)
    if (virtual) MainTimer.instance.node.on(MainTimer.ON_TIMER, this.tick, this)
    this.queue.start()
  }

  setLoadData(battle: BattleData): void {
    const report = (percent: number) => {
      this.queue.setProgress(TASK_RES_LOAD, percent / 100)
      if (percent < 100) return
      this.isPreloading = false
      this.queue.finishTask(TASK_RES_LOAD)
      this.openBattle(battle)
    }
    this.isPreloading = true
    BattlePreloadMgr.getInstance().load(battle as BattleSnapshot, new CallBackVo(report))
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

  /** There is no battle to wait for any more. */
  giveUp(): void {
    if (this.isPreloading) BattlePreloadMgr.getInstance().stopload()
    this.queue.dispose()
    this.release()
  }

  private openBattle(battle: BattleData): void {
    untilLoaded((failed) => {
      ModuleMgr.afterOpening(UIDefine.BattleModule, (isOpen) => {
        if (!isOpen) failed()
      })
      ModuleMgr.openModule(UIDefine.BattleModule, false, battle)
    })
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
    else if (now() - this.lastTick >= TICK) {
      this.lastTick = now()
      if (real - this.lastReal > STALLED) this.lastReal = real
      else this.setVirtual(this.virtual + CREEP * Math.random())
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
