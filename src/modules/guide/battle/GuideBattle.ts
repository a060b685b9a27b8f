import type { BattleData } from '#battle/define/snapshot'
import { BundleDefine } from '#common/define/Enums'
import { GuideDefine } from '#common/define/GuideDefine'
import { MainNotes as Note } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { TaskQueueHelper } from '#common/TaskQueueHelper'
import { FullViewLoading, LoadingViewType } from '#framework/load/FullViewLoading'
import { LoadMgr } from '#framework/load/LoadMgr'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { BaseGuideMediator } from '#modules/guide/BaseGuideMediator'
import type { LoadOptions } from '#modules/guide/battle/GuideLoadBattle'
import { GuideLoadBattle } from '#modules/guide/battle/GuideLoadBattle'
import { adaptRecord } from '#modules/guide/battle/snapshots'
import type { Step } from '#modules/guide/steps/Step'
import { paramOf } from '#modules/guide/steps/Step'
import { JsonAsset } from '#platform/engine/assets/JsonAsset'
import type { Notification } from '#platform/notify/Notification'
import { RejoinAnswer } from '#session/battle/battleRecords'
import type { TutorialLoader } from '#session/battle/loadingScreens'
import { tutorialLoaders } from '#session/battle/loadingScreens'
import { GameGuideLoadMgr, LOADING_LABEL } from '#session/guide/GameGuideLoadMgr'
import { retryUntilLoaded } from '#session/guide/retryLoading'
import { campsInOrder, tutorialNameOf } from '#session/guide/tutorials'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { sessionHooks } from '#session/sessionHooks'

const TASK = 'loadBattle'
/** `battleStatus` of a resumed lesson: it has begun, and isn't over. */
const RESUMED = 5

/** Loads the battles of a tutorial: its lesson, from the start or from a saved step, and the player's real match. */
export class GuideBattle implements TutorialLoader {
  /** Type of the battle that was started last. */
  m_pBattleType = 0
  private m_pBattleData: BattleData | undefined
  private m_pGuideLoadBattle: GuideLoadBattle | undefined
  private isServerBattle = false
  /** A match has taken the lesson's place. If the player begins the lesson again, nothing counts that he has done in it. */
  private beginsAnew = false

  /** `getSavedStep` returns the last step that the server has saved. */
  constructor(
    private readonly isFirst: boolean,
    private readonly getSavedStep: () => Step | null,
  ) {}

  /** Starts the lesson from its beginning. `recordLoaded` runs before the battle's own loading begins. */
  enter(url: string, recordLoaded: () => void): void {
    GlobalValue.userInfo.hasLostLesson = false
    this.showLoading()
    ServerLogicMediator.instance.clientGuideBattleEnter()
    const loader = this.load({
      name: GuideDefine.ENTER_BATTLE,
      virtualBar: true,
      resReadyOk: false,
      done: () => MVCMgr.facade.sendNotification(Note.USER_ALL_LOAD_OK),
    })
    this.getBattleData(url, 0, (battle) => {
      recordLoaded()
      loader.setLoadData(battle)
    })
  }

  start(): void {
    MVCMgr.facade.sendNotification(Note.START_BATTLE, this.m_pBattleData)
  }

  /** Adds a task to the start-up that resumes the lesson. A first tutorial has other tasks, which come before. */
  mindEnterBattle(parent: TaskQueueHelper, url: string): void {
    const resume = () => {
      const done = () => MVCMgr.facade.sendNotification(Note.RECONNECT_GET_BATTLE_DATA, this.m_pBattleData)
      const loader = this.load({ name: TASK, parent, virtualBar: true, resReadyOk: false, done })
      this.getBattleData(url, RESUMED, (battle) => loader.setLoadData(battle))
    }
    if (this.isFirst) parent.addTask(resume, 2, TASK, 20)
    else parent.addTask(resume, 1, TASK, 70)
  }

  /** Adds a task to the start-up that returns to the real match. A new player isn't asked whether he wants to. */
  rejoin(parent: TaskQueueHelper): void {
    const startLoading = () => {
      const session = ServerLogicMediator.instance
      GameGuideLoadMgr.instance.enterLoadFlag = true
      this.loadFromServer({ name: TASK, parent, virtualBar: false })
      session.beReconnect = false
      session.cmdSelectReconnect(RejoinAnswer.REJOIN, ({ code }) => {
        if (code) this.cancelLoading()
      })
    }
    parent.addTask(startLoading, 1, TASK, 20)
  }

