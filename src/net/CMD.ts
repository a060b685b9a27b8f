/*
 * Sends requests to the lobby and battle servers through the senders inherited from
 * `RequestSender`: each method builds a route and a body, and hands the reply to a callback where
 * the caller needs it. A few methods send nothing over a socket but pass the call to the login
 * mediator, the notification facade or the error reports. Everything goes through one shared
 * instance, created at its first use. Loading the module also connects the fault hooks of the
 * tables with the reports here.
 */
import type { CallBackVo } from '#common/CallBackVo'
import { DebugDisconnectType } from '#common/DebugValue'
import type { ClientLogEnum } from '#common/define/ClientLogEnum'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { hostBridge } from '#common/hostBridge'
import { findLoggedBehavior } from '#net/behaviorLog'
import { reportTableFault, sendErrorReport } from '#net/errorReports'
import { RequestSender } from '#net/RequestSender'
import type { Reply, ReplyFn } from '#net/reply'
import { LOST, showMessage, showServerRefusal } from '#net/reply'
import { withoutSecrets } from '#net/wireLog'
import { app, NetworkType } from '#platform/engine/App'
import { Facade } from '#platform/notify/Facade'
import type { Mediator } from '#platform/notify/Mediator'
import { tableHooks } from '#tables/tableHooks'

/** What the session's mediator does for requests that concern the connections. */
interface SessionController extends Mediator {
  debugDisconnect(point: DebugDisconnectType, once: boolean): void
  resReadyOk(): void
}

const facade = Facade.of('standard')
/**
 * Looked up anew at each call, as the mediator may not be registered. Callers use `?.`, and their
 * call is then dropped.
 */
const session = () => facade.retrieveMediator<SessionController>('GameLoginMediator')

/** The requests that belong to no request handler, by topic. */
export class CMD extends RequestSender {
  private static _instance: CMD | undefined

  static get instance(): CMD {
    CMD._instance ??= new CMD()
    return CMD._instance
  }

  // --- battle

  prepareBattle(): void {
    this.sendBattleRequest(`${this.battle}battleHandler.prepareBattle`, null, () => {
      // Runs for any reply, also one with an error code.
      session()?.debugDisconnect(DebugDisconnectType.prepareBattle, true)
    })
  }

  /** `progress`: 0 to 100. */
  broadcastLoadProgress(progress: number): void {
    // Keeps two decimals: 45.678 becomes 4568 / 100 = 45.68.
    this.sendBattleRequest(`${this.battle}battleHandler.broadcastLoadProgress`, { progress: Math.round(progress * 100) / 100 })
  }

  loadOut40(): void {
    this.sendBattleRequest(`${this.battle}battleHandler.loadOut40`)
  }

  resReadyOk(): void {
    session()?.resReadyOk()
  }

  skipToCombatEnd(): void {
    // Only notifies listeners inside the client; no server hears of it.
    facade.sendNotification(MainNotes.GUIDE_SKIN_COMBAT_SUCCESS)
  }

  // --- tutorials and trials

  addStep(id: number): void {
    // The area is spelled out in this route, so a change of `this.area` does not reach it. The
    // same holds for the other routes written in full.
    this.sendClientRequest('WispwoldArea.areaGuideHandler.addStep', { id })
  }

  addATGuideStep(id: number): void {
    this.sendClientRequest('WispwoldArea.advancedTestHandler.addStep', { id })
  }

  /**
   * `done` gets the reply whatever its code, so the caller has to look at `code` itself.
   */
  ghostAddStep(id: number, done?: CallBackVo): void {
    this.sendClientRequest('WispwoldArea.areaGuideGHandler.addStep', { id }, (reply) => done?.apply(reply))
  }

  /**
   * Without a battle connection the request is dropped and `done` isn't called. Don't let anything
   * wait for it alone.
   */
  guideHandle(oper: string, userID: string, args: unknown, done?: CallBackVo): void {
    this.sendBattleRequest('WispwoldBattle.battleGuideHandler.guideHandle', { oper, userID, args }, (reply) => done?.apply(reply))
  }

  ATHandle(oper: string, userID: string, args: unknown, done?: CallBackVo): void {
    this.sendBattleRequest('WispwoldBattle.battleATHandler.ATHandle', { oper, userID, args }, (reply) => done?.apply(reply))
  }

  skipGuide(): void {
    this.sendClientRequest('WispwoldArea.areaGuideHandler.skipGuide')
  }

  restGuide(): void {
    this.sendClientRequest('WispwoldArea.areaGuideHandler.reset')
  }

  skipGhostGuide(): void {
    this.sendClientRequest('WispwoldArea.areaGuideGHandler.skipGuide')
  }

