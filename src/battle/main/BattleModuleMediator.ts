import '#battle/main/parts'
import { BattleScope } from '#battle/context/BattleScope'
import { CombatApi } from '#battle/context/CombatApi'
import { silenceMusic } from '#battle/context/lateMusic'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { BattleData } from '#battle/define/snapshot'
import { ECSEngine } from '#battle/ecs/ECSEngine'
import { ShadowRenderMgr } from '#battle/light/ShadowRenderMgr'
import { cleanUpAfterBattle } from '#battle/main/closing'
import type { BattleExtra } from '#battle/main/extras'
import { loadExtras } from '#battle/main/extras'
import { FORWARDS } from '#battle/main/forwards'
import { GameMainUI } from '#battle/main/GameMainUI'
import { PreParserDB } from '#battle/main/prebuildSkins'
import { StartHandshake } from '#battle/main/StartHandshake'
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { DebugValue } from '#common/DebugValue'
import { BATTLE_STATUS, GameModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { GlobalValue } from '#common/GlobalValue'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { resetRootTouches } from '#framework/ui/rootTouches'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import type { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import { CMD } from '#net/CMD'
import { PomeloSocketFactory } from '#net/PomeloSocketFactory'
import { reportError } from '#platform/engine/current'
import type { Notification } from '#platform/notify/Notification'
import { globals } from '#platform/util/globals'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { settingHooks } from '#services/settings/settingHooks'
import { ServerLogicMediator } from '#session/ServerLogicMediator'

/**
 * The entry of a battle: opens the battle's window and forwards the facade's notifications to it. Each battle has a mediator of its own.
 */
export class BattleModuleMediator extends BaseModuleMediator<BattleData> {
  override preRenderUiTexture = true

  private readonly scope = new BattleScope()
  private readonly handshake = new StartHandshake(() => CMD.instance.prepareBattle())
  private snapshot: BattleData | null = null
  private window: GameMainUI | null = null

  /** The notifications that are also handled while the window is still being opened. */
  private readonly startEvents: Record<string, (body: Notification['body']) => void> = {
    [MainNotes.USER_ALL_LOAD_OK]: () => this.handshake.allLoaded(),
    [MainNotes.GAME_STRT]: () => {
      // The start closes all other screens. If the battle has ended during its opening, the screens of its results must stay.
      if (!GlobalValue.isInSettlement && !this.scope.closed) this.handshake.passEnded()
    },
    [MainNotes.START_BATTLE]: (start) => this.handshake.battleStarted(start),
    [MainNotes.RECONNECT_GET_BATTLE_DATA]: (snapshot) => this.handshake.snapshotArrived(snapshot),
    [MainNotes.EVENT_BACK_GAME]: () => this.handshake.cameBackFromBackground(),
    [MainNotes.WATCH_RECORD_LOAD_OK]: () => {
      if (this.snapshot) this.handshake.recordLoaded(this.snapshot)
      RecordPlayer.inst.getFrame()
    },
  }

  override startModule(snapshot?: BattleData): void {
    if (!snapshot) throw new Error('a battle needs its snapshot')
    super.startModule(snapshot)
    if (this.snapshot) {
      // The module was opened twice: the running battle goes on.
      if (this.window) this.dispatchModuleOpenComplete()
      return
    }
    this.snapshot = snapshot
    CombatApi.scope = this.scope
    this.scope.onClose(cleanUpAfterBattle)
    prepareLobby()
    if (snapshot.battleStatus >= BATTLE_STATUS.RUNNING) silenceMusic()
    if (DebugValue.isDebug) exportDebugVars2Window()

    const skins = new Promise<void>((done) => PreParserDB(this.scope, BattlePreloadMgr.getInstance().getPreAnalysisDataList(), done))
    const open = (extras: BattleExtra[]) => this.openModuleWindow(GameMainUI, 'UISkin', { ready: (window) => this.windowOpened(window, snapshot, extras) })
    Promise.all([loadExtras(snapshot), skins])
      .then(this.scope.guard(([extras]) => open(extras)))
      .catch(this.scope.guard((error) => this.fail(error)))
  }

  private windowOpened(window: GameMainUI, snapshot: BattleData, extras: BattleExtra[]): void {
    this.window = window
    try {
      window.initStart(snapshot, extras)
    } catch (error) {
      this.fail(error)
      return
    }
    this.handshake.windowOpened(window)
    const socket = chooseSocket()
    if (socket) CombatApi.link.setBattleScoket(socket)
    CombatApi.link.requests.useNetWork(GlobalValue.getNetworkType4Collection())
    this.dispatchModuleOpenComplete()
  }

  /** Whoever has opened the module learns that it has failed, and asks the player what to do. */
  private fail(error: unknown): void {
    reportError(error)
    this.window?.hideNow()
    ModuleMgr.windowFailed(this, this, error)
  }

  override listNotificationInterests(): string[] {
    return [...Object.keys(this.startEvents), ...Object.keys(FORWARDS)]
  }

  override handleNotification({ name, body }: Notification): void {
    // While a battle closes, its last steps may still send notifications.
    if (this.scope.closed) return
    if (name in this.startEvents) this.startEvents[name](body)
    else if (this.window) FORWARDS[name](this.window, body)
  }

  override onClose(): void {
    // A closed battle can't be opened again, so it isn't kept as other modules are.
    ModuleMgr.disposeModule(this.moduleName)
    super.onClose()
    Config.RECORD_PLAY_SPEED = 1
    Config.RECORD_PLAY_PAUSE = 1
    LocalEventDispatcher.disposeInst(this.moduleName)
    GlobalValue.watchRecord = false
    GlobalValue.isAudience = false
    GlobalValue.watchCombatLogId = undefined
    RecordPlayer.inst.dispose()
    resetRootTouches()
  }

  override dispose(): void {
    this.window = null
    this.scope.close()
    GlobalValue.clearAudienceData()
    ECSEngine.entityIncreased = 0
    super.dispose()
  }
}

function prepareLobby(): void {
  if (!GlobalValue.userInfo.getModeData(GameModeID.free).totalGameCnt) ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.first_game)
  MVCMgr.delayProxy.delDelayNoticeByState(DelayNoticeProxy.STATE_LOGIN)
  MVCMgr.roomProxy.isMatching = false
  GlobalValue.isInBattle = true
  GameTextTipsMgr.getInstance().clearAllAlert()
  GameTextTipsMgr.getInstance().closeFrameTimeoutAlert()
  ServerLogicMediator.instance.clearLoadData()
}

function exportDebugVars2Window(): void {
  globals.publish('CombatApi', CombatApi)
  globals.publish('testPrompt', (text: string, promptId?: number) => CombatApi.hud(EcsDefine.HUD_PROMPT_UI)?.addTestInfo(promptId, text))
}

/** Replays and battles without a server get a socket without a connection, into which their pushes are fed. */
function chooseSocket(): BattlePomeloScoket | undefined {
  if (!GlobalValue.watchRecord && !CombatApi.battleProxy.instanceTypeData?.virtualPomelo) return CMD.instance.getBattlePomelo()
  const socket = PomeloSocketFactory.createBattlePomelo('', 0)
  socket.useLocalProtosConfig()
  if (GlobalValue.watchRecord) RecordPlayer.inst.setSimPomelo(socket)
  return socket
}

settingHooks.battleProxy = () => CombatApi.battleProxy
settingHooks.isDie = (heroUid) => CombatApi.creator?.getEntity(heroUid)?.attributeComp?.isDie ?? false
settingHooks.setUseHighShadow = (flag) => {
  if (CombatApi.sceneMain) ShadowRenderMgr.inst.setUseHighShadow(flag)
}