  /** Shows the loading view and waits for the battle that the server is about to send. */
  awaitServerBattle(): void {
    if (this.m_pGuideLoadBattle) return
    this.showLoading()
    this.loadFromServer({ name: GuideDefine.ENTER_BATTLE, virtualBar: this.isFirst })
  }

  /** A lesson needs no match. */
  get isLoading(): boolean {
    return !this.isServerBattle || !!this.m_pGuideLoadBattle?.isLoading
  }

  abandon(): void {
    if (this.isServerBattle) this.cancelLoading()
  }

  handleNotification({ name, body }: Notification): void {
    const loader = this.m_pGuideLoadBattle
    if (name === Note.GUIDE_STATR_LOAD_BATTLE || name === Note.GET_PREPARE_START_BATTLE) loader?.setLoadData(body)
    else if (name === Note.MESH_MAP_PROGRESS) loader?.getMeshMapProgress(body)
    else if (name === Note.MESH_MAP_INITED) loader?.getMeshMapInited()
    else if (name === Note.MODULE_OPEN_COMPLETE) loader?.getModuleComplete(body)
    else if (name === Note.EXIT_BATTLE && this.isServerBattle) this.cancelLoading()
    // A real match has a loading screen of its own, which stays for the opening pass.
    else if (name === Note.USER_ALL_LOAD_OK && loader) ModuleMgr.disposeAllModule([UIDefine.BattleModule])
    else if (name === Note.BATTLE_ALL_START) {
      this.m_pBattleType = body?.battleType ?? 0
      GameGuideLoadMgr.instance.enterLoadFlag = false
    }
  }

  dispose(): void {
    this.cancelLoading()
    // Also when the lesson never reached its end.
    GlobalValue.reconnectExitBattle = true
    this.m_pBattleData = undefined
    this.beginsAnew = true
  }

  private getBattleData(url: string, battleStatus: number, done: (battle: BattleData) => void): void {
    // From now on a reconnect of the lobby doesn't change the screen.
    GlobalValue.reconnectExitBattle = false
    const adapt = ({ json }: JsonAsset) => {
      const saved = this.beginsAnew ? null : this.getSavedStep()
      this.m_pBattleData = adaptRecord(json as BattleData, battleStatus, saved?.typeFun === GuideDefine.REST_BATTLE_DATA ? paramOf(saved) : {})
      done(this.m_pBattleData)
    }
    retryUntilLoaded((failed) => LoadMgr.getInstance().loadRes(BundleDefine.GUIDE, url, JsonAsset, adapt, failed))
  }

  private showLoading(): void {
    FullViewLoading.showLoading(
      GuideDefine.ENTER_BATTLE,
      LOADING_LABEL,
      LoadingViewType.PRIME,
      this.isFirst ? TypeDefine.FIRST_LOAD_PROMPT : '正在加载中，请耐心等待',
    )
  }

  private loadFromServer(options: Pick<LoadOptions, 'name' | 'parent' | 'virtualBar'>): void {
    this.isServerBattle = GlobalValue.reconnectExitBattle = true
    this.load({ ...options, resReadyOk: true, done() {} })
  }

  private load(options: LoadOptions): GuideLoadBattle {
    const done = () => {
      this.clearLoader()
      options.done()
    }
    tutorialLoaders.add(this)
    this.m_pGuideLoadBattle = new GuideLoadBattle({ ...options, done })
    return this.m_pGuideLoadBattle
  }

  private cancelLoading(): void {
    const loader = this.m_pGuideLoadBattle
    this.clearLoader()
    loader?.cancel()
  }

  private clearLoader(): void {
    tutorialLoaders.delete(this)
    this.m_pGuideLoadBattle = undefined
    this.isServerBattle = GameGuideLoadMgr.instance.enterLoadFlag = false
  }
}

/** Only a player in his second tutorial can have friends who begin a match meanwhile. He is invited to the lesson again, unless he was about to leave it. */
sessionHooks.endLesson = () => {
  const [, camp] = campsInOrder()
  const guide = MVCMgr.facade.retrieveMediator<BaseGuideMediator>(tutorialNameOf(camp))
  // Or he has left it already, and this is the match that follows.
  if (!guide || GlobalValue.reconnectExitBattle) return
  ModuleMgr.disposeModule(UIDefine.BattleModule)
  guide.battle.dispose()
  const step = guide.data.curGuideTypeData
  guide.waitingSteps.nextCreateRoom({ result: 1 })
  if (step !== guide.data.curGuideTypeData) return
  GlobalValue.userInfo.hasLostLesson = true
  guide.screens.dispose()
  guide.data.pointGuideList = []
  guide.data.guideNodeList = guide.getDataListByGuideId(0)
  guide.plaGuideNode()
}