  restGhostGuide(): void {
    this.sendClientRequest('WispwoldArea.areaGuideGHandler.reset')
  }

  // --- game managers

  GMFunc(record: object, callback?: ReplyFn): void {
    this.sendClientRequest('connector.GMHandler.callingMethods', record, (reply) => {
      // Logged first, so that the line is there even if the callback throws.
      logGM(reply)
      callback?.(reply)
    })
  }

  GMBattleFunc(record: object): void {
    this.sendBattleRequest(`${this.battle}GMBattleHandler.callingMethods`, record, logGM)
  }

  /**
   * Without a `uid` the current user is recharged. `done` runs only after a success; a refusal
   * ends up in the console and the caller doesn't hear of it.
   */
  GMRechargeFunc(uid: string, emoney: number, channel = 0, done?: () => void): void {
    this.sendClientRequest('ps.psHandler.recharge', { uid: uid || GlobalValue.userInfo?.uid, emoney, channel }, (reply) => {
      if (reply.code) {
        console.log('内网模拟充值失败---000 ', withoutSecrets(reply))
        return
      }
      console.log('内网模拟充值成功---111', withoutSecrets(reply))
      done?.()
    })
  }

  // --- shop

  /** `flag` is only handed on to the callback. */
  shopBuy(
    shopID: number,
    batchNum: number,
    priceType: number | string,
    callback?: (reply: Reply, priceType: number | string, flag: boolean) => void,
    flag = true,
    couponsRid: string | null = null,
    couponsMixArr: unknown[] | null = null,
  ): void {
    this.sendClientRequest(`${this.area}shopHandler.buy`, { shopID, batchNum, priceType, couponsRid, couponsMixArr }, (reply) => {
      // Only a lost connection is shown here. Other refusals are left to the callback, which must
      // check `code`.
      if (reply.code === LOST) showMessage(reply)
      callback?.(reply, priceType, flag)
    })
  }

  /**
   * `buyType` comes last in the parameters because it has a default. With `sellType` 2 the request
   * also makes `isSpending()` true for a while.
   */
  RMBbuy(productID: string | number, amount: number, sellType: number | string, callback?: ReplyFn, buyType = 1): void {
    this.sendClientRequest(`${this.area}shopHandler.RMBbuy`, { productID, amount, buyType, sellType }, callback)
  }

  showPaySucBonus(callback?: ReplyFn): void {
    this.sendClientRequest(`${this.area}shopHandler.showPaySucBonus`, null, callback)
  }

  // --- logs and statistics

  /** The app has gone to the background. */
  backGroundCut(): void {
    this.sendClientRequest('WispwoldArea.playerHandler.backGroundCut')
  }

  setVersion(): void {
    this.sendClientRequest(`${this.area}testHandler.setVersion`)
  }

  /** Tells the operators what a new player did, if they follow this player. Without `type` that of the table's row is sent. */
  operlog(id: number, type?: number | null, args: unknown[] = []): void {
    // No row means that this step of this player isn't logged, be it that the server doesn't ask
    // for it or that the table lacks the id. Nothing is sent then.
    const row = findLoggedBehavior(id)
    // `??` keeps a `type` of 0; just null and undefined fall back to the row.
    if (row) this.sendClientRequest(`${this.area}logHandler.operlog`, { id, type: type ?? row.type, args }, showServerRefusal)
  }

  /** An icon of the lobby was pressed. */
  staticsIcon(id: number): void {
    this.sendClientRequest(`${this.area}logHandler.staticsIcon`, { id }, showServerRefusal)
  }

  bugApearLog(code: number | string): void {
    // Anything but a mobile network is sent as 'wifi', even having no network.
    const p6 = app.getNetworkType() === NetworkType.WWAN ? '4G' : 'wifi'
    this.sendClientRequest('WispwoldArea.logHandler.bugApearLog', { p1: code, p5: hostBridge()?.memoryInGib() ?? 0, p6 })
  }

  /** Reports a fault of the client to the operators. */
  clientErrorLog(kind: ClientLogEnum, memo: unknown, level: number | string = 1): void {
    sendErrorReport(kind, memo, level)
  }
}

/**
 * A code of 0 or none at all counts as a success.
 */
function logGM(reply: Reply): void {
  console.log(reply.code ? 'GM接口失败...000 ' : 'GM接口成功...111 ', withoutSecrets(reply))
}

// Set as a side effect of the import: code that reads tables without loading this module keeps the
// hooks that were there before.
tableHooks.reportFault = reportTableFault
// The arrow function puts off `CMD.instance` until a bug is reported, so that loading the module
// creates nothing.
tableHooks.reportBug = (bug) => CMD.instance.bugApearLog(bug)
