import type { Id } from '#battle/define/snapshot'
import { MainNotes as Note } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import type { TaskQueueHelper } from '#common/TaskQueueHelper'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { GuideBattle } from '#modules/guide/battle/GuideBattle'
import { battlePreLoad, loadIntro, preLoadBattleRes } from '#modules/guide/battle/preloads'
import { GUIDE_UI } from '#modules/guide/screens/GuideBaseComp'
import { GuideScreens } from '#modules/guide/screens/GuideScreens'
import { isOnline, opensLobby } from '#modules/guide/steps/facts'
import { GuideData } from '#modules/guide/steps/GuideData'
import { INTERESTS } from '#modules/guide/steps/interests'
import type { Step, StepKinds, StepParam } from '#modules/guide/steps/Step'
import { paramOf } from '#modules/guide/steps/Step'
import { REMOVALS, STEP_KINDS } from '#modules/guide/steps/stepKinds'
import { WaitingSteps } from '#modules/guide/steps/WaitingSteps'
import { PingMgr } from '#net/PingMgr'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { Mediator } from '#platform/notify/Mediator'
import { Notification } from '#platform/notify/Notification'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiClass } from '#platform/ui/kinds'
import type { TutorialStart } from '#session/guide/tutorials'
import { isBusy } from '#session/rules/popups'
import type { BaseGuideConfig, GuideHeader } from '#tables/BaseGuideConfig'

/** What sets one of the four tutorials apart. */
export interface TutorialSetup {
  table: BaseGuideConfig
  /** Path of the battle that its lesson begins with, in the bundle "guide". */
  record: string
  /** Whether this is the first tutorial of the chosen order, and so the first thing that the player sees. */
  isFirst: boolean
  /** Classes of its screens, by item of the package. */
  screens: Record<string, FuiClass>
}

/** Id of a step. A first tutorial that finds the player in a real match goes on from there. */
const FIRST_STEP_AFTER_LESSON = 1000

/**
 * Runs one tutorial, a step at a time. A step that ends starts the next within the same call, and each is reported to
 * the server, so that a new login goes on near where this one stopped.
 */
export abstract class BaseGuideMediator extends Mediator {
  readonly data = new GuideData()
  readonly waitingSteps = new WaitingSteps(this)
  readonly screens = new GuideScreens()
  readonly battle: GuideBattle
  /** What open modules have announced to tutorials: the content of their window, or a row that a step points at. */
  readonly announced = new Map<string | undefined, FuiComponent>()
  protected readonly header: GuideHeader
  protected kinds: StepKinds = STEP_KINDS

  /** The lobby is open, or this start doesn't need it. */
  private m_pHudMainInited = false
  private m_pUIInited = false
  private m_pAllInited = false
  private start: TutorialStart = 'lobby'
  private lastEnded: Step | undefined
  private timer: TimerId = 0

  constructor(
    name: string,
    private readonly setup: TutorialSetup,
  ) {
    super(name)
    this.header = this.getTypeData(0)?.args ?? {}
    this.battle = new GuideBattle(setup.isFirst, () => this.getTypeData(this.guideId))
  }

  /** Id of the last step that the server has saved. */
  abstract get guideId(): number

  /** Type of the battles that the steps mean, unless they name another. */
  protected abstract readonly battleType: number

  protected abstract addStep(step: Step): void

  /** Content of the lobby's window, while it is open. */
  get hudContent(): FuiComponent | undefined {
    return this.announced.get(UIDefine.HudMain)
  }

  // --- starting

  /** The lobby may have opened while this code was loading. */
  override onRegister(): void {
    const lobby = ModuleMgr.getOpenedModule(UIDefine.HudMain)?.mainWin?.contentPane
    if (lobby) this.announced.set(UIDefine.HudMain, lobby)
    this.m_pHudMainInited = !!lobby
  }

