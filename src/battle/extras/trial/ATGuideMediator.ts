import { CombatApi } from '#battle/context/CombatApi'
import { ATGuideDefine, TrialResult } from '#battle/define/ATGuideDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { ATGuideInfo } from '#battle/extras/trial/ATGuideInfo'
import { command, reportResult } from '#battle/extras/trial/commands'
import { actionOf, CLEAN_UP_KINDS } from '#battle/extras/trial/steps/index'
import { stopPlayer, stopWalk } from '#battle/extras/trial/steps/moves'
import { TrialStage } from '#battle/extras/trial/TrialStage'
import type { TrialStep } from '#battle/extras/trial/TrialStep'
import { WAITS } from '#battle/extras/trial/TrialStep'
import type { Heard } from '#battle/extras/trial/waitChecks'
import { endsWait } from '#battle/extras/trial/waitChecks'
import type { GameUIPanle } from '#battle/hud/panel/GameUIPanle'
import { myUserId } from '#battle/link/common'
import { RoleType } from '#common/define/enums/roles'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { CMD } from '#net/CMD'
import { reportError } from '#platform/engine/current'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'
import { ATGuideConfig } from '#tables/readers/ATGuideConfig'

/** Statuses that keep the player from acting once the trial is decided. */
const GHOST_AT_REST = [16, 11]
const HUMAN_AT_REST = [...GHOST_AT_REST, 12]

/** Runs the steps of one trial, and ends it as passed or failed. */
export class ATGuideMediator extends Mediator {
  static override NAME = 'ATGuideMediator'

  private _taskId = 0
  private _run = new ATGuideInfo([])
  /** Goes up with every new beginning; a timer of an earlier run is dropped. */
  private _runNumber = 0
  /** The first outcome of a run counts. */
  private _isDecided = false
  /** Rows whose turn has come. A row may end inside its own step; the next one then waits until that step has returned. */
  private _rowsDue = 0
  private _isRunning = false
  declare private _stage: TrialStage

  // --- beginnings and the end

  onInitData(taskId: number, hud: GameUIPanle): void {
    this._taskId = taskId
    this._stage = new TrialStage(hud)
    this._beginNewRun()
  }

  /** After the server has restarted the battle. */
  restData(): void {
    this.clearNode()
    this._stage.reset()
    this._beginNewRun()
  }

  override onRemove(): void {
    super.onRemove()
    this._stage.dispose()
  }

  private _beginNewRun(): void {
    CombatApi.battleProxy.restStartGameFlag = false
    this._run = new ATGuideInfo([])
    this._fromFirstRow()
  }

  private _restartLocally(): void {
    CombatApi.hud(EcsDefine.HUD_MOVE_CONTROL_UI)?.rest()
    for (const id of this.statusList) CombatApi.viewEntity?.statusComp?.removeStatus(id)
    this._fromFirstRow()
  }

  private _fromFirstRow(): void {
    this._runNumber++
    this._isDecided = false
    this._run.guideNodeList = ATGuideConfig.inst.getGuideListByScenario(this._taskId)
    this.endCurGuideNode()
  }

  // --- notifications

  override listNotificationInterests(): string[] {
    return [
      ATGuideDefine.AT_STOP_CLICK_MOVE,
      MainNotes.BATTLE_ALL_START,
      ATGuideDefine.AT_GUIDE_NEXT_STEP,
      ATGuideDefine.AT_GUIDE_RESTART,
      ATGuideDefine.AT_GUIDE_FAIL,
      ATGuideDefine.AT_GUIDE_WIN,
      MainNotes.GUIDE_RESCURE_SUCCESS,
      MainNotes.GUIDE_ROLE_MOVE_POINT,
      ATGuideDefine.AT_GUIDE_USE_ITEM_SUCCESS,
      MainNotes.GUIDE_ATTACK_COMPLETE,
      CombatDefine.BATTLE_ITEM_USE_COMPLETE,
      CombatDefine.OPEN_COFFER_FINISH,
      ATGuideDefine.AT_GUIDE_SKILL_HIT,
      ATGuideDefine.AT_GUIDE_STATUS_CLEAR,
      MainNotes.GUIDE_OPEN_MINMAP,
      CombatDefine.ADD_STATUS,
    ]
  }

