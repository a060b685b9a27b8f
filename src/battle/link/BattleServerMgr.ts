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
import type { Taker, Topic } from '#battle/link/Topic'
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
import { lostReply, readable } from '#net/reply'
import { guard } from '#platform/engine/current'
import type { TimerId } from '#platform/engine/time'
import { now } from '#platform/engine/time'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

/** A push waits for the frame that carries it, unless it is applied at receipt or closes that frame by itself. */
const DELIVERY: Partial<Record<PushName, 'atReceipt' | 'closesFrame'>> = {
  BATTLE_BRO_FRAME: 'atReceipt',
  BATTLE_BRO_CHANNEL: 'atReceipt',
  BATTLE_BRO_USER_PING: 'atReceipt',
  BATTLE_AI_CROW: 'atReceipt',
  BATTLE_AI_CRAZY_WOMAN: 'atReceipt',
  BATTLE_BRO_SCENE_ELEMENT_TRIGGER: 'atReceipt',
  BATTLE_NEW_PLAYER_RULE_HINT: 'atReceipt',
  startBattleReset: 'atReceipt',
  BATTLE_SETTLEMENT: 'closesFrame',
}

/** ms between two questions for the server's time. */
const TIME_POLL = 10_000
/** ms without an answer to the player's move, cast or item, after which the network is shown as slow. */
const HANDLE_DELAY = 200
const SLOW_SAMPLES = 5

/** A running battle's line to its server. It delivers and sends; what a push or a request means is up to the topics. */
export class BattleServerMgr {
  /** Live, or connected to nothing and fed by a record or by the tutorial's simulation. */
  m_pBattleScoket: BattlePomeloScoket | undefined
  m_pCreator: Creator | undefined
  readonly sync = new SyncMoveMgr(battleWorld)
  readonly serverTime = new BattleServerTime()
  /** What each push does. */
  readonly takers = new Map<PushName, Taker>()

  readonly moves = this.enter(new Moves(this))
  readonly requests = this.enter(new Requests(this))
  readonly boxes = this.enter(new Boxes(this))
  readonly items = this.enter(new Items(this))
  readonly doors = this.enter(new Doors(this))
  readonly elements = this.enter(new Elements(this))
  readonly rescues = this.enter(new Rescues(this))
  readonly ending = this.enter(new Ending(this))
  readonly settlement = this.enter(new Settlement(this))
  readonly rounds = this.enter(new Rounds(this))
  readonly skills = this.enter(new Skills(this))
  readonly effects = this.enter(new Effects(this))
  readonly statuses = this.enter(new Statuses(this))
  readonly attributes = this.enter(new Attributes(this))
  readonly attacks = this.enter(new Attacks(this))
  readonly looks = this.enter(new Looks(this))
  readonly talk = this.enter(new Talk(this))
  readonly misc = this.enter(new Misc(this))

  private m_pCookie: TimerId = 0
  /** Takes the answers that the server still owes. */
  private readonly unanswered = new Set<ReplyFn>()

  constructor(readonly scope: BattleScope) {}

  setCreator(creator: Creator): void {
    this.m_pCreator = creator
  }

  /** Only the socket that was bound last feeds the battle. */
  setBattleScoket(socket: BattlePomeloScoket | null | undefined): void {
    if (!socket) return
    for (const [name, take] of this.takers) {
      this.m_pBattleScoket?.off(name)
      socket.Broadcast(name, (body) => {
        if (body) guard(this.receive, this, name, body as never, take)
      })
    }
    this.m_pBattleScoket = socket
    this.getServerTime()
    this.scope.cancel(this.m_pCookie)
    this.m_pCookie = this.scope.every(() => this.getServerTime(), TIME_POLL)
  }

  dispose(): void {
    this.sync.dispose()
    this.m_pBattleScoket?.off()
    this.m_pBattleScoket = undefined
    this.m_pCreator = undefined
    this.items.closeTakeOverWarning()
    this.scope.cancel(this.m_pCookie)
    MVCMgr.facade.retrieveMediator<ServerLogicMediator>('GameLoginMediator')?.onleaveBattle()
  }

  // --- sending; nothing leaves without a socket

  /** The callback gets the reply at its receipt, or a lost one after a reconnect, unless the battle has been closed by then. */
  RequestSyncFrame<R extends Reply = Reply>(route: string, msg?: object | null, callback?: ReplyFn<R> | null): void {
    this.m_pBattleScoket?.Request(route, msg, callback ? this.onceAnswered(this.scope.guard(readable(callback as ReplyFn))) : undefined)
  }

  /** To be called after a reconnect, before the snapshot is applied, because callbacks undo what they have shown ahead of the server. */
  endLostRequests(): void {
    for (const answer of [...this.unanswered]) guard(answer, null, lostReply())
  }

  private onceAnswered(callback: ReplyFn): ReplyFn {
    const answer: ReplyFn = (reply) => {
      if (this.unanswered.delete(answer)) callback(reply)
    }
    this.unanswered.add(answer)
    return answer
  }

  NotifySyncFrame(route: string, msg?: object | null): void {
    this.m_pBattleScoket?.notify(route, msg)
  }

  /**
   * In a battle that the client simulates: hands what was just sent to the simulation, which may answer with the push
   * `echo`, and replies to it at once. With `oneAtATime` the route is refused until the simulation has cleared its mark.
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

  /** Starts the timer. The code that gets the server's answer has to clear it. */
  awaitAnswer(): TimerId {
    return this.scope.once(() => this.networkDelay(), HANDLE_DELAY)
  }

  /** The signal indicator shows the average of the newest pings. Keeping only a few high ones makes a silent server visible at once. */
  networkDelay(): void {
    const delay = HANDLE_DELAY + (DebugValue.isDebug ? 2 : Math.floor(Math.random() * 20))
    const pings = CombatApi.pingValueList
    CombatApi.pingValueList = Array.from({ length: SLOW_SAMPLES }, (_, i) => Math.max(pings[pings.length - 1 - i] ?? 0, delay))
  }

  // --- widgets

  /** The widget gets the data in the next tick; without data, those that stand in the scene leave it. */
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

  private enter<T extends Topic>(topic: T): T {
    for (const [name, take] of topic.takers()) this.takers.set(name, take)
    return topic
  }

  private receive(name: PushName, body: never, take: Taker): void {
    const delivery = DELIVERY[name]
    if (delivery === 'atReceipt') {
      take(body)
      return
    }
    this.sync.addBattleData(name, body, take)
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
