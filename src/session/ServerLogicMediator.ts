import { DebugDisconnectType, DebugValue } from '#common/DebugValue'
import type { KICK_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import type { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import type { PomeloScoket } from '#net/PomeloScoket'
import { PomeloSocketFactory } from '#net/PomeloSocketFactory'
import type { ReplyFn } from '#net/reply'
import { app } from '#platform/engine/App'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'
import { BattleConnection } from '#session/battle/BattleConnection'
import { BattleRejoin } from '#session/battle/BattleRejoin'
import type { BattleData, LoadData, RejoinAnswer } from '#session/battle/battleRecords'
import { ClockSync } from '#session/ClockSync'
import { GlobalPushes } from '#session/GlobalPushes'
import { ConnectorLogin } from '#session/login/ConnectorLogin'
import { GateLogin } from '#session/login/GateLogin'
import { Kicks } from '#session/reconnect/Kicks'
import { ReconnectOverlay } from '#session/reconnect/ReconnectOverlay'
import { Reconnector } from '#session/reconnect/Reconnector'
import { SessionEndAlerts } from '#session/SessionEndAlerts'

export type LoginDone = (ok: boolean) => void
/** 0 to 1. */
export type LoginProgress = (progress: number) => void

/**
 * The session with the servers, for the whole run. It has the three sockets and the flags that screens read. The work is
 * done by other classes, one for each topic: see `docs/session.md`.
 */
export class ServerLogicMediator extends Mediator {
  static override readonly NAME = 'GameLoginMediator'

  /** Set from the start of a login until the connector has accepted its handshake. */
  m_pGatePomelo: PomeloScoket | null = null
  /** The lobby's socket. The same one is used for the whole run and connects again after each loss. */
  readonly m_pClientPomelo = PomeloSocketFactory.createPomelo()
  m_pBattlePomelo: BattlePomeloScoket | null = null
  /** The connector that the gate has named. */
  m_pClientHost = ''
  m_pClientPort: string | number = ''
  /** The reason of the last kick. It decides whether the client reconnects after the close that follows. */
  m_pLostScoketType: KICK_TYPE | '' = ''

  /** The gate has let the player in. */
  logined = false
  /** The gate's notice for all players. */
  notice: string | undefined
  /** The lobby has been opened in this run. */
  inited = false
  /** Of the first step of a login, at the gate. */
  loginGateCompleteCallBack: LoginDone | undefined
  loginGateProgressCallback: LoginProgress | undefined
  /** Of the second step, at the connector. */
  loginCompleteCallback: LoginDone | undefined
  /** Only kept: this step of the login reports no progress. */
  loginProgressCallback: LoginProgress | undefined

  /** The lobby has to ask whether the player wants to return to a running battle. */
  beReconnect = false
  /** From now on the player returns to a running battle without being asked. */
  selectReconnectFlag = false
  /** The player is being taken back into a battle. */
  isReconnecting = false
  /** Stored for loading screens that open after these records have arrived. */
  prepareStartBattleData: BattleData | null = null
  loadDataUserData: LoadData | null = null

  readonly gate = new GateLogin(this)
  readonly connector = new ConnectorLogin(this)
  readonly clock = new ClockSync(this)
  readonly reconnector = new Reconnector(this)
  readonly overlay = new ReconnectOverlay()
  readonly endAlerts = new SessionEndAlerts(this)
  readonly pushes = new GlobalPushes(this)
  readonly battle = new BattleConnection(this)
  private readonly kicks = new Kicks(this)
  readonly rejoin = new BattleRejoin(this)

  private readonly interests: Record<string, (body: Notification['body']) => void> = {
    [MainNotes.START_CONNECT_SERVER]: (body) => this.gate.startConnectServer(body?.finish),
    [MainNotes.MODULE_OPEN_COMPLETE]: (id) => this.moduleOpened(id),
    [MainNotes.USER_LOGOUT]: () => {
      OpenTarnApi.onLogout()
      GlobalValue.refreshGame()
    },
    [MainNotes.EXIT_GAME]: () => this.clock.stop(),
    [MainNotes.EVENT_OUT_GAME]: () => this.debugDisconnect(DebugDisconnectType.appPause, false),
    [MainNotes.DISCONNECT_BATTLE]: () => this.battle.drop(),
  }

  static get instance(): ServerLogicMediator {
    return MVCMgr.facade.retrieveMediator<ServerLogicMediator>(ServerLogicMediator.NAME)!
  }

  override onRegister(): void {
    this.m_pClientPomelo.setType('clientServer')
    app.on('hide', this.reconnector.onHide, this.reconnector)
    app.on('show', this.reconnector.onShow, this.reconnector)
  }

  override onRemove(): void {
    app.off('hide', this.reconnector.onHide, this.reconnector)
    app.off('show', this.reconnector.onShow, this.reconnector)
    this.clock.stop()
    this.gate.drop()
    this.reconnector.stop()
    this.m_pClientPomelo.removeAllListeners()
    this.m_pClientPomelo.disconnect()
  }

  override listNotificationInterests(): string[] {
    return Object.keys(this.interests)
  }

  override handleNotification({ name, body }: Notification): void {
    this.interests[name](body)
  }

  private moduleOpened(id: string): void {
    if (id !== UIDefine.HudMain || this.inited) return
    this.inited = true
    this.loginCompleteCallback?.(true)
  }

  // --- login and lobby connection

  /** The second step of the login, once the gate has answered. */
  startLogin(done: LoginDone, progress?: LoginProgress): void {
    if (!this.m_pGatePomelo) return
    this.loginCompleteCallback = done
    this.loginProgressCallback = progress
    for (const topic of [this.pushes, this.battle, this.rejoin, this.reconnector, this.kicks]) topic.listenOn(this.m_pClientPomelo)
    this.gate.askForConnector()
  }

  syncServerTime(): void {
    this.clock.syncServerTime()
  }

  removeReconnectUI(): void {
    this.overlay.remove()
  }

  exitGame(): void {
    this.sendNotification(MainNotes.EXIT_GAME)
    app.restart()
  }

  /** Cuts the lobby connection here if a tester has asked for it. */
  debugDisconnect(point: DebugDisconnectType, once = true): void {
    if (!DebugValue.disconnectFlags.get(point) || !this.m_pClientPomelo.isConnected()) return
    this.m_pClientPomelo.disconnect()
    Log.d('Debug', '断开ClientPomelo连接')
    if (once) DebugValue.disconnectFlags.set(point, false)
  }

  // --- battles

  /** The loading screen reports that the battle's resources are loaded. */
  resReadyOk(): void {
    this.battle.resReadyOk()
  }

  cmdSelectReconnect(answer: RejoinAnswer, callback?: ReplyFn): void {
    this.rejoin.sendAnswer(answer, callback)
  }

  clearLoadData(): void {
    this.prepareStartBattleData = null
    this.loadDataUserData = null
  }

  onleaveBattle(): void {
    this.battle.leave()
  }

  /** Called before and after a battle that runs in the client alone. */
  clientGuideBattleEnter(): void {
    this.battle.reset()
  }

  clientGuideBattleEnd(): void {
    this.battle.reset()
    GlobalValue.isInBattle = false
  }
}

MVCMgr.enter('ServerLogicMediator', ServerLogicMediator)
