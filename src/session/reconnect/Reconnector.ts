import { DebugDisconnectType, DebugValue } from '#common/DebugValue'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { ForceNetType, KICK_TYPE, RECONNECT_FAIL_TYPE } from '#common/define/Enums'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { CMD } from '#net/CMD'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { Reply } from '#net/reply'
import { readable } from '#net/reply'
import { now } from '#platform/engine/time'
import type { FullUserRecord } from '#session/login/loginRecords'
import { reconnectBody, STEP_TIMEOUT_MS } from '#session/login/loginRecords'
import { leaveRooms, restoreLobby } from '#session/reconnect/restoreLobby'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import { SingleTimer } from '#session/SingleTimer'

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
  readonly forcedPathReport = new SingleTimer()
  private phase: Phase = 'offline'
  /** Changes with each phase, so that late answers to requests of earlier phases can be ignored. */
  private turn = 0
  /** Ends the phase: its time limit, or the delay before the next attempt. */
  private readonly m_pInitCookie = new SingleTimer()
  /** Failed attempts in a row. */
  private m_pClientConnetNum = 0
  /** When the app was hidden; NaN while it is shown. */
  private m_pHideStartTime = Number.NaN

  /** What a lost connection leads to in each phase. */
  private readonly onBreak: Record<Phase, (() => void) | null> = {
    offline: null,
    entering: () => this.end(() => this.session.endAlerts.loginFailed()),
    reentering: () => this.giveUp(),
    online: () => this.doEventClose(),
    attempting: () => this.reconnectError(RETRY_DELAY),
    waiting: null,
  }

  constructor(private readonly session: ServerLogicMediator) {}

  get isOnline(): boolean {
    return this.phase === 'online'
  }

  listenOn(lobby: PomeloScoket): void {
    // An "io-error" is followed by "close"; a refused handshake ("error") may be followed by nothing.
    lobby.on('close', () => this.broken())
    lobby.on('error', () => this.broken())
    lobby.on('RECONNECT_FAIL', ({ type }) => {
      if (type === RECONNECT_FAIL_TYPE.roomConnectFail) this.session.removeReconnectUI()
    })
  }

  // --- for the login

  connectForEntry(phase: 'entering' | 'reentering', ready: () => void): void {
    this.enter(phase)
    this.m_pInitCookie.set(STEP_TIMEOUT_MS, () => this.broken())
    this.connect(ready)
  }

  /** The reply is ignored when the phase has ended. */
  ask<R>(route: string, body: object, answered: (reply: R) => void): void {
    const turn = this.turn
    const current = (reply: Reply) => {
      if (turn === this.turn) answered(reply as R)
    }
    this.session.m_pClientPomelo.Request(route, body, readable(current))
  }

  online(): void {
    this.enter('online')
    this.m_pClientConnetNum = 0
  }

  stop(): void {
    this.enter('offline')
  }

  // --- loss

  private broken(): void {
    this.onBreak[this.phase]?.()
  }

  private doEventClose(): void {
    const session = this.session
    this.enter('waiting')
    session.m_pBattlePomelo?.disconnect()
    if (this.isUnwanted || this.m_pClientConnetNum >= RETRIES) {
      this.giveUp()
      return
    }
    session.m_pLostScoketType = ''
    session.overlay.showReconnectUI()
    if (OpenTarnApi.curForceNetType === ForceNetType.wwan) {
      this.forcedPathReport.set(FORCED_PATH_REPORT_DELAY, () => CMD.instance.clientErrorLog(ClientLogEnum.FORCENET_WWAN, { confiErr: ForceNetType.wwan }))
    }
    OpenTarnApi.restforceSendRequest()
    this.attemptIn(DebugValue.reconnectTime ?? 0)
  }

  private get isUnwanted(): boolean {
    return FINAL_KICKS.has(this.session.m_pLostScoketType)
  }

  // --- attempts

  private attemptIn(ms: number): void {
    this.enter('waiting')
    if (ms > 0) this.m_pInitCookie.set(ms, () => this.reconnectPomeloInit())
    else this.reconnectPomeloInit()
  }

  private reconnectPomeloInit(): void {
    this.enter('attempting')
    this.m_pInitCookie.set(ATTEMPT_LIMIT, () => this.reconnectError(0))
    this.connect(() => {
      this.session.debugDisconnect(DebugDisconnectType.reconnectClientInited)
      this.ask<ReconnectReply>('connector.reconnectHandler.reconnect', reconnectBody(), (reply) => this.reconnectResule(reply))
    })
  }

  private reconnectResule({ code, errMsg, userData }: ReconnectReply): void {
    this.session.m_pLostScoketType = ''
    this.session.debugDisconnect(DebugDisconnectType.reconnectClientLoginSuccess)
    if (!code && userData) {
      this.online()
      restoreLobby(this.session, userData)
      return
    }
    leaveRooms()
    // With code 1 the server sends a kick that decides how to go on; should it not come, the attempt reaches its time limit.
    if (code === 1) console.warn(`ReconnetHandler/reconnectResule 重连失败：${errMsg}`)
    else this.reconnectError(RETRY_DELAY)
  }

  private reconnectError(delay: number): void {
    if (this.isUnwanted || ++this.m_pClientConnetNum > RETRIES) this.giveUp()
    else this.attemptIn(delay)
  }

  private giveUp(): void {
    this.end(() => this.session.endAlerts.lostNetWindow())
  }

  /** Some kicks bring no message of their own. Then `tell` shows one, so that nobody is left before a dead screen. */
  private end(tell: () => void): void {
    this.stop()
    this.session.m_pClientPomelo.disconnect()
    this.session.removeReconnectUI()
    if (!this.session.endAlerts.isReasonShown) tell()
  }

  private enter(phase: Phase): void {
    this.phase = phase
    this.turn++
    this.m_pInitCookie.cancel()
  }

  private connect(ready: () => void): void {
    const { m_pClientPomelo, m_pClientHost, m_pClientPort } = this.session
    m_pClientPomelo.init(m_pClientHost, m_pClientPort, ready)
  }

  // --- background: phones freeze an app there, and its connections die unnoticed

  onHide(): void {
    this.m_pHideStartTime = now()
  }

  onShow(): void {
    const away = now() - this.m_pHideStartTime
    this.m_pHideStartTime = Number.NaN
    if (Number.isNaN(away) || !['online', 'attempting', 'waiting'].includes(this.phase)) return
    const { m_pBattlePomelo: battle, m_pClientPomelo: lobby } = this.session
    if (away > BACKGROUND_LIMIT && battle) battle.disconnect()
    else if (!lobby.isConnected()) this.doEventClose()
  }
}
