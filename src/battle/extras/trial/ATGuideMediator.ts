import { CombatApi } from '#battle/context/CombatApi'
import { ATGuideDefine, TrialResult } from '#battle/define/ATGuideDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { ATGuideInfo } from '#battle/extras/trial/ATGuideInfo'
import { command, reportResult } from '#battle/extras/trial/commands'
import { actionOf, CLEAN_UP_KINDS } from '#battle/extras/trial/steps/index'
import { stopPlayer, stopWalk } from '#battle/extras/trial/steps/moves'
import { TrialScreen } from '#battle/extras/trial/TrialScreen'
import type { TrialStep } from '#battle/extras/trial/TrialStep'
import { WAITS } from '#battle/extras/trial/TrialStep'
import type { NotificationBody } from '#battle/extras/trial/waitChecks'
import { endsWait } from '#battle/extras/trial/waitChecks'
import type { GameUIPanle } from '#battle/hud/panel/GameUIPanle'
import { myUserId, notify } from '#battle/link/common'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { Log } from '#common/Log'
import { CMD } from '#net/CMD'
import { reportError } from '#platform/engine/current'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'
import { beginSettlement } from '#session/battle/overBattle'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'
import { ATGuideConfig } from '#tables/readers/ATGuideConfig'

/** Statuses that keep the player from acting when the trial is over. */
const GHOST_END_STATUSES = [16, 11]
const HUMAN_END_STATUSES = [...GHOST_END_STATUSES, 12]

/** How long the server's reason is shown when it doesn't accept a pass. */
const REFUSAL_MS = 3000

/** Runs the steps of one trial, and ends it as passed or failed. */
export class ATGuideMediator extends Mediator {
  static override NAME = 'ATGuideMediator'

  private taskId = 0
  private run = new ATGuideInfo([])
  /** Increased with each run, so that timers of earlier runs can be ignored. */
  private runNumber = 0
  /** Whether the run has been passed or failed. Later outcomes are ignored. */
  private isDecided = false
  /** The number of rows to play next. If a row ends inside its own step, the next one begins when that step has returned. */
  private rowsDue = 0
  private isRunning = false
  /** Notifications sent by a step that they have ended. They may also end the wait after it. */
  private readonly early: Notification[] = []
  declare private screen: TrialScreen

  // --- start and end

  onInitData(taskId: number, hud: GameUIPanle): void {
    this.taskId = taskId
    this.screen = new TrialScreen(hud)
    this.beginNewRun()
  }

  /** Called when the server has restarted the battle. */
  restData(): void {
    this.clearNode()
    this.screen.reset()
    this.beginNewRun()
  }

  override onRemove(): void {
    super.onRemove()
    this.screen.dispose()
  }

  private beginNewRun(): void {
    CombatApi.battleProxy.restStartGameFlag = false
    this.run = new ATGuideInfo([])
    this.startFirstRow()
  }

  private restartLocally(): void {
    CombatApi.hud(EcsDefine.HUD_MOVE_CONTROL_UI)?.rest()
    for (const id of this.statusList) CombatApi.viewEntity?.statusComp?.removeStatus(id)
    this.startFirstRow()
  }

