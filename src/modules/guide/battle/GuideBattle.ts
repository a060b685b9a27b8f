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
import type { LoadOptions } from '#modules/guide/battle/GuideLoadBattle'
import { GuideLoadBattle } from '#modules/guide/battle/GuideLoadBattle'
import { adaptRecord } from '#modules/guide/battle/snapshots'
import type { Step } from '#modules/guide/steps/Step'
import { paramOf } from '#modules/guide/steps/Step'
import { JsonAsset } from '#platform/engine/assets/JsonAsset'
import type { Notification } from '#platform/notify/Notification'
import { RejoinAnswer } from '#session/battle/battleRecords'
import { GameGuideLoadMgr, LOADING_LABEL } from '#session/guide/GameGuideLoadMgr'
import { untilLoaded } from '#session/guide/untilLoaded'
import { ServerLogicMediator } from '#session/ServerLogicMediator'

const TASK = 'loadBattle'
/** A snapshot with this status is joined like a battle under way. */
const UNDER_WAY = 5

/** A tutorial's ways into a battle: into its lesson from the start or from a saved step, and into a real match. */
export class GuideBattle {
  /** Type of the battle that was started last. */
  m_pBattleType = 0
  private m_pBattleData: BattleData | undefined
  private m_pGuideLoadBattle: GuideLoadBattle | undefined
  private awaitsServer = false

  /** `savedStep` gives the row of the step that the server has kept. */
  constructor(
    private readonly isFirst: boolean,
    private readonly savedStep: () => Step | null,
  ) {}

  /** `recordLoaded` runs before the battle's own loading begins. */
  enter(url: string, recordLoaded: () => void): void {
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

  /** Adds the battle's start as a task of the start-up. A first tutorial has other tasks, which come before. */
  mindEnterBattle(parent: TaskQueueHelper, url: string): void {
    const resume = () => {
      const done = () => MVCMgr.facade.sendNotification(Note.RECONNECT_GET_BATTLE_DATA, this.m_pBattleData)
      const loader = this.load({ name: TASK, parent, virtualBar: true, resReadyOk: false, done })
      this.getBattleData(url, UNDER_WAY, (battle) => loader.setLoadData(battle))
    }
    if (this.isFirst) parent.addTask(resume, 2, TASK, 20)
    else parent.addTask(resume, 1, TASK, 70)
  }

  /** Adds the way back as a task of the start-up. A new player isn't asked whether he wants to return to his match. */
  rejoin(parent: TaskQueueHelper): void {
    const goBack = () => {
      const session = ServerLogicMediator.instance
      GameGuideLoadMgr.instance.enterLoadFlag = true
      this.loadFromServer({ name: TASK, parent, virtualBar: false })
      session.beReconnect = false
      session.cmdSelectReconnect(RejoinAnswer.REJOIN, ({ code }) => {
        if (code) this.giveUp()
      })
    }
    parent.addTask(goBack, 1, TASK, 20)
  }

  /** The server will send what there is to load. */
  awaitServerBattle(): void {
    if (this.m_pGuideLoadBattle) return
    this.showLoading()
    this.loadFromServer({ name: GuideDefine.ENTER_BATTLE, virtualBar: this.isFirst })
  }

  hear({ name, body }: Notification): void {
    const loader = this.m_pGuideLoadBattle
    if (name === Note.GUIDE_STATR_LOAD_BATTLE || name === Note.GET_PREPARE_START_BATTLE) loader?.setLoadData(body)
    else if (name === Note.MESH_MAP_PROGRESS) loader?.getMeshMapProgress(body)
    else if (name === Note.MESH_MAP_INITED) loader?.getMeshMapInited()
    else if (name === Note.MODULE_OPEN_COMPLETE) loader?.getModuleComplete(body)
    else if (name === Note.EXIT_BATTLE && this.awaitsServer) this.giveUp()
    // A real match has a loading screen of its own, which stays for the opening pass.
    else if (name === Note.USER_ALL_LOAD_OK && loader) ModuleMgr.disposeAllModule([UIDefine.BattleModule])
    else if (name === Note.BATTLE_ALL_START) {
      this.m_pBattleType = body?.battleType ?? 0
      GameGuideLoadMgr.instance.enterLoadFlag = false
    }
  }

  dispose(): void {
    this.giveUp()
    this.m_pBattleData = undefined
  }

  private getBattleData(url: string, battleStatus: number, done: (battle: BattleData) => void): void {
    // From now on a reconnect of the lobby doesn't change the screen.
    GlobalValue.reconnectExitBattle = false
    const adapt = ({ json }: JsonAsset) => {
      const saved = this.savedStep()
      this.m_pBattleData = adaptRecord(json as BattleData, battleStatus, saved?.typeFun === GuideDefine.REST_BATTLE_DATA ? paramOf(saved) : {})
      done(this.m_pBattleData)
    }
    untilLoaded((failed) => LoadMgr.getInstance().loadRes(BundleDefine.GUIDE, url, JsonAsset, adapt, failed))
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
    this.awaitsServer = true
    this.load({ ...options, resReadyOk: true, done() {} })
  }

  private load(options: LoadOptions): GuideLoadBattle {
    const done = () => {
      this.forget()
      options.done()
    }
    this.m_pGuideLoadBattle = new GuideLoadBattle({ ...options, done })
    return this.m_pGuideLoadBattle
  }

  private giveUp(): void {
    const loader = this.m_pGuideLoadBattle
    this.forget()
    loader?.giveUp()
  }

  private forget(): void {
    this.m_pGuideLoadBattle = undefined
    this.awaitsServer = GameGuideLoadMgr.instance.enterLoadFlag = false
  }
}
