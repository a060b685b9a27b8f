import { DebugDisconnectType, DebugValue } from '#common/DebugValue'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { ForceNetType, KICK_TYPE, RECONNECT_FAIL_TYPE } from '#common/define/Enums'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { CMD } from '#net/CMD'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { Reply } from '#net/reply'
import { readable } from '#net/reply'
import { now } from '#platform/engine/time'
import { Alarm } from '#session/Alarm'
import type { FullUserRecord } from '#session/login/loginRecords'
import { reconnectBody, STEP_LIMIT } from '#session/login/loginRecords'
import { leaveRooms, restoreLobby } from '#session/reconnect/restoreLobby'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

/** The state of the lobby connection. */
type Phase =
  /** There is no session, or it has ended for good. */
  | 'offline'
  /** The login's handshake and entry are under way. */
  | 'entering'
  /** The same, after the connector has refused a reconnect. */
  | 'reentering'
  | 'online'
  /** A reconnect's handshake and request are under way. */
  | 'attempting'
  /** Waits for the next attempt. */
  | 'waiting'

interface ReconnectReply extends Reply {
  userData?: FullUserRecord
}

/** ms */
const ATTEMPT_LIMIT = 7000
const RETRY_DELAY = 5000
const FORCED_PATH_REPORT_DELAY = 2000
const BACKGROUND_LIMIT = 10_000
/** Failed attempts in a row after which there is still another. */
const RETRIES = 5

/** After these the server doesn't want the client back. */
const FINAL_KICKS: ReadonlySet<KICK_TYPE | ''> = new Set([
  KICK_TYPE.LOGIN_ERROR,
  KICK_TYPE.RECONNET_FAIL,
  KICK_TYPE.GM_KICK,
  KICK_TYPE.GM_SEAL,
  KICK_TYPE.MULTIPLE_LOGIN,
  KICK_TYPE.ANTI_ADDICTION,
])

/** Makes every connection of the lobby socket, and a new one when it is lost. */
export class Reconnector {
  /** Tells the operators of a loss on a forced mobile network, unless the battle is back by then. */
  readonly forcedPathReport = new Alarm()
  private _phase: Phase = 'offline'
  /** Changes with each phase, so that late answers to requests of earlier phases can be ignored. */
  private _turn = 0
  /** Ends the phase: its time limit, or the delay before the next attempt. */
  private readonly m_pInitCookie = new Alarm()
  /** Failed attempts in a row. */
  private m_pClientConnetNum = 0
  /** When the app was hidden; NaN while it is shown. */
  private m_pHideStartTime = Number.NaN

  /** What a lost connection leads to in each phase. */
  private readonly _onBreak: Record<Phase, (() => void) | null> = {
    offline: null,
    entering: () => this._end(() => this._session.lastWords.loginFailed()),
    reentering: () => this._giveUp(),
    online: () => this.doEventClose(),
    attempting: () => this.reconnectError(RETRY_DELAY),
    waiting: null,
  }

  constructor(private readonly _session: ServerLogicMediator) {}

  get isOnline(): boolean {
    return this._phase === 'online'
  }

  listenOn(lobby: PomeloScoket): void {
    // An "io-error" is followed by "close"; a refused handshake ("error") may be followed by nothing.
    lobby.on('close', () => this._broken())
    lobby.on('error', () => this._broken())
    lobby.on('RECONNECT_FAIL', ({ type }) => {
      if (type === RECONNECT_FAIL_TYPE.roomConnectFail) this._session.removeReconnectUI()
    })
  }

  // --- for the login

  connectForEntry(phase: 'entering' | 'reentering', ready: () => void): void {
    this._enter(phase)
    this.m_pInitCookie.set(STEP_LIMIT, () => this._broken())
    this._connect(ready)
  }

  /** The reply is ignored when the phase has ended. */
  ask<R>(route: string, body: object, answered: (reply: R) => void): void {
    const turn = this._turn
    const current = (reply: Reply) => turn === this._turn && answered(reply as R)
    this._session.m_pClientPomelo.Request(route, body, readable(current))
  }

