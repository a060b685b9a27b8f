import { DebugDisconnectType, DebugValue } from '#common/DebugValue'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { ForceNetType, KICK_TYPE, RECONNECT_FAIL_TYPE } from '#common/define/Enums'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { CMD } from '#net/CMD'
import type { PomeloScoket } from '#net/PomeloScoket'
import { EVENT_CLOSE } from '#net/PomeloScoketEx'
import type { Reply } from '#net/reply'
import { readable } from '#net/reply'
import { now, stopwatch } from '#platform/engine/time'
import type { FullUserRecord } from '#session/login/loginRecords'
import { reconnectBody, STEP_TIMEOUT_MS } from '#session/login/loginRecords'
import { leaveRooms, restoreLobby } from '#session/reconnect/restoreLobby'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import { SingleTimer } from '#session/SingleTimer'

/** The state of the lobby connection. */
type Phase =
  /** There is no session yet, or it has ended. */
  | 'offline'
  /** The login is connecting and sending its entry request. */
  | 'entering'
  /** The same, but after the connector has refused a reconnect. */
  | 'reentering'
  | 'online'
  /** A reconnect is connecting and sending its request. */
  | 'attempting'
  /** Waits for the next attempt. */
  | 'waiting'

interface ReconnectReply extends Reply {
  userData?: FullUserRecord
}

const ATTEMPT_TIMEOUT_MS = 7000
const RETRY_DELAY_MS = 5000
const FORCED_PATH_REPORT_DELAY_MS = 2000
const MAX_BACKGROUND_MS = 10_000
/** For failed attempts in a row. */
const MAX_RETRIES = 5

/** After these kicks the client doesn't reconnect. */
const FINAL_KICKS: ReadonlySet<KICK_TYPE | ''> = new Set([
  KICK_TYPE.LOGIN_ERROR,
  KICK_TYPE.RECONNET_FAIL,
  KICK_TYPE.GM_KICK,
  KICK_TYPE.GM_SEAL,
  KICK_TYPE.MULTIPLE_LOGIN,
  KICK_TYPE.ANTI_ADDICTION,
])

/** Connects the lobby socket, and reconnects it after a loss. */
export class Reconnector {
  /** Reports a loss on a forced mobile network to the operators, unless the battle is restored before. */
  readonly forcedPathReport = new SingleTimer()
  private phase: Phase = 'offline'
  private _phaseNumber = 0
  /** The phase's time limit, or the delay before the next attempt. */
  private readonly m_pInitCookie = new SingleTimer()
  /** Failed attempts in a row. */
  private m_pClientConnetNum = 0
  /** When the app was hidden; NaN while it is shown. */
  private m_pHideStartTime = Number.NaN
  private hiddenTime = stopwatch()

  /** What to do in each phase when the connection is lost. */
  private readonly reactionToLoss: Record<Phase, (() => void) | null> = {
    offline: null,
    entering: () => this.endSession(() => this.session.endAlerts.loginFailed()),
    reentering: () => this.giveUp(),
    online: () => this.doEventClose(),
    attempting: () => this.reconnectError(RETRY_DELAY_MS),
    waiting: null,
  }

  constructor(private readonly session: ServerLogicMediator) {}

  /** Counts the phases, so that late replies to requests of earlier phases can be ignored. Stays the same as long as a connection lasts. */
  get phaseNumber(): number {
    return this._phaseNumber
  }

  get isOnline(): boolean {
    return this.phase === 'online'
  }

  listenOn(lobby: PomeloScoket): void {
    // After a refused handshake ("error") there may be no "close". An "io-error" is always followed by one.
    lobby.on(EVENT_CLOSE, () => this.onConnectionLost())
    lobby.on('error', () => this.onConnectionLost())
    lobby.on('RECONNECT_FAIL', ({ type }) => {
      if (type === RECONNECT_FAIL_TYPE.roomConnectFail) this.session.removeReconnectUI()
    })
  }

  // --- for the login

  connectForEntry(phase: 'entering' | 'reentering', ready: () => void): void {
    this.setPhase(phase)
    this.m_pInitCookie.set(STEP_TIMEOUT_MS, () => this.onConnectionLost())
    this.connect(ready)
  }

