import { BattleSingleton } from '#battle/context/BattleSingleton'
import { isHumanGuide } from '#battle/context/battleKind'
import { applyBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { BattleData, BattleStart } from '#battle/define/snapshot'
import type { AirLayer } from '#battle/hud/panel/AirLayer'
import type { GameUIPanle } from '#battle/hud/panel/GameUIPanle'
import { AudienceEntry } from '#battle/hud/watch/AudienceEntry'
import { BattleServerMgr } from '#battle/link/BattleServerMgr'
import { BattleVoice } from '#battle/main/BattleVoice'
import { CutThroughMgr } from '#battle/main/CutThroughMgr'
import type { BattleExtra } from '#battle/main/extras'
import { RestoredHud } from '#battle/main/RestoredHud'
import { addSystems } from '#battle/main/systems'
import { WorldBuilder } from '#battle/main/WorldBuilder'
import { BattleProxy } from '#battle/model/BattleProxy'
import { SceneProxy } from '#battle/model/SceneProxy'
import { SceneMediator } from '#battle/scene/SceneMediator'
import { SceneSystem } from '#battle/scene/SceneSystem'
import { Creator } from '#battle/world/Creator'
import { BattleTime } from '#common/BattleTime'
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { DebugValue } from '#common/DebugValue'
import { BATTLE_STATUS, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { ModuleWindow } from '#framework/module/ModuleWindow'
import { disableRootTouches } from '#framework/ui/rootTouches'
import type { BaseProxy } from '#platform/notify/BaseProxy'
import type { Mediator } from '#platform/notify/Mediator'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import { InstanceConfig } from '#tables/readers/InstanceConfig'
import { SyncGameTips } from '#widgets/dialogs/SyncGameTips'

/** The snapshot of a restart, alone or in a start record. */
export type RestartRecord = BattleData | (BattleStart & { battleInfo: BattleData })

/** The window's reason for hiding the HUD until the opening pass is over. */
const HIDE_REASON = 'GameMainUI'
/** Lower than the priority of the scene's engine (20), which therefore runs after this one. */
const ENGINE_PRIORITY = 1
/** `showUIbyRoleType` of an instance row: the HUD depends on the player's role. */
const OWN_ROLE_TYPE = 1

const { facade, hud } = CombatApi

/** The window of a battle. It creates the models and engines from the snapshot, starts the battle, and restarts it. */
export class GameMainUI extends ModuleWindow {
  override adaptScreen = true
  override centerDisplay = false
  override showModal = false
  override everyTapCounts = true

  private readonly scope = CombatApi.scope
  readonly pass = this.scope.own(new CutThroughMgr(this.scope))
  readonly voice = new BattleVoice(this.scope)
  private readonly world = new WorldBuilder()

  /** The HUD root. */
  declare panel: GameUIPanle
  /** The state of the battle when it was opened. */
  declare snapshot: BattleData
  declare private content: FuiComponent
  declare private restored: RestoredHud

  // --- building

  protected override initComponents(): void {
    applyBattleUi()
  }

  protected override initView(): void {
    disableRootTouches('battle')
    OpenTarnApi.enableMultiTouch(true)
    this.panel = this.getComponent<GameUIPanle>('gameUIComp')
    this.content = this.contentPane as FuiComponent
    this.restored = new RestoredHud(this.panel)

    const fog = this.getComponent<AirLayer>('airLayer')
    fog.visible = false
    CombatApi.airLayer = fog
    if (Config.useWeatherEffect) fog.addFog()

    this.panel.getChild<FuiTextField>('unameTxt').text = `UID：${ChannelFun.connectorEntryParam?.uid || Config.uid || GlobalValue.userInfo.userID}`
    this.hideUid()
  }

  /** Hides the user id if testers have chosen that, for example to record the screen. */
  hideUid(): void {
    if (!DebugValue.outUid) return
    for (const child of [this.panel.getChild('unameTxt'), this.panel.findChild('n38')]) if (child) child.visible = false
  }

  /** At the end of the battle, everything that is created here is disposed in reverse order. */
  initStart(snapshot: BattleData, extras: readonly BattleExtra[]): void {
    this.snapshot = snapshot
    // A battle that is running already has server times in its snapshot, which become battle times.
    if (snapshot.startTime) BattleTime.inst.setBattleStartTime(snapshot.startTime)
    this.register(createBattleModel(snapshot))
    CombatApi.link = this.scope.own(new BattleServerMgr(this.scope))
    CombatApi.sync = CombatApi.link.sync
    this.buildHud(snapshot)
    this.register(createMapModel(snapshot))
    this.OnInitECS()
    for (const extra of extras) extra.install(this.scope, this)
    this.buildScene(snapshot.mapId)
  }

  private register(model: BaseProxy): void {
    facade.registerProxy(model)
    this.scope.onClose(() => facade.removeProxy(model.getProxyName()))
  }

  private buildHud(snapshot: BattleData): void {
    const { battleProxy } = CombatApi
    const wanted = battleProxy.instanceTypeData?.showUIbyRoleType ?? OWN_ROLE_TYPE
    const roleType = wanted === OWN_ROLE_TYPE ? (battleProxy.getMyRoleInfo()?.roleType ?? RoleType.HUMAN) : wanted
    this.scope.own(this.panel)
    this.panel.createRoleTypeUI(roleType, snapshot)
    this.panel.setUIScaleLayer(this.getComponent<FuiComponent>('uiScaleLayer'))
    this.panel.showAudienceNum(snapshot.audienceNum ?? 0)
    this.panel.setUIpanleVisible(HIDE_REASON, false)
  }

  private OnInitECS(): void {
    const engine = BattleSingleton.regist(Creator)
    engine.initEngine(ENGINE_PRIORITY)
    CombatApi.link.setCreator(engine)
    addSystems(engine)
    engine.play()
    this.scope.listen(hudBus(), BattleEvent.VIEWER_CHANGED, () => {
      engine.reviewEffects()
      CombatApi.link.statuses.renewPrompts()
      CombatApi.link.boxes.checkOpenBoxPrompt()
    })
  }

  /** Begins to build the map, which takes some frames. `OnSceneInited` is called afterwards. */
  private buildScene(mapId: number): void {
    const scene = new SceneMediator()
    facade.registerMediator(scene)
    this.scope.onClose(() => facade.removeMediator(scene.getMediatorName()))
    scene.onInitData(this.content)
    scene.createScene(mapId)
  }

  /** The prompt panel is added to the engine first, because the creation of entities already shows prompts. */
  OnSceneInited(): void {
    this.panel.setCreatorBefore(CombatApi.creator, this.snapshot)
    this.world.createAllData(this.snapshot)
    this.restored.checkRoleFiveInfo()
    this.panel.setCreatorAfter(CombatApi.creator, this.snapshot)
  }

  /** The widgets of the package are moved first, because others are placed relative to them. */
  override onResize(): void {
    super.onResize()
    this.panel?.onResize()
  }

  // --- starting

  startBattle(start: Partial<BattleStart> | null): void {
    if (!start) return
    setTimesAndVoice(start)
    void this.voice.joinChannel()
  }

  startGame(): void {
    this.showHud()
    this.panel.startGame()
  }

  cutThrougtShowUI(): void {
    this.panel.setUIpanleVisible(HIDE_REASON, true)
  }

  /** An opening may be played again, if the connection was lost before the start. */
  hideHud(): void {
    if (GlobalValue.isInSettlement) return
    this.content.clipChildren = false
    this.panel.setUIpanleVisible(HIDE_REASON, false)
  }

  /** Sets zoom and fog as after the opening pass, for a player who doesn't see it. */
  showBattleView(): void {
    SceneViewPortMgr.inst.setBasicScale(Config.SCENE_SCALE_BASE)
    if (CombatApi.airLayer) CombatApi.airLayer.visible = true
  }

  /** Called when the opening pass is over. Until then nothing is clipped, because the pass shows the map beyond the window's edges. */
  private showHud(): void {
    this.content.clipChildren = true
    this.cutThrougtShowUI()
  }

  // --- later snapshots

  continueFrom(snapshot: BattleData): void {
    if (CombatApi.battleProxy.restStartGameFlag) this.startBattleRest(snapshot)
    else this.setReconnectData(snapshot)
  }

  /** Updates the clock, the models, the entities and the HUD from a snapshot. */
  setReconnectData(snapshot: BattleData | null, isRestart = false): void {
    if (!snapshot) return
    const titles = (snapshot.userList ?? []).filter(Boolean).map((user) => [user.userID, user.rankTitles])
    this.panel.audience.updateBattleRankTitle(Object.fromEntries(titles))
    SyncGameTips.inst.hide()
    this.showHud()
    setTimesAndVoice(snapshot)
    this.world.rebuild(snapshot, isRestart)
    this.restored.restore()

    const joinsLate = snapshot.reconnectType === 1 || (!GlobalValue.gameStart && snapshot.battleStatus >= BATTLE_STATUS.RUNNING)
    if (joinsLate) this.panel.reconnectStartGame()
    else this.panel.audience.checkAudience(AudienceEntry.Reconnected)
    this.panel.gameReconnect()
    CombatApi.creator.changePlayerLayer()
    this.restored.checkRoleFiveInfo()
    facade.sendNotification(MainNotes.RECONNECT_BATTLE_SET_DATA_OK)
    this.restored.checkTakeOver()
    // The hero has been stopped. If the player still holds the stick or a key, no new event comes from there.
    if (!isRestart) facade.sendNotification(MainNotes.CALC_MOVE_PATH)
    void this.voice.joinChannel()
  }

  /** Restarts a trial in the same window. */
  startBattleRest(record: RestartRecord): void {
    this.clearCofferBox()
    CombatApi.reset()
    disableRootTouches('battle')
    CombatApi.isRestBattle = true
    this.restStartBattleUI()
    BattleTime.inst.setBattleStartTime(record.startTime ?? 0)
    this.setReconnectData('battleInfo' in record ? record.battleInfo : record, true)
    this.startBattle(record)
    this.pass.backToGame()
    this.startGame()
    this.resetControlRole()
    CombatApi.minimap?.restFiveComp()
    facade.retrieveMediator<Mediator & { restData(): void }>('ATGuideMediator')?.restData()
  }

  /** Coffers are removed first, because a rebuild keeps them, and can't close opened ones. */
  clearCofferBox(): void {
    for (const id of CombatApi.battleProxy.getCofferboxIdList().splice(0).reverse()) CombatApi.creator.removeEntityByName(id)
  }

  restStartBattleUI(): void {
    hud(EcsDefine.HUD_PROMPT_UI)?.clearAll()
    SoundMgr.instance.uncacheAll()
    CombatApi.sceneMain?.getSystem(SceneSystem)?.restartSounds()
    hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.reset()
    hud(EcsDefine.HUD_GHOST_CONTROL_UI)?.reset()
    hud(EcsDefine.HUD_MISC_UI)?.restAllUI()
    hud(EcsDefine.HUD_NOTICE_UI)?.rest()
    hud(EcsDefine.HUD_HERO_ICON_UI)?.rest()
  }

  resetControlRole(): void {
    const hero = CombatApi.creator.getEntity(CombatApi.battleProxy.getMyRoleInfo()?.heroUid)
    if (!hero?.isRole()) return
    const oldEntity = CombatApi.controlEntity
    if (hero === oldEntity) this.panel.setRoleEntity(hero)
    else {
      CombatApi.controlEntity = hero
      facade.sendNotification(SceneDefine.CHANGE_VIEW_ROLE, { display: hero.displayComp })
      facade.sendNotification(CombatDefine.SET_CUR_CONTROL_ROLE, { oldEntity, entity: hero })
    }
    hero.collisionComp.enable = true
  }

  // --- ending

  /** Called when the battle is over. It stays open behind the screens of the settlement. */
  battleSettlement(): void {
    // The camera of the opening pass would also move the results.
    if (this.pass.isPlaying) this.pass.backToGame()
    if (!isHumanGuide()) SoundMgr.instance.stopAllMusicWhenSettlement()
    SyncGameTips.inst.hide()
    this.panel.battleSettlement()
  }

  override dispose(): void {
    this.scope.close()
    super.dispose()
  }
}

function createBattleModel({ battleType, battleID, mode, userList, heroList, weather = 0 }: BattleData): BattleProxy {
  const instanceTypeData = InstanceConfig.inst.getTypeDataEx(mode, battleType)
  const model = Object.assign(new BattleProxy(), { battleType, battleID, mode, weather, instanceTypeData })
  const leaveData = instanceTypeData?.leaveData
  GlobalValue.csvInstanceLeaveData = leaveData ? { ...leaveData, showLoading: Boolean(leaveData.showLoading ?? true) } : null
  model.initUsersData(userList)
  model.initHeroData(heroList)
  return model
}

/** Both times are 0 before the start. */
function createMapModel({ mapId, startTime, endTime }: BattleData): SceneProxy {
  const model = new SceneProxy()
  model.mapId = mapId
  if (startTime) model.beginTime = startTime
  if (endTime) model.endTime = endTime
  return model
}

function setTimesAndVoice({ startTime = 0, endTime = 0, voiceID = '' }: Partial<BattleStart>): void {
  CombatApi.sceneProxy.beginTime = startTime
  CombatApi.sceneProxy.endTime = endTime
  CombatApi.battleProxy.voiceID = voiceID
}