  override handleNotification({ name, body }: Notification): void {
    const isOutcome = name === ATGuideDefine.AT_GUIDE_WIN || name === ATGuideDefine.AT_GUIDE_FAIL
    if (isOutcome && this._isDecided) return
    if (name === ATGuideDefine.AT_GUIDE_WIN) this._pass()
    else if (name === ATGuideDefine.AT_GUIDE_FAIL) this._fail()
    else if (name === ATGuideDefine.AT_GUIDE_NEXT_STEP) this.endCurGuideNode(body)
    else if (name === ATGuideDefine.AT_GUIDE_RESTART) this._restartLocally()
    else if (name === ATGuideDefine.AT_STOP_CLICK_MOVE) stopWalk(body ?? {})
    this.checkWaitNotice(name, body)
  }

  private checkWaitNotice(name: string, body: Heard | undefined): void {
    const row = this._run.curGuideTypeData
    if (row?.typeFun === ATGuideDefine.WAIT_MVC_NOTICE && endsWait(name, body, stepOf(row), this._run)) this.endCurGuideNode(row)
  }

  // --- rows

  /** The list moves on by one row, whichever row is current. */
  private endCurGuideNode(row?: ATGuideTypeData): void {
    if (row?.staticsID) CMD.instance.addATGuideStep(row.id)
    this._run.curGuideTypeData = null
    this._rowsDue++
    if (this._isRunning) return
    this._isRunning = true
    for (; this._rowsDue > 0; this._rowsDue--) this.playGuideNode()
    this._isRunning = false
  }

  private playGuideNode(): void {
    const row = this._run.getNextGuideNode()
    if (!row) return
    this._run.curGuideTypeData = row
    const isLeftOut = CombatApi.isRestBattle && 'reSetNoPlay' in stepOf(row)
    if (!isLeftOut) Log.i(`！！开始步骤：${row.id}   typeFun=${row.typeFun}`)
    if (isLeftOut || this._act(row) !== WAITS) this.endCurGuideNode(row)
  }

  /** A step that fails is reported and ends: the trial must not hang on it. */
  private _act(row: ATGuideTypeData): unknown {
    const runNumber = this._runNumber
    const endLater = (ms?: number) => CombatApi.scope.once(() => runNumber === this._runNumber && this.endCurGuideNode(row), ms)
    try {
      return actionOf(row.typeFun)(stepOf(row), { row, run: this._run, stage: this._stage, endLater })
    } catch (error) {
      return reportError(error)
    }
  }

  /** Drops the remaining rows, except those that remove what earlier rows have added. */
  private clearNode(): void {
    for (const row of this._run.guideNodeList.splice(0)) if (CLEAN_UP_KINDS.includes(row.typeFun)) this._act(row)
    this._stage.hud.overlays.removeAllGuideUI()
  }

  // --- outcomes

  private get statusList(): readonly number[] {
    return CombatApi.viewEntity?.roleType === RoleType.GHOST ? GHOST_AT_REST : HUMAN_AT_REST
  }

  private _pass(): void {
    this._decide()
    reportResult(TrialResult.Passed, () => this._stage.showPass())
  }

  private _fail(): void {
    const move = CombatApi.controlEntity?.roleMoveComp
    if (move) move.userHandle = false
    stopPlayer()
    this._decide()
    Log.i('ATGuideMediator/handleNotification/收到AT_GUIDE_FAIL消息')
    this._stage.showFailure()
  }

  private _decide(): void {
    this._isDecided = true
    GlobalValue.isInSettlement = true
    command('setClientControlByClient', myUserId(), { cmd: true })
    this.clearNode()
    for (const id of this.statusList) CombatApi.viewEntity?.statusComp?.addStatus(id)
  }
}

function stepOf(row: ATGuideTypeData): TrialStep {
  return row.param ?? {}
}
