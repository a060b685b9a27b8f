import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { BATTLE_STATUS, ClientBugAppearEnum } from '#common/define/Enums'
import { Log } from '#common/Log'
import { ServerTime } from '#common/ServerTime'
import { WorkFlow } from '#common/WorkFlow'
import { MVCMgr } from '#framework/MVCMgr'
import { CMD } from '#net/CMD'
import { timers } from '#platform/engine/time'
import { BattleLoadTypeDefine } from '#services/battleLoad/BattleLoadTypeDefine'
import { BattleOpening } from '#session/battle/BattleOpening'
import type { BattleData } from '#session/battle/battleRecords'
import { CommConfig } from '#tables/readers/CommConfig'

const FLOW = 'BattleResLoad'

const { TASK_RES_LOAD, TASK_MESH_INIT, TASK_BATTLE_DATA_INIT, RES_DATA, SCENE_MESH_DATA, BATTLE_DATA } = BattleLoadTypeDefine
type LoadTask = typeof TASK_RES_LOAD | typeof TASK_MESH_INIT | typeof TASK_BATTLE_DATA_INIT

interface Listener {
  /** `total`: 0 to 100, not always whole. */
  onProgress(total: number): void
  /** Called when there has been no progress for too long. Returns whether this is to be reported: once for each screen. */
  onStall(): boolean
}

/** Loads one battle: first its resources, then the battle module with its map. Then tells the server that this client is ready. */
export class BattleLoad {
  private readonly flow: WorkFlow
  private readonly openTasks = new Set<LoadTask>([TASK_RES_LOAD, TASK_MESH_INIT, TASK_BATTLE_DATA_INIT])
  private readonly percents = { [TASK_RES_LOAD]: 0, [TASK_MESH_INIT]: 0, [TASK_BATTLE_DATA_INIT]: 0 }
  private battle: BattleData | null = null
  private readonly opening = new BattleOpening({ loaded: (percent) => this.filesLoaded(percent) })
  private stallTimer = 0
  private loadOutTimer = 0

  constructor(private readonly listener: Listener) {
    WorkFlow.removeWorkFlow(FLOW)
    this.flow = new WorkFlow(FLOW)
    this.flow.addTask(TASK_RES_LOAD)
    this.flow.addTask(TASK_MESH_INIT, [TASK_RES_LOAD])
    this.flow.addTask(TASK_BATTLE_DATA_INIT, [TASK_RES_LOAD])
    this.flow.addTaskListener(WorkFlow.COMPLETE, this.loadComplete, this)
    this.flow.start()
  }

  get hasStarted(): boolean {
    return this.battle !== null
  }

  /** Whether the other players still wait for this one. They do until the battle runs. */
  get isWaitedFor(): boolean {
    return (this.battle?.battleStatus ?? 0) < BATTLE_STATUS.RUNNING
  }

  private get total(): number {
    const percents = this.percents
    return percents[TASK_RES_LOAD] * RES_DATA + percents[TASK_MESH_INIT] * SCENE_MESH_DATA + percents[TASK_BATTLE_DATA_INIT] * BATTLE_DATA
  }

  /** Only the first call counts: a reconnect while loading brings the battle once more. */
  start(battle: BattleData): void {
    if (this.battle) return
    this.battle = battle
    this.watchLoadOut()
    this.watchStall()
    this.opening.start(battle)
  }

  /** Progress that is reported before `start` belongs to another battle. */
  advance(task: LoadTask, percent: number): void {
    if (!this.battle || !this.openTasks.has(task)) return
    this.percents[task] = percent
    this.listener.onProgress(this.total)
    this.watchStall()
  }

  finish(task: LoadTask): void {
    this.advance(task, 100)
    if (this.battle && this.openTasks.delete(task)) this.flow.finish(task)
  }

  stop(): void {
    this.openTasks.clear()
    timers.clear(this.stallTimer)
    timers.clear(this.loadOutTimer)
    this.opening.stop()
  }

  private filesLoaded(percent: number): void {
    if (percent < 100) this.advance(TASK_RES_LOAD, percent)
    else this.finish(TASK_RES_LOAD)
  }

  private loadComplete(): void {
    Log.i('全部加载完成')
    timers.clear(this.loadOutTimer)
    CMD.instance.resReadyOk()
  }

  private watchStall(): void {
    timers.clear(this.stallTimer)
    if (this.total < 100) this.stallTimer = timers.once(() => this.reportStall(), CommConfig.inst.battleLoadResTimeOut)
  }

  private reportStall(): void {
    if (!this.listener.onStall()) return
    const { [TASK_RES_LOAD]: resProgress, [TASK_MESH_INIT]: meshProgress, [TASK_BATTLE_DATA_INIT]: battleDataProgress } = this.percents
    CMD.instance.bugApearLog(ClientBugAppearEnum.BUG_XX_21803)
    CMD.instance.clientErrorLog(ClientLogEnum.BATTLE_LOAD_BAR_NUM, { totalProgress: this.total, battleDataProgress, resProgress, meshProgress })
  }

  /** Tells the battle server once that this client is late. */
  private watchLoadOut(): void {
    const { roomStartGameTime } = MVCMgr.roomProxy
    if (!roomStartGameTime) return
    const check = () => {
      if ((ServerTime.instance.getTimeStamp() - roomStartGameTime) / 1000 < CommConfig.inst.LoadOutTime) return
      timers.clear(this.loadOutTimer)
      CMD.instance.loadOut40()
    }
    this.loadOutTimer = timers.every(check, 1000)
  }
}
