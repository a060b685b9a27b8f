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
import { LastWords } from '#session/LastWords'
import { ConnectorLogin } from '#session/login/ConnectorLogin'
import { GateLogin } from '#session/login/GateLogin'
import { Kicks } from '#session/reconnect/Kicks'
import { ReconnectOverlay } from '#session/reconnect/ReconnectOverlay'
import { Reconnector } from '#session/reconnect/Reconnector'

export type LoginDone = (ok: boolean) => void
/** 0 to 1. */
export type LoginProgress = (progress: number) => void

/**
 * The session with the servers, for the whole run. It owns the three sockets and the flags that screens read; the
 * work is done by its collaborators, one for each topic. `docs/session.md` shows how they hand over to each other.
 */
export class ServerLogicMediator extends Mediator {
  static override readonly NAME = 'GameLoginMediator'

  /** From the start of a login until the connector has answered its handshake. */
  m_pGatePomelo: PomeloScoket | null = null
  /** The lobby's socket. It is used for the whole run, and connected anew after each loss. */
  readonly m_pClientPomelo = PomeloSocketFactory.createPomelo()
  m_pBattlePomelo: BattlePomeloScoket | null = null
  /** The connector that the gate has named. */
  m_pClientHost = ''
  m_pClientPort: string | number = ''
  /** The last kick; it decides whether the close that follows is mended. */
  m_pLostScoketType: KICK_TYPE | '' = ''

  /** The gate has let the player in. */
  logined = false
  /** What the gate wants every player to read. */
  notice: string | undefined
  /** The lobby has been open. */
  inited = false
  loginCompleteCallback: LoginDone | undefined

  /** The lobby is to ask whether the player wants to return to a running battle. */
  beReconnect = false
  /** From now on the player returns to a running battle without being asked. */
  selectReconnectFlag = false
  /** Whether the player is on the way back into a battle. */
  isReconnecting = false
  /** Kept for loading screens that open after these records have arrived. */
  prepareStartBattleData: BattleData | null = null
  loadDataUserData: LoadData | null = null

  readonly gate = new GateLogin(this)
  readonly connector = new ConnectorLogin(this)
  readonly clock = new ClockSync(this)
  readonly reconnector = new Reconnector(this)
  readonly overlay = new ReconnectOverlay()
  readonly lastWords = new LastWords(this)
  readonly pushes = new GlobalPushes(this)
  readonly battle = new BattleConnection(this)
  private readonly kicks = new Kicks(this)
  private readonly rejoin = new BattleRejoin(this)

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
  startLogin(done: LoginDone): void {
    if (!this.m_pGatePomelo) return
    this.loginCompleteCallback = done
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

  cmdSelectReconnect(isReconnect: RejoinAnswer, callback?: ReplyFn): void {
    this.rejoin.answer(isReconnect, callback)
  }

  clearLoadData(): void {
    this.prepareStartBattleData = null
    this.loadDataUserData = null
  }

  onleaveBattle(): void {
    this.battle.leave()
  }

  /** Around a battle that the client plays by itself. */
  clientGuideBattleEnter(): void {
    this.battle.reset()
  }

  clientGuideBattleEnd(): void {
    this.battle.reset()
    GlobalValue.isInBattle = false
  }
}

MVCMgr.enter('ServerLogicMediator', ServerLogicMediator)