  private startFirstRow(): void {
    this.runNumber++
    this.isDecided = false
    this.run.guideNodeList = ATGuideConfig.inst.getGuideListByScenario(this.taskId)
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

  override handleNotification(notification: Notification): void {
    const { name, body } = notification
    const isOutcome = name === ATGuideDefine.AT_GUIDE_WIN || name === ATGuideDefine.AT_GUIDE_FAIL
    if (isOutcome && this.isDecided) return
    if (name === ATGuideDefine.AT_GUIDE_WIN) this.pass()
    else if (name === ATGuideDefine.AT_GUIDE_FAIL) this.fail()
    else if (name === ATGuideDefine.AT_GUIDE_NEXT_STEP) this.endCurGuideNode(body)
    else if (name === ATGuideDefine.AT_GUIDE_RESTART) this.restartLocally()
    else if (name === ATGuideDefine.AT_STOP_CLICK_MOVE) stopWalk(body ?? {})
    if (this.isRunning && !this.run.curGuideTypeData) this.early.push(notification)
    else this.checkWaitNotice(name, body)
  }

  private checkWaitNotice(name: string, body: NotificationBody | undefined): void {
    const row = this.run.curGuideTypeData
    if (row?.typeFun === ATGuideDefine.WAIT_MVC_NOTICE && endsWait(name, body, stepOf(row), this.run)) this.endCurGuideNode(row)
  }

  // --- rows

  /** Ends the present row and plays the next one. `row` is the one that reports its end, perhaps late: the last one waits on until it has ended itself. */
  private endCurGuideNode(row?: ATGuideTypeData): void {
    if (row?.staticsID) CMD.instance.addATGuideStep(row.id)
    const { guideNodeList, curGuideTypeData } = this.run
    if (guideNodeList.length === 0 && curGuideTypeData && curGuideTypeData !== row) return
    this.run.curGuideTypeData = null
    this.rowsDue++
    if (this.isRunning) return
    this.isRunning = true
    for (; this.rowsDue > 0; this.rowsDue--) this.playGuideNode()
    this.isRunning = false
    for (const { name, body } of this.early.splice(0)) this.checkWaitNotice(name, body)
  }

  private playGuideNode(): void {
    const row = this.run.getNextGuideNode()
    if (!row) return
    this.run.curGuideTypeData = row
    const isLeftOut = CombatApi.isRestBattle && 'reSetNoPlay' in stepOf(row)
    if (!isLeftOut) Log.i(`！！开始步骤：${row.id}   typeFun=${row.typeFun}`)
    if (isLeftOut || this.act(row) !== WAITS) this.endCurGuideNode(row)
  }

  /** After an error, the step counts as done, so that the trial continues. */
  private act(row: ATGuideTypeData): unknown {
    const runNumber = this.runNumber
    const endLater = (ms?: number) =>
      CombatApi.scope.once(() => {
        if (runNumber === this.runNumber) this.endCurGuideNode(row)
      }, ms)
    try {
      return actionOf(row.typeFun)(stepOf(row), { row, run: this.run, screen: this.screen, endLater })
    } catch (error) {
      return reportError(error)
    }
  }

  /** Skips the remaining rows, except those that remove what earlier rows have added. */
  private clearNode(): void {
    for (const row of this.run.guideNodeList.splice(0)) if (CLEAN_UP_KINDS.includes(row.typeFun)) this.act(row)
    this.screen.hud.overlays.removeAllGuideUI()
  }

  // --- outcomes

  private get statusList(): readonly number[] {
    return CombatApi.viewEntity?.roleType === RoleType.GHOST ? GHOST_END_STATUSES : HUMAN_END_STATUSES
  }

  private pass(): void {
    this.decide()
    const { runNumber } = this
    // After a refusal nothing else leads out of the battle.
    const leaveSoon = () =>
      CombatApi.scope.once(() => {
        if (runNumber === this.runNumber) notify(MainNotes.EXIT_BATTLE)
      }, REFUSAL_MS)
    reportResult(TrialResult.Passed, () => this.screen.showPass(), leaveSoon)
  }

  private fail(): void {
    const move = CombatApi.controlEntity?.roleMoveComp
    if (move) move.userHandle = false
    stopPlayer()
    this.decide()
    Log.i('ATGuideMediator/handleNotification/收到AT_GUIDE_FAIL消息')
    this.screen.showFailure()
  }

  private decide(): void {
    this.isDecided = true
    beginSettlement()
    command('setClientControlByClient', myUserId(), { cmd: true })
    this.clearNode()
    for (const id of this.statusList) CombatApi.viewEntity?.statusComp?.addStatus(id)
  }
}

function stepOf(row: ATGuideTypeData): TrialStep {
  return row.param ?? {}
}