  startLoad(queue: TaskQueueHelper, start: TutorialStart): void {
    const { record, isFirst } = this.setup
    this.start = start
    this.m_pHudMainInited ||= start !== 'lobby'
    if (isFirst) battlePreLoad(queue)
    if (start === 'intro') loadIntro(queue, record)
    else if (start === 'lesson') this.battle.mindEnterBattle(queue, record)
    else if (start === 'match') this.battle.rejoin(queue)
  }

  overFirstGuide(): void {
    this.m_pHudMainInited = true
  }

  loadComplete(): void {
    this.m_pUIInited = true
    this.setExtension()
    // Measures the network, as the film does elsewhere, or the first match would begin with a warning about it. Not before, because loading delays the answers.
    if (this.start === 'steps' || this.start === 'lesson') PingMgr.instance.startPingCollect()
    this.checkStart()
  }

  /** While the film plays, the network is free to load the battle's files. */
  doVideoPlayCb(): void {
    if (this.setup.isFirst) preLoadBattleRes(() => this.screens.showsVideo)
  }

  private setExtension(): void {
    for (const [item, type] of Object.entries(this.setup.screens)) FuiUtil.setExtension(GUIDE_UI, item, type)
  }

  private checkStart(): void {
    if (this.m_pAllInited || !this.m_pUIInited || !this.m_pHudMainInited) return
    this.m_pAllInited = true
    this.data.guideNodeList = this.getDataListByGuideId(this.guideId)
    if (this.start === 'match') this.skipStep(FIRST_STEP_AFTER_LESSON, true)
    this.plaGuideNode()
    // A second tutorial begins where the player is, also in a room, but not in a match.
    const isFree = this.hudContent || (this.start === 'lobby' && !isBusy())
    if (isFree) this.waitingSteps.waitMvcNoticeList(new Notification(Note.MODULE_OPEN_COMPLETE, UIDefine.HudMain, undefined))
  }

  // --- steps

  getTypeData(id: number): Step | null {
    return this.setup.table.getTypeData(id, false)
  }

  getDataListByGuideId(id: number): Step[] {
    return this.setup.table.getDataList(id)
  }

  /** Makes the next step the current one and runs it. A step that needs the connection runs when that is back. */
  plaGuideNode(): void {
    timers.clear(this.timer)
    const step = this.data.getGuideNode()
    this.data.curGuideTypeData = step
    this.data.noticeList = []
    if (step && (step.typeScoket !== 1 || isOnline())) this.plaGuideNodeEx(step)
  }

  private plaGuideNodeEx(step: Step): void {
    Log.i(this.getMediatorName(), step.id, step.typeFun)
    this.kinds[step.typeFun]?.(paramOf(step), this, step)
  }

  /** Saves the step and goes on to the next one. The last step stays the current one. */
  endCurGuideNode(step: Step): void {
    if (step !== this.data.curGuideTypeData || (paramOf(step).socket === 1 && !isOnline())) return
    timers.clear(this.timer)
    this.sendNotification(Note.GUIDE_END_NODE, { typeData: step })
    this.addStep(step)
    this.lastEnded = step
    this.data.noticeList = []
    if (step === this.data.curGuideTypeData && !this.data.checkComplete()) this.plaGuideNode()
  }

  /** Does nothing if the step ends in another way first. */
  endLater(step: Step, ms: number): void {
    timers.clear(this.timer)
    this.timer = timers.once(() => this.endCurGuideNode(step), ms)
  }

  /** Saves every step before the target without running it. false: `target` isn't the id of a step, and nothing has happened. */
  skipStep(target: Id | undefined, removeUI: unknown): boolean {
    const { curGuideTypeData: current, guideNodeList: nextSteps } = this.data
    const id = Number(target ?? Number.NaN)
    if (Number.isNaN(id)) {
      Log.e(this.getMediatorName(), `step ${current?.id} jumps to "${target}"`)
      return false
    }
    const count = nextSteps.filter((step) => step.id < id).length
    for (const step of [...(current && current.id < id ? [current] : []), ...nextSteps.splice(0, count)]) {
      this.addStep(step)
      if (removeUI) this.clearUI(step)
    }
    return true
  }