  /** Sends a request. Its reply is ignored if the phase has ended. */
  request<R>(route: string, body: object, callback: (reply: R) => void): void {
    const phaseNumber = this.phaseNumber
    const onReply = (reply: Reply) => {
      if (phaseNumber === this.phaseNumber) callback(reply as R)
    }
    this.session.m_pClientPomelo.Request(route, body, readable(onReply))
  }

  online(): void {
    this.setPhase('online')
    this.m_pClientConnetNum = 0
  }

  stop(): void {
    this.setPhase('offline')
  }

  // --- loss

  private onConnectionLost(): void {
    this.reactionToLoss[this.phase]?.()
  }

  private doEventClose(): void {
    const session = this.session
    this.setPhase('waiting')
    session.m_pBattlePomelo?.disconnect()
    if (this.isRejected || this.m_pClientConnetNum >= MAX_RETRIES) {
      this.giveUp()
      return
    }
    session.m_pLostScoketType = ''
    session.overlay.showReconnectUI()
    if (OpenTarnApi.curForceNetType === ForceNetType.wwan) {
      this.forcedPathReport.set(FORCED_PATH_REPORT_DELAY_MS, () => CMD.instance.clientErrorLog(ClientLogEnum.FORCENET_WWAN, { confiErr: ForceNetType.wwan }))
    }
    OpenTarnApi.restforceSendRequest()
    this.attemptIn(DebugValue.reconnectTime ?? 0)
  }

  private get isRejected(): boolean {
    return FINAL_KICKS.has(this.session.m_pLostScoketType)
  }

  // --- attempts

  private attemptIn(ms: number): void {
    this.setPhase('waiting')
    if (ms > 0) this.m_pInitCookie.set(ms, () => this.reconnectPomeloInit())
    else this.reconnectPomeloInit()
  }

  private reconnectPomeloInit(): void {
    this.setPhase('attempting')
    this.m_pInitCookie.set(ATTEMPT_TIMEOUT_MS, () => this.reconnectError(0))
    this.connect(() => {
      // While the connector answers, the player is only told to wait.
      this.m_pClientConnetNum = 0
      this.session.debugDisconnect(DebugDisconnectType.reconnectClientInited)
      this.request<ReconnectReply>('connector.reconnectHandler.reconnect', reconnectBody(), (reply) => this.reconnectResule(reply))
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
    // With code 1 a kick follows, which decides how to continue. Without it the attempt reaches its time limit.
    if (code === 1) console.warn(`ReconnetHandler/reconnectResule 重连失败：${errMsg}`)
    else this.reconnectError(RETRY_DELAY_MS)
  }

  private reconnectError(delay: number): void {
    if (this.isRejected || ++this.m_pClientConnetNum > MAX_RETRIES) this.giveUp()
    else this.attemptIn(delay)
  }

  /** A listener for "io-error", which isn't registered: a "close" follows and would count the same failure again. */
  clientPomelIoError(): void {
    console.log('Client连接错误了')
    this.reconnectError(RETRY_DELAY_MS)
  }

  private giveUp(): void {
    this.endSession(() => this.session.endAlerts.lostNetWindow())
  }

  /** Calls `showReason` only if the player hasn't seen yet why the session has ended: some kicks show an alert of their own. */
  private endSession(showReason: () => void): void {
    this.stop()
    this.session.m_pClientPomelo.disconnect()
    this.session.removeReconnectUI()
    if (!this.session.endAlerts.isReasonShown) showReason()
  }

  private setPhase(phase: Phase): void {
    this.phase = phase
    this._phaseNumber++
    this.m_pInitCookie.cancel()
  }

  private connect(ready: () => void): void {
    const { m_pClientPomelo, m_pClientHost, m_pClientPort } = this.session
    m_pClientPomelo.init(m_pClientHost, m_pClientPort, ready)
  }

  // --- background: phones suspend the app there, and its connections are lost without an event

  onHide(): void {
    this.m_pHideStartTime = now()
    this.hiddenTime = stopwatch()
  }

  onShow(): void {
    const wasHidden = !Number.isNaN(this.m_pHideStartTime)
    this.m_pHideStartTime = Number.NaN
    if (!wasHidden || !['online', 'attempting', 'waiting'].includes(this.phase)) return
    const { m_pBattlePomelo: battle, m_pClientPomelo: lobby } = this.session
    if (this.hiddenTime() > MAX_BACKGROUND_MS && battle) battle.disconnect()
    else if (!lobby.isConnected()) this.doEventClose()
  }
}