  online(): void {
    this._enter('online')
    this.m_pClientConnetNum = 0
  }

  stop(): void {
    this._enter('offline')
  }

  // --- loss

  private _broken(): void {
    this._onBreak[this._phase]?.()
  }

  private doEventClose(): void {
    const session = this._session
    this._enter('waiting')
    session.m_pBattlePomelo?.disconnect()
    if (this._isUnwanted || this.m_pClientConnetNum >= RETRIES) {
      this._giveUp()
      return
    }
    session.m_pLostScoketType = ''
    session.overlay.showReconnectUI()
    if (OpenTarnApi.curForceNetType === ForceNetType.wwan) {
      this.forcedPathReport.set(FORCED_PATH_REPORT_DELAY, () => CMD.instance.clientErrorLog(ClientLogEnum.FORCENET_WWAN, { confiErr: ForceNetType.wwan }))
    }
    OpenTarnApi.restforceSendRequest()
    this._attemptIn(DebugValue.reconnectTime ?? 0)
  }

  private get _isUnwanted(): boolean {
    return FINAL_KICKS.has(this._session.m_pLostScoketType)
  }

  // --- attempts

  private _attemptIn(ms: number): void {
    this._enter('waiting')
    if (ms > 0) this.m_pInitCookie.set(ms, () => this.reconnectPomeloInit())
    else this.reconnectPomeloInit()
  }

  private reconnectPomeloInit(): void {
    this._enter('attempting')
    this.m_pInitCookie.set(ATTEMPT_LIMIT, () => this.reconnectError(0))
    this._connect(() => {
      this._session.debugDisconnect(DebugDisconnectType.reconnectClientInited)
      this.ask<ReconnectReply>('connector.reconnectHandler.reconnect', reconnectBody(), (reply) => this.reconnectResule(reply))
    })
  }

  private reconnectResule({ code, errMsg, userData }: ReconnectReply): void {
    this._session.m_pLostScoketType = ''
    this._session.debugDisconnect(DebugDisconnectType.reconnectClientLoginSuccess)
    if (!code && userData) {
      this.online()
      restoreLobby(this._session, userData)
      return
    }
    leaveRooms()
    // With code 1 the server sends a kick that decides how to go on; should it not come, the attempt reaches its time limit.
    if (code === 1) console.warn(`ReconnetHandler/reconnectResule 重连失败：${errMsg}`)
    else this.reconnectError(RETRY_DELAY)
  }

  private reconnectError(delay: number): void {
    if (this._isUnwanted || ++this.m_pClientConnetNum > RETRIES) this._giveUp()
    else this._attemptIn(delay)
  }

  private _giveUp(): void {
    this._end(() => this._session.lastWords.lostNetWindow())
  }

  /** Some kicks bring no message of their own. Then `tell` shows one, so that nobody is left before a dead screen. */
  private _end(tell: () => void): void {
    this.stop()
    this._session.m_pClientPomelo.disconnect()
    this._session.removeReconnectUI()
    if (!this._session.lastWords.areSaid) tell()
  }

  private _enter(phase: Phase): void {
    this._phase = phase
    this._turn++
    this.m_pInitCookie.cancel()
  }

  private _connect(ready: () => void): void {
    const { m_pClientPomelo, m_pClientHost, m_pClientPort } = this._session
    m_pClientPomelo.init(m_pClientHost, m_pClientPort, ready)
  }

  // --- background: phones freeze an app there, and its connections die unnoticed

  onHide(): void {
    this.m_pHideStartTime = now()
  }

  onShow(): void {
    const away = now() - this.m_pHideStartTime
    this.m_pHideStartTime = Number.NaN
    if (Number.isNaN(away) || !['online', 'attempting', 'waiting'].includes(this._phase)) return
    const { m_pBattlePomelo: battle, m_pClientPomelo: lobby } = this._session
    if (away > BACKGROUND_LIMIT && battle) battle.disconnect()
    else if (!lobby.isConnected()) this.doEventClose()
  }
}