  /** `beforeTarget` runs when the steps in between are saved, before the target starts. */
  jumpTo(target: Id | undefined, removeUI: unknown, beforeTarget?: () => void): void {
    if (!this.skipStep(target, removeUI)) return
    beforeTarget?.()
    this.plaGuideNode()
  }

  private clearUI(step: Step): void {
    REMOVALS[step.typeFun]?.(paramOf(step), this, step)
  }

  checkBattleType({ battleType = this.battleType }: StepParam): boolean {
    return battleType === this.battle.m_pBattleType
  }

  // --- notifications

  override listNotificationInterests(): string[] {
    return [...INTERESTS, Note.EXIT_BATTLE]
  }

  override handleNotification(note: Notification): void {
    const { name, body } = note
    if (name === Note.USER_LOGOUT) this.leave()
    else if (name === Note.GUIDE_GET_MODULE_UI && body) this.announced.set(body.module, body.ui)
    else if (name === Note.MODULE_CLOSED) this.announced.delete(body)
    this.battle.handleNotification(note)
    if (opensLobby(note)) {
      this.m_pHudMainInited = true
      this.checkStart()
    }
    const step = this.data.curGuideTypeData
    if (step) this.handleStepNote(note, step)
    this.waitingSteps.handleNotification(note)
  }

  private handleStepNote({ name, body, type }: Notification, step: Step): void {
    const isForThisTutorial = type === this.getMediatorName()
    const param = paramOf(step)
    if (name === Note.GUIDE_DO_NEXT_STEP && isForThisTutorial) this.endCurGuideNode(step)
    else if (name === Note.GUIDE_JUMP_STEP && isForThisTutorial) this.jumpTo(body?.step, body?.removeUI)
    else if (name === Note.GUIDE_SKIN_COMBAT_SUCCESS) this.skipFight(step)
    else if (name === Note.GUIDE_GET_SERVER_INFO && param.noticeList?.includes(Note.GUIDE_STATRT_RESCUR)) this.jumpTo(param.id, true)
    else if (name === Note.GUIDE_NEXT_CREATE_ROMM) this.waitingSteps.nextCreateRoom(body)
    else if (name === Note.CLIENT_POMELO_RECONET_SUCCESS) this.reconnetSuccess()
  }

  /** Ignored once the fight is over, because the jump would skip a screen that waits for the player. */
  private skipFight(current: Step): void {
    const { clientGuideBattleOver: target } = this.header
    if (target !== undefined && current.id < target) this.jumpTo(target, true)
  }

  // --- a lost connection

  protected reconnetSuccess(): void {
    this.checkStep()
    this.rerun()
  }

  /** Saves again the steps that the server may have missed. */
  protected checkStep(): void {
    const current = this.data.curGuideTypeData
    if (!current) return
    // The last step stays current after its end, and it is the one that ends the tutorial on the server.
    for (const step of this.getDataListByGuideId(this.guideId)) if (step.id < current.id || step === this.lastEnded) this.addStep(step)
  }

  protected rerun(): void {
    const step = this.data.curGuideTypeData
    if (step?.typeScoket === 1) this.plaGuideNodeEx(step)
  }

  /** Ends the current step if it waits for that notification and has missed it while the connection was down. */
  protected endIfMissed(name: string, hasHappened: (param: StepParam) => boolean): void {
    const step = this.data.curGuideTypeData
    if (step && paramOf(step).noticeList?.includes(name) && hasHappened(paramOf(step))) this.endCurGuideNode(step)
  }

  // --- the end

  protected leave(): void {
    this.facade.removeMediator(this.getMediatorName())
  }

  override onRemove(): void {
    timers.clear(this.timer)
    this.screens.dispose()
    this.battle.dispose()
    this.announced.clear()
    this.data.curGuideTypeData = undefined
    for (const step of this.data.guideNodeList.splice(0)) this.clearUI(step)
  }
}
