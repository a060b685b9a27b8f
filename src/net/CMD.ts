import type { CallBackVo } from '#common/CallBackVo'
import { Config } from '#common/Config'
import { DebugDisconnectType } from '#common/DebugValue'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { hostBridge } from '#common/hostBridge'
import { Log } from '#common/Log'
import type { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import { netSettings } from '#net/netSettings'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { Reply, ReplyFn } from '#net/reply'
import { LOST, readable, showServerRefusal } from '#net/reply'
import { withoutSecrets } from '#net/wireLog'
import { app, NetworkType } from '#platform/engine/App'
import { web } from '#platform/net/web'
import { Facade } from '#platform/notify/Facade'
import type { Mediator } from '#platform/notify/Mediator'
import type { BehaviorTypeData } from '#tables/readers/BehaviorConfig'
import { BehaviorConfig } from '#tables/readers/BehaviorConfig'
import { tableHooks } from '#tables/tableHooks'

type Body = object | null | undefined

/** What the session's mediator does for requests that concern the connections. */
interface SessionController extends Mediator {
  debugDisconnect(point: DebugDisconnectType, once: boolean): void
  resReadyOk(): void
}

const facade = Facade.of('standard')
const session = () => facade.retrieveMediator<SessionController>('GameLoginMediator')

const BEHAVIOR = '行为日志'
const FIRST_SECONDS = 1800
const SAMPLED_NEWCOMER = 2

const GIB = 1024 ** 3
/** The folder of the host app on a phone. It differs between devices, which would make equal reports look different. */
const FILES_FOLDER = /file:\/\/\/data\/user\/0\/[^/"]+\/files/

/** The way to the servers for everybody without a request handler, and for most handlers too. */
export class CMD {
  private static _instance: CMD | undefined
  private m_pClientPomelo: PomeloScoket | undefined
  private m_pBattlePomelo: BattlePomeloScoket | undefined

  static get instance(): CMD {
    CMD._instance ??= new CMD()
    return CMD._instance
  }

  get area(): string {
    return `${Config.gameID}Area.`
  }

  get battle(): string {
    return `${Config.gameID}Battle.`
  }

  get match(): string {
    return `${Config.gameID}Matching.`
  }

  get clientPomelo(): PomeloScoket | undefined {
    return this.m_pClientPomelo
  }

  setClientPomelo(socket: PomeloScoket): void {
    this.m_pClientPomelo = socket
  }

  /** The last one, connected or not. */
  getBattlePomelo(): BattlePomeloScoket | undefined {
    return this.m_pBattlePomelo
  }

  setBattlePomelo(socket: BattlePomeloScoket): void {
    this.m_pBattlePomelo = socket
  }

  /** Without a lobby socket the answer is that of a lost connection. */
  sendClientRequest<R extends Reply = Reply>(route: string, body?: Body, callback?: ReplyFn<R>): void {
    if (this.m_pClientPomelo) this.m_pClientPomelo.Request(route, body, callback && readable(callback))
    else {
      console.error('CMD -> m_pClientPomelo未连接')
      callback?.({ code: LOST } as R)
    }
  }

  /** Without a battle socket the callback never runs. */
  sendBattleRequest<R extends Reply = Reply>(route: string, body?: Body, callback?: ReplyFn<R>): void {
    if (this.m_pBattlePomelo) this.m_pBattlePomelo.Request(route, body, callback && readable(callback))
    else console.error('CMD -> m_pBattlePomelo未连接')
  }

  // --- battle

  prepareBattle(): void {
    this.sendBattleRequest(`${this.battle}battleHandler.prepareBattle`, null, () => {
      session()?.debugDisconnect(DebugDisconnectType.prepareBattle, true)
    })
  }

  /** 0 to 100. */
  broadcastLoadProgress(progress: number): void {
    this.sendBattleRequest(`${this.battle}battleHandler.broadcastLoadProgress`, { progress: Math.round(progress * 100) / 100 })
  }

  loadOut40(): void {
    this.sendBattleRequest(`${this.battle}battleHandler.loadOut40`)
  }

  resReadyOk(): void {
    session()?.resReadyOk()
  }

  skipToCombatEnd(): void {
    facade.sendNotification(MainNotes.GUIDE_SKIN_COMBAT_SUCCESS)
  }

  // --- tutorials and trials

  addStep(id: number): void {
    this.sendClientRequest('WispwoldArea.areaGuideHandler.addStep', { id })
  }

  addATGuideStep(id: number): void {
    this.sendClientRequest('WispwoldArea.advancedTestHandler.addStep', { id })
  }

  ghostAddStep(id: number, done?: CallBackVo): void {
    this.sendClientRequest('WispwoldArea.areaGuideGHandler.addStep', { id }, (reply) => done?.apply(reply))
  }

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
      logGM(reply)
      callback?.(reply)
    })
  }

  GMBattleFunc(record: object): void {
    this.sendBattleRequest(`${this.battle}GMBattleHandler.callingMethods`, record, logGM)
  }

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
    this.sendClientRequest(`${this.area}shopHandler.buy`, { shopID, batchNum, priceType, couponsRid, couponsMixArr }, (reply) =>
      callback?.(reply, priceType, flag),
    )
  }

  RMBbuy(productID: string | number, amount: number, sellType: number | string, callback?: ReplyFn, buyType = 1): void {
    this.sendClientRequest(`${this.area}shopHandler.RMBbuy`, { productID, amount, buyType, sellType }, callback)
  }

  showPaySucBonus(callback?: ReplyFn): void {
    this.sendClientRequest(`${this.area}shopHandler.showPaySucBonus`, null, callback)
  }

  // --- run of the client, statistics and logs

  /** The app has gone to the background. */
  backGroundCut(): void {
    this.sendClientRequest('WispwoldArea.playerHandler.backGroundCut')
  }

  setVersion(): void {
    this.sendClientRequest(`${this.area}testHandler.setVersion`)
  }

  /** Tells the operators what a new player did. Without `type` the table's holds. */
  operlog(id: number, type?: number | null, args: unknown[] = []): void {
    const row = BehaviorConfig.inst.getTypeData(id)
    if (!row) Log.e(BEHAVIOR, '配置表中没有找到对应ID的行为日志，不做记录', id)
    else if (isFollowed(id, row)) this.sendClientRequest(`${this.area}logHandler.operlog`, { id, type: type ?? row.type, args }, showServerRefusal)
  }

  /** An icon of the lobby was pressed. */
  staticsIcon(id: number): void {
    this.sendClientRequest(`${this.area}logHandler.staticsIcon`, { id }, showServerRefusal)
  }

  bugApearLog(code: number | string): void {
    const p6 = app.getNetworkType() === NetworkType.WWAN ? '4G' : 'wifi'
    this.sendClientRequest('WispwoldArea.logHandler.bugApearLog', { p1: code, p5: (hostBridge()?.getMemoryInfo()?.totalMem ?? 0) / GIB, p6 })
  }

  /** Reports a fault of the client to the operators. Needs no connection to a game server; lost when it cannot be delivered. */
  clientErrorLog(kind: ClientLogEnum, memo: unknown, level: number | string = 1): void {
    if (memo === undefined || memo === null) return
    const report = { logID: 33, p1: String(level), p2: GlobalValue.userInfo?.userID ?? '', memo, p3: String(kind) }
    const text = JSON.stringify(report).replace(FILES_FOLDER, 'app/')
    const { logService, publicApiHosts } = netSettings
    const service = publicApiHosts.includes(Config.serverHost ?? '') ? logService.public : logService.internal
    web.post(`${service}/serverApi/clientLog?v=${Math.random()}`, text)
  }
}

