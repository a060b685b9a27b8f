/*
 * Runs the login up to the point where a connector is named. The first button checks the account,
 * connects to the gate and sends the entry; the second asks for a connector, and the answer may be
 * a place in the queue. An assignment then goes to the session's connector login. One timer covers
 * the waiting steps in turn, and the session holds the gate socket and the callbacks of the login
 * screen. Failures close the gate before the player is told, so that the closing itself raises no
 * second alert.
 */
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { KICK_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { showAlert } from '#framework/ui/alerts'
import type { PomeloScoket } from '#net/PomeloScoket'
import { EVENT_CLOSE, EVENT_IO_ERROR } from '#net/PomeloScoketEx'
import { PomeloSocketFactory } from '#net/PomeloSocketFactory'
import { readable } from '#net/reply'
import { app } from '#platform/engine/App'
import { Tagged } from '#platform/ui/text/Tagged'
import { CONNECTION_LOST, LOGIN_FAILED, restart, topAlert } from '#session/alerts'
import { LoginQueue } from '#session/login/LoginQueue'
import type { Assignment, GateReply } from '#session/login/loginRecords'
import { CONNECTING_FLAG, gateEntryBody, STEP_TIMEOUT_MS } from '#session/login/loginRecords'
import { doCheckDamBoard } from '#session/login/maintenanceBoard'
import type { LoginDone, LoginProgress, ServerLogicMediator } from '#session/ServerLogicMediator'
import { SingleTimer } from '#session/SingleTimer'

/**
 * Codes other than these, and a missing code, count as accepted.
 */
enum EntryCode {
  REFUSED = 1,
  STOPPED = 3,
  FAILED = 500,
}

/**
 * Numbered differently from the entry codes: 3 means stopped there, but full here. The two can't
 * be merged.
 */
enum AssignmentCode {
  REFUSED = 1,
  STOPPED = 2,
  FULL = 3,
}

/** An SDK may never tell that the player has closed its login window. */
const ACCOUNT_TIMEOUT_MS = 60_000
/**
 * Ties progress and finish to the task added under the same name.
 */
const LOGIN_TASK = 'serverLoginGate'

/** The first half of the login: the gate checks the account, and then names a connector as soon as the servers have room. */
export class GateLogin {
  private readonly queue = new LoginQueue()
  private readonly stepTimer = new SingleTimer()

  constructor(private readonly session: ServerLogicMediator) {}

  // --- the first button: connecting to the gate

  startConnectServer(finish?: LoginDone): void {
    ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.connect_server)
    FullViewLoading.showLoading(CONNECTING_FLAG, '正在连接服务器')
    const tasks = new TaskQueueHelper(
      () => FullViewLoading.closeLoading(CONNECTING_FLAG),
      (progress) => FullViewLoading.setProgress(CONNECTING_FLAG, progress),
    )
    // May run twice in one login: with false when the account takes longer than 60 s, and with
    // true if it arrives after all and the gate accepts it.
    const done = (ok: boolean) => {
      tasks.finishTask(LOGIN_TASK)
      if (ok) this.session.sendNotification(MainNotes.GATE_LOGIN)
      finish?.(ok)
    }
    tasks.addTask(() => this.startLoginGate(done, (progress) => tasks.setProgress(LOGIN_TASK, progress)), 1, LOGIN_TASK, 100)
    tasks.start()
  }

  private startLoginGate(done: LoginDone, progress: LoginProgress): void {
    const session = this.session
    session.loginGateCompleteCallBack = done
    session.loginGateProgressCallback = progress
    // A channel may log in again with another account. The old session must not reconnect.
    session.m_pLostScoketType = KICK_TYPE.LOGIN_ERROR
    session.reconnector.stop()
    // Drops a gate left from an earlier try, with its listeners, so that its end can't be taken
    // for a failure of the new login.
    this.drop()
    session.m_pClientPomelo.disconnect()
    session.m_pBattlePomelo?.disconnect()
    // gateError reads this to tell whether the entry is done, so it has to be false before a new
    // gate is opened.
    session.logined = false
    // The player can try again then. If the account comes later, it still logs him in.
    this.stepTimer.set(ACCOUNT_TIMEOUT_MS, () => done(false))
    ChannelFun.authAccount((isKnown) => {
      this.stepTimer.cancel()
      const { serverHost, serverPort } = Config
      if (!isKnown) done(false)
      else if (serverHost && serverPort) this.connect(serverHost, serverPort)
      else console.warn('host and port is null ,please check url')
    })
  }

  private connect(host: string, port: number): void {
    const gate = PomeloSocketFactory.createPomelo()
    this.session.m_pGatePomelo = gate
    gate.on(EVENT_IO_ERROR, () => this.gateError())
    gate.on('error', () => this.showRefusal())
    gate.on(EVENT_CLOSE, () => this.showRefusal())
    // The gate can also name a connector unasked, which is how a queued player gets in. It takes
    // the same path as the answer to a request.
    gate.on('msgLoginConnector', (assignment) => this.onStartLogin(assignment))
    // Set before connecting, so one limit covers both the connection and the answer to the entry.
    this.stepTimer.set(STEP_TIMEOUT_MS, () => this.showRefusal())
    gate.init(host, port, () => {
      // Half of the progress is reached with the connection, the rest with the answer.
      this.session.loginGateProgressCallback?.(0.5)
      gate.Request(
        'gate.gateHandler.entry',
        gateEntryBody(),
        readable<GateReply>((reply) => this.gateEntry(gate, reply)),
      )
    })
  }

  private gateEntry(gate: PomeloScoket, reply: GateReply): void {
    if (reply.code === EntryCode.REFUSED || reply.code === EntryCode.FAILED) this.showRefusal(reply.errMsg)
    else if (reply.code === EntryCode.STOPPED) this.showStopNotice(reply.stopNotice)
    else this.onEntered(gate, reply)
  }

  private onEntered(gate: PomeloScoket, { oauthStr, norMalNotice, isBusy }: GateReply): void {
    const session = this.session
    // Without this the step's time would run out on the login screen and close a good connection.
    this.stepTimer.cancel()
    gate.on(EVENT_CLOSE, () => this.onClose(gate))
    session.logined = true
    ChannelFun.setOauthData?.(oauthStr)
    ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.finish_connect_server)
    session.notice = norMalNotice
    session.m_pLostScoketType = ''
    session.sendNotification(MainNotes.GATE_NOTICE, norMalNotice)
    // Leads to done(true), which ends the task and sends GATE_LOGIN. The login screen thus hears
    // of the notice first, then of the login, and then whether the servers are busy.
    session.loginGateCompleteCallBack?.(true)
    session.sendNotification(MainNotes.SERVER_BUSY, { busy: isBusy })
  }

  /** After the entry, the close that follows tells the login screen. Before it, only the board tells the player. */
  private gateError(): void {
    // endLogin takes the listeners off before it disconnects, so no refusal is shown on top of the
    // board.
    if (!this.session.logined) this.endLogin()
    doCheckDamBoard()
  }

  /**
   * Also serves timeouts and socket events, which pass no text and get the general one. A text
   * that contains 平台登录验证失败 is replaced, and its alert logs the account out on native before the
   * restart. Other refusals call the channel's loginFailed instead.
   */
  private showRefusal(errMsg = ''): void {
    this.endLogin()
    FullViewLoading.hideProgressUI()
    const isStale = String(errMsg).includes('平台登录验证失败')
    topAlert(isStale ? '当前登录数据已失效，请重新登录' : errMsg || '网关登录失败，请重新登录', () => {
      if (!isStale) ChannelFun.loginFailed?.()
      else if (app.isNative) ChannelFun.logout()
      restart()
    })
  }

  private showStopNotice(stopNotice: string | undefined): void {
    this.endLogin()
    FullViewLoading.closeLoading(CONNECTING_FLAG)
    showAlert(Tagged.of(stopNotice), restart)
  }

  /** The connection to the gate is lost. The login screen gets `SOCK_CLOSE` and tells the player. */
  private onClose(gate: PomeloScoket): void {
    this.stopWaiting()
    this.session.loginCompleteCallback?.(false)
    this.session.sendNotification(MainNotes.SOCK_CLOSE, gate)
  }

  // --- the second button: asking for a connector

  askForConnector(): void {
    const gate = this.session.m_pGatePomelo
    // Covers a gate already dropped, which is null, as well as one that has lost its connection.
    if (!gate?.isConnected()) {
      this.createGateErrorWindow()
      return
    }
    // Limits the wait for an answer only. An answer that the servers are full cancels it, so the
    // queue itself has no time limit.
    this.stepTimer.set(STEP_TIMEOUT_MS, () => this.showLoginFailed())
    gate.Request(
      'gate.gateHandler.loginConnector',
      {},
      readable<Assignment>((assignment) => this.onStartLogin(assignment)),
    )
  }

  private createGateErrorWindow(): void {
    topAlert(CONNECTION_LOST, restart)
  }

  /**
   * Handles both the answer to a request and the gate's own message. It first closes a queue alert
   * that may be open, so a repeated full opens a new one instead of a second. An assignment
   * without a host is a failure whatever its code, unless the servers are stopped or full.
   */
  private onStartLogin(assignment: Assignment): void {
    const { code, host, stopNotice } = assignment
    this.stopWaiting()
    FullViewLoading.closeLoading(CONNECTING_FLAG)
    if (code === AssignmentCode.STOPPED) showAlert(Tagged.of(stopNotice), () => this.session.loginCompleteCallback?.(false))
    else if (code === AssignmentCode.FULL) this.joinQueue()
    else if (code === AssignmentCode.REFUSED || !host) this.showLoginFailed()
    else this.onAssigned(assignment)
  }

  private joinQueue(): void {
    // Giving up the queue reports a failed login first and then leaves the game.
    this.queue.showLoginQueue(() => {
      this.session.loginCompleteCallback?.(false)
      this.session.exitGame()
    })
    this.session.sendNotification(MainNotes.SERVER_BUSY, { busy: true })
  }

  private onAssigned(assignment: Assignment): void {
    // The end of the gate's connection is no failure from now on.
    this.session.m_pGatePomelo?.removeAllListeners()
    this.session.sendNotification(MainNotes.SERVER_BUSY, { busy: false })
    // The gate's socket stays open without listeners until the connector is reached, and is
    // dropped there.
    this.session.connector.gateEntryFinished(assignment)
  }

  private showLoginFailed(): void {
    this.endLogin()
    topAlert(LOGIN_FAILED, restart)
  }

  // --- the end of a gate connection

  /** Closes the connection to the gate. */
  drop(): void {
    this.stopWaiting()
    // The listeners go first. A disconnect that still had them could report itself as a lost
    // connection. With no gate, these lines do nothing.
    this.session.m_pGatePomelo?.removeAllListeners()
    this.session.m_pGatePomelo?.disconnect()
    this.session.m_pGatePomelo = null
  }

  private endLogin(): void {
    this.drop()
    this.session.removeReconnectUI()
  }

  private stopWaiting(): void {
    this.stepTimer.cancel()
    this.queue.hideLoginQueue()
  }
}
