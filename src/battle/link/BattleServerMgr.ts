import type { BattleScope } from '#battle/context/BattleScope'
import { guideClientBattle } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { HudKey } from '#battle/define/HudWidgets'
import type { ProgressBarUIData } from '#battle/define/ProgressBarUIData'
import type { PushName } from '#battle/define/pushes'
import { BattleServerTime } from '#battle/link/BattleServerTime'
import { battleWorld } from '#battle/link/battleWorld'
import { SyncMoveMgr } from '#battle/link/SyncMoveMgr'
import type { Body, PushHandler, Topic } from '#battle/link/Topic'
import { Attacks } from '#battle/link/topics/Attacks'
import { Attributes } from '#battle/link/topics/Attributes'
import { Boxes } from '#battle/link/topics/Boxes'
import { Doors } from '#battle/link/topics/Doors'
import { Effects } from '#battle/link/topics/Effects'
import { Elements } from '#battle/link/topics/Elements'
import { Ending } from '#battle/link/topics/Ending'
import { Items } from '#battle/link/topics/Items'
import { Looks } from '#battle/link/topics/Looks'
import { Misc } from '#battle/link/topics/Misc'
import { Moves } from '#battle/link/topics/Moves'
import { Requests } from '#battle/link/topics/Requests'
import { Rescues } from '#battle/link/topics/Rescues'
import { Rounds } from '#battle/link/topics/Rounds'
import { Settlement } from '#battle/link/topics/Settlement'
import { Skills } from '#battle/link/topics/Skills'
import { Statuses } from '#battle/link/topics/Statuses'
import { Talk } from '#battle/link/topics/Talk'
import type { Creator } from '#battle/world/Creator'
import { DebugValue } from '#common/DebugValue'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { MVCMgr } from '#framework/MVCMgr'
import type { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import type { Reply, ReplyFn } from '#net/reply'
import { readable, unansweredReply } from '#net/reply'
import { guard } from '#platform/engine/current'
import type { TimerId } from '#platform/engine/time'
import { now } from '#platform/engine/time'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

type Delivery = 'withFrame' | 'atReceipt' | 'closesFrame'

/** Most pushes are applied together with their frame. These are applied at receipt, or close their frame by themselves. */
const DELIVERY: Partial<Record<PushName, Delivery>> = {
  BATTLE_BRO_FRAME: 'atReceipt',
  BATTLE_BRO_CHANNEL: 'atReceipt',
  BATTLE_BRO_USER_PING: 'atReceipt',
  BATTLE_AI_CROW: 'atReceipt',
  BATTLE_AI_CRAZY_WOMAN: 'atReceipt',
  BATTLE_BRO_SCENE_ELEMENT_TRIGGER: 'atReceipt',
  BATTLE_NEW_PLAYER_RULE_HINT: 'atReceipt',
  // Only the settlement reads it, which is played also when the frames before it are skipped.
  BATTLE_ILLEGAL_BEHAVIOR: 'atReceipt',
  startBattleReset: 'atReceipt',
  BATTLE_SETTLEMENT: 'closesFrame',
}

const TIME_REQUEST_INTERVAL_MS = 10_000
/** The network is shown as slow if the player's move, cast or item isn't answered within this time. */
const SLOW_ANSWER_MS = 200
/** The number of pings that are kept then. */
const SLOW_PINGS = 5

/** A running battle's connection to its server. It only transports pushes and requests; the topics know what they mean. */
export class BattleServerMgr {
  /** In a replay and in a tutorial it isn't connected: the record or the tutorial's simulation feeds its pushes in. */
  m_pBattleScoket: BattlePomeloScoket | undefined
  m_pCreator: Creator | undefined
  readonly sync = new SyncMoveMgr(battleWorld)
  readonly serverTime = new BattleServerTime()
  readonly pushHandlers = new Map<PushName, { handle: PushHandler; delivery: Delivery }>()

  readonly moves = this.register(new Moves(this))
  readonly requests = this.register(new Requests(this))
  readonly boxes = this.register(new Boxes(this))
  readonly items = this.register(new Items(this))
  readonly doors = this.register(new Doors(this))
  readonly elements = this.register(new Elements(this))
  readonly rescues = this.register(new Rescues(this))
  readonly ending = this.register(new Ending(this))
  readonly settlement = this.register(new Settlement(this))
  readonly rounds = this.register(new Rounds(this))
  readonly skills = this.register(new Skills(this))
  readonly effects = this.register(new Effects(this))
  readonly statuses = this.register(new Statuses(this))
  readonly attributes = this.register(new Attributes(this))
  readonly attacks = this.register(new Attacks(this))
  readonly looks = this.register(new Looks(this))
  readonly talk = this.register(new Talk(this))
  readonly misc = this.register(new Misc(this))

  private m_pCookie: TimerId = 0
  /** The callbacks of requests that the server hasn't answered yet, and what they get if it never does. */
  private readonly unanswered = new Map<ReplyFn, () => Reply>()

  constructor(readonly scope: BattleScope) {}

  setCreator(creator: Creator): void {
    this.m_pCreator = creator
  }

  /** Only the socket that was bound last feeds the battle. */
  setBattleScoket(socket: BattlePomeloScoket | null | undefined): void {
    if (!socket) return
    for (const name of this.pushHandlers.keys()) this.m_pBattleScoket?.off(name)
    this.m_pBattleScoket = socket
    for (const name of this.pushHandlers.keys()) this.bind(name)
    this.getServerTime()
    this.scope.cancel(this.m_pCookie)
    this.m_pCookie = this.scope.every(() => this.getServerTime(), TIME_REQUEST_INTERVAL_MS)
  }

  dispose(): void {
    const wasBound = this.m_pBattleScoket !== undefined
    this.sync.dispose()
    this.m_pBattleScoket?.off()
    this.m_pBattleScoket = undefined
    this.m_pCreator = undefined
    this.items.closeTakeOverWarning()
    this.scope.cancel(this.m_pCookie)
    // A battle that couldn't be built may be tried again, on the same connection.
    if (wasBound) MVCMgr.facade.retrieveMediator<ServerLogicMediator>('GameLoginMediator')?.onleaveBattle()
  }

  // --- sending; without a socket nothing is sent

  /** The callback gets the reply, or an error of code 200 if the connection was lost meanwhile. It isn't called after the end of the battle. */
  RequestSyncFrame<R extends Reply = Reply>(route: string, msg?: object | null, callback?: ReplyFn<R> | null): void {
    const socket = this.m_pBattleScoket
    if (!socket) return
    const wasSent = socket.isConnected()
    const lostReply = () => unansweredReply(route, msg ?? {}, wasSent)
    socket.Request(route, msg, callback ? this.onceAnswered(this.scope.guard(readable(callback as ReplyFn)), lostReply) : undefined)
  }

  /** To be called after a reconnect, before the snapshot is applied, because callbacks undo what the client has shown before the answer. */
  endLostRequests(): void {
    for (const [answer, lostReply] of [...this.unanswered]) guard(answer, null, lostReply())
  }

  private onceAnswered(callback: ReplyFn, lostReply: () => Reply): ReplyFn {
    const answer: ReplyFn = (reply) => {
      if (this.unanswered.delete(answer)) callback(reply)
    }
    this.unanswered.set(answer, lostReply)
    return answer
  }

  NotifySyncFrame(route: string, msg?: object | null): void {
    this.m_pBattleScoket?.notify(route, msg)
  }

  /**
   * Only for a battle without a server, which the client simulates: gives the simulation the request that was just sent, and answers the request
   * itself at once. The simulation may send the push `echo` later. With `oneAtATime`, further requests of the route are refused until the simulation
   * has removed it from `routeCbFlagDic`.
   */
  addGuideClientBattleData(route: string, data?: object | null, echo?: PushName, oneAtATime = false): void {
    const role = CombatApi.controlEntity
    if (!role || !this.m_pBattleScoket || !guideClientBattle()) return
    const simulation = role.guideClientBattleComp
    simulation?.addRequestData(route, data, echo)
    const isRefused = oneAtATime && simulation?.routeCbFlagDic.has(route)
    if (oneAtATime) simulation?.routeCbFlagDic.add(route)
    this.m_pBattleScoket.answerLast({ code: isRefused ? 1 : 0 })
  }

  // --- a slow network

  /** Starts the timer that reports a slow network. The caller has to clear it when the answer arrives. */
  startAnswerTimer(): TimerId {
    return this.scope.once(() => this.networkDelay(), SLOW_ANSWER_MS)
  }

  /** The signal indicator shows the average of the newest pings, so they are replaced by a few high ones: the delay is visible at once. */
  networkDelay(): void {
    const delay = SLOW_ANSWER_MS + (DebugValue.isDebug ? 2 : Math.floor(Math.random() * 20))
    const pings = CombatApi.pingValueList
    CombatApi.pingValueList = Array.from({ length: SLOW_PINGS }, (_, i) => Math.max(pings[pings.length - 1 - i] ?? 0, delay))
  }

  // --- widgets

  /** The widget gets the data in the next tick. A widget in the scene is removed from it when there is no data. */
  getSetUICompDataByKey(key: HudKey, data: object | null = null): void {
    const ui = this.m_pCreator?.getEntity(key)?.uiComp
    if (ui) ui.data = data
  }

  /** Written directly, because the UI system would keep only the last record of a tick. */
  setProgressBarUIData(record: ProgressBarUIData): void {
    CombatApi.hud(EcsDefine.HUD_PROGRESS_BAR)?.setData(record)
  }

  setCofeBoxBarUIData(record: ProgressBarUIData): void {
    CombatApi.hud(EcsDefine.HUD_PROGRESS_COFE_BOX)?.setData(record)
  }

  // --- receiving

  /** The handler is called when the push's frame is played. It replaces the one that the push had. */
  BroadcastSyncFrame<Name extends PushName>(name: Name, handler: (body: Body<Name>) => void): void {
    this.listen(name, handler, 'withFrame')
  }

  /** The same for a push that closes its frame. */
  BroadcastSyncFrameSettlement<Name extends PushName>(name: Name, handler: (body: Body<Name>) => void): void {
    this.listen(name, handler, 'closesFrame')
  }

  private register<T extends Topic>(topic: T): T {
    for (const [name, handle] of topic.pushHandlers()) this.listen(name, handle, DELIVERY[name] ?? 'withFrame')
    return topic
  }

  private listen(name: PushName, handle: PushHandler, delivery: Delivery): void {
    this.pushHandlers.set(name, { handle, delivery })
    this.bind(name)
  }

  private bind(name: PushName): void {
    this.m_pBattleScoket?.Broadcast(name, (body) => {
      if (body) guard(this.receive, this, name, body as never)
    })
  }

  private receive(name: PushName, body: never): void {
    const { handle, delivery } = this.pushHandlers.get(name)!
    if (delivery === 'atReceipt') {
      handle(body)
      return
    }
    if (name === 'BATTLE_SETTLEMENT') this.settlement.settlementReceived(body)
    this.sync.addBattleData(name, body, handle)
    if (delivery === 'closesFrame') this.sync.onFrameUpdate(body)
    else if (name === 'BATTLE_BRO_START_MOVE') this.moves.echoReceived(body)
    else if (name === 'BATTLE_UPDATE_SKILL') this.skills.updateReceived(body)
  }

  private getServerTime(): void {
    const askedAt = now()
    this.RequestSyncFrame(BattleServerRoute.getServerTime, {}, ({ time }) => {
      if (time) this.serverTime.synchronise(time, askedAt)
    })
  }
}