/** Whether a step is logged: in a new player's first half hour all of them, after it only some steps of a sample of players. */
function isFollowed(id: number, { track }: BehaviorTypeData): boolean {
  const decide = (followed: boolean, reason: string) => {
    Log.d(BEHAVIOR, reason, id)
    return followed
  }
  const user = GlobalValue.userInfo
  if (!user) return decide(false, 'UserInfo获取失败，可能是未登录，不做记录')
  if (!user.actionLogData?.log) return decide(false, '后端下发actionLogData.log不为1，不做记录')
  if (user.isFirstLoginDay && user.todayOnlineTime <= FIRST_SECONDS) return decide(true, '首日前30分钟在线，准备记录')
  if (!user.actionLogData.types?.[SAMPLED_NEWCOMER]) return decide(false, '非首日前30分钟在线，非抽样的新增玩家，不做记录')
  if (track !== 1) return decide(false, '是抽样的新增玩家，但日志track不为1，不做记录')
  return decide(true, '是抽样的新增玩家，且日志track为1，准备记录')
}

function logGM(reply: Reply): void {
  console.log(reply.code ? 'GM接口失败...000 ' : 'GM接口成功...111 ', withoutSecrets(reply))
}

const reportedFaults = new Set<string>()

// Tables stand below this floor and report what they miss through a hook. Each miss is reported once in a run, because a server that is newer
// than the client names rows that screens then ask for again and again, some of them in every frame.
tableHooks.reportFault = (memo) => {
  const text = JSON.stringify(memo)
  if (reportedFaults.has(text)) return
  reportedFaults.add(text)
  CMD.instance.clientErrorLog(ClientLogEnum.CONFIG_ERROR, memo)
}
tableHooks.reportBug = (bug) => CMD.instance.bugApearLog(bug)
