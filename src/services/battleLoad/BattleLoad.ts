import { CallBackVo } from '#common/CallBackVo'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { BATTLE_STATUS, ClientBugAppearEnum } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { ServerTime } from '#common/ServerTime'
import { WorkFlow } from '#common/WorkFlow'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import { timers } from '#platform/engine/time'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import type { BattleData } from '#session/battle/battleRecords'
import { abandonLoading } from '#session/battle/loadingScreens'
import { CommConfig } from '#tables/readers/CommConfig'

const FLOW = 'BattleResLoad'

export enum LoadTask {
  RES = 'TASK_RES_LOAD',
  MESH = 'TASK_MESH_INIT',
  BATTLE_DATA = 'TASK_BATTLE_DATA_INIT',
}

/** Shares of the total. */
const RES_DATA = 0.8
const SCENE_MESH_DATA = 0.15
const BATTLE_DATA = 0.05

interface Listener {
  /** 0 to 100, not always whole. */
  progressed(total: number): void
  /** Called when the bar has stood still for too long. false: it was reported already. */
  stalled(): boolean
}

/** The loading of one battle, from the snapshot to "ready": first its resources, then the battle module with its map. */
export class BattleLoad {
  private readonly _flow: WorkFlow
  private readonly _open = new Set(Object.values(LoadTask))
  private readonly _percents = { [LoadTask.RES]: 0, [LoadTask.MESH]: 0, [LoadTask.BATTLE_DATA]: 0 }
  private _battle: BattleData | null = null
  private _isStopped = false
  private _stallTimer = 0
  private _loadOutTimer = 0

  constructor(private readonly _listener: Listener) {
    WorkFlow.removeWorkFlow(FLOW)
    this._flow = new WorkFlow(FLOW)
    this._flow.addTask(LoadTask.RES)
    this._flow.addTask(LoadTask.MESH, [LoadTask.RES])
    this._flow.addTask(LoadTask.BATTLE_DATA, [LoadTask.RES])
    this._flow.addTaskListener(WorkFlow.COMPLETE, this._loadComplete, this)
    this._flow.start()
  }

  get hasStarted(): boolean {
    return this._battle !== null
  }

  /** Others wait for this player's progress only until the battle runs. */
  get isAwaited(): boolean {
    return (this._battle?.battleStatus ?? 0) < BATTLE_STATUS.RUNNING
  }

  private get _total(): number {
    const percents = this._percents
    return percents[LoadTask.RES] * RES_DATA + percents[LoadTask.MESH] * SCENE_MESH_DATA + percents[LoadTask.BATTLE_DATA] * BATTLE_DATA
  }

  /** Only the first call counts: a reconnect while loading brings the battle once more. */
  start(battle: BattleData): void {
    if (this._battle) return
    this._battle = battle
    this._watchLoadOut()
    this._watchStall()
    BattlePreloadMgr.getInstance().load(battle, new CallBackVo((percent: number) => this._preloaded(battle, percent)))
  }

  /** What a task reports before the start belongs to another battle. */
  advance(task: LoadTask, percent: number): void {
    if (!this._battle || this._isStopped || !this._open.has(task)) return
    this._percents[task] = percent
    this._listener.progressed(this._total)
    this._watchStall()
  }

  finish(task: LoadTask): void {
    this.advance(task, 100)
    if (this._battle && !this._isStopped && this._open.delete(task)) this._flow.finish(task)
  }

  /** A battle module that stands already stays: it is the battle's to close. */
  stop(): void {
    this._isStopped = true
    timers.clear(this._stallTimer)
    timers.clear(this._loadOutTimer)
    if (!this._battle) return
    // Stops whichever of the two is running, because it would open a battle that no longer exists.
    if (this._open.has(LoadTask.RES)) BattlePreloadMgr.getInstance().stopload()
    else if (ModuleMgr.moduleIsOpening(UIDefine.BattleModule)) ModuleMgr.closeModule(UIDefine.BattleModule)
  }

  private _preloaded(battle: BattleData, percent: number): void {
    if (this._isStopped) return
    if (percent < 100) {
      this.advance(LoadTask.RES, percent)
      return
    }
    this.finish(LoadTask.RES)
    // A battle that fails to open must not leave the screen covered.
    ModuleMgr.afterOpening(UIDefine.BattleModule, (isOpen) => isOpen || this._isStopped || abandonLoading())
    ModuleMgr.openModule(UIDefine.BattleModule, false, battle)
  }

  private _loadComplete(): void {
    Log.i('全部加载完成')
    timers.clear(this._loadOutTimer)
    CMD.instance.resReadyOk()
  }

  private _watchStall(): void {
    timers.clear(this._stallTimer)
    if (this._total < 100) this._stallTimer = timers.once(() => this._stalled(), CommConfig.inst.battleLoadResTimeOut)
  }

  private _stalled(): void {
    if (!this._listener.stalled()) return
    const { [LoadTask.RES]: resProgress, [LoadTask.MESH]: meshProgress, [LoadTask.BATTLE_DATA]: battleDataProgress } = this._percents
    CMD.instance.bugApearLog(ClientBugAppearEnum.BUG_XX_21803)
    CMD.instance.clientErrorLog(ClientLogEnum.BATTLE_LOAD_BAR_NUM, { totalProgress: this._total, battleDataProgress, resProgress, meshProgress })
  }

  /** The battle server is told once that this client is late. */
  private _watchLoadOut(): void {
    const { roomStartGameTime } = MVCMgr.roomProxy
    if (!roomStartGameTime) return
    const check = () => {
      if ((ServerTime.instance.getTimeStamp() - roomStartGameTime) / 1000 < CommConfig.inst.LoadOutTime) return
      timers.clear(this._loadOutTimer)
      CMD.instance.loadOut40()
    }
    this._loadOutTimer = timers.every(check, 1000)
  }
}
