import { Config } from '#common/Config'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { GlobalValue } from '#common/GlobalValue'
import { CMD } from '#net/CMD'
import type { WireMessage } from '#net/Message'
import { Message } from '#net/Message'
import { traitsOf } from '#net/operations'
import { Package } from '#net/Package'
import type { ParsedProtos } from '#net/Parser'
import { Parser } from '#net/Parser'
import { EVENT_CLOSE } from '#net/PomeloScoketEx'
import { Protobuf } from '#net/Protobuf'
import { MessageType, PackageType, Protocol } from '#net/Protocol'
import type { Reply, ReplyFn } from '#net/reply'
import { LOST, SERVER_FAILURE, unansweredReply } from '#net/reply'
import { wireLog } from '#net/wireLog'
import { guard } from '#platform/engine/current'
import type { TimerId } from '#platform/engine/time'
import { timers, wallNow } from '#platform/engine/time'
import { md5 } from '#platform/util/md5'

// biome-ignore lint/suspicious/noExplicitAny: bodies of pushes and records of events come from outside
export type SocketListener = (body?: any) => void

/** The fields of a handshake's reply that are read. */
export interface HandshakeReply {
  code: number
  sys?: { heartbeat?: number; dict?: Record<string, number> }
}

interface Waiting {
  callback: ReplyFn
  /** What it gets if no answer comes. */
  lostReply(): Reply
}

interface RecordedRequest {
  id: number
  route: string
  msg: object | null | undefined
  callback: ReplyFn | undefined
}

/** A received message whose body has been decoded. */
export interface Received {
  id: number
  route: string | number
  // biome-ignore lint/suspicious/noExplicitAny: comes from outside
  body: any
}

/** A trial's commands share one route. All of them are kept, in their order, where other routes keep only the latest request. */
const TRIAL_COMMANDS = 'WispwoldBattle.battleATHandler.ATHandle'

/**
 * A request is overdue when two looks in a row have found it waiting. A single one could come right after a phone has
 * slept, before the answers that have arrived meanwhile are read.
 */
const LOOK_INTERVAL_MS = 15_000

/**
 * The protocol over any kind of connection: numbered requests and their callbacks, listeners, codes for routes, encoded bodies. All of it is kept
 * when the connection is lost, and used again after a reconnect.
 */
export abstract class PomeloBase {
  /** Their last request is sent again after a reconnect instead of being answered as lost. */
  readonly needRecordRoutes: readonly string[] = [
    'WispwoldArea.shareADHandler.watchShare',
    TRIAL_COMMANDS,
    'WispwoldArea.areaGuideHandler.setRoerID',
    'WispwoldArea.shopHandler.showPaySucBonus',
    'WispwoldBattle.battleHandler.recordColor',
  ]
  reqId = 0
  m_pTypeName = ''
  /** false: nothing of this socket is logged. */
  debug = true
  protected readonly callbacks = new Map<number, Waiting>()
  /** Requests that were sent on this connection and have a time limit. */
  private readonly limited = new Set<number>()
  private lookTimer: TimerId = 0
  /** The latest request at the last look. */
  private seenId = 0
  protected readonly routeMap = new Map<number, string>()
  protected readonly recordMap = new Map<string, RecordedRequest>()
  protected dict: Record<string, number> = {}
  protected abbrs: Record<number, string> = {}
  protected clientProtos: ParsedProtos = {}
  protected serverProtos: ParsedProtos = {}
  protected readonly protobuf = new Protobuf((description) => reportFault(description))
  private readonly emmiterCallbacks = new Map<string, SocketListener>()

  abstract isConnected(): boolean
  /** Sends nothing while the connection isn't open. */
  protected abstract send(bytes: Uint8Array): void

  setType(name: string): void {
    this.m_pTypeName = name
  }

  // --- sending

  /** The callback gets one reply. Without a connection the request isn't sent: `clearCallbacks` answers it later, or `reSend` sends it. */
  Request(route: string, callback: ReplyFn): void
  // biome-ignore lint/suspicious/noExplicitAny: replies have the fields of their operation
  Request(route: string, msg?: object | null, callback?: ReplyFn<any>): void
  Request(route: string, msg?: object | null | ReplyFn, callback?: ReplyFn): void {
    if (typeof msg === 'function') this.request(route, {}, msg as ReplyFn)
    else this.request(route, msg ?? {}, callback)
  }

  notify(route: string, msg?: object | null): void {
    this.send(this.packNotify(route, msg))
  }

  /** The route that is sent for `route`. */
  protected routeToSend(route: string): string {
    return route
  }

  protected packNotify(wantedRoute: string, msg?: object | null): Uint8Array {
    const route = this.routeToSend(wantedRoute)
    if (this.debug) wireLog.write('notify:', route, '', msg)
    return this.pack(0, route, msg ?? {})
  }

  private request(wantedRoute: string, msg: object & { route?: string; oper?: string }, callback?: ReplyFn): void {
    const asked = wantedRoute || msg.route || ''
    if (!asked) return
    const route = this.routeToSend(asked)
    const id = ++this.reqId
    // Recorded as it was asked: behind a battle connector it is sent under another name.
    const isRecorded = this.needRecordRoutes.includes(asked)
    const isSent = this.isConnected()
    const answered = isRecorded ? this.record(id, asked, msg, callback) : callback
    if (answered) this.callbacks.set(id, { callback: answered, lostReply: () => unansweredReply(asked, msg, isSent) })
    this.routeMap.set(id, route)
    if (!isSent) {
      console.warn(`${this.m_pTypeName} socket is closed, not sent: ${route}`)
      return
    }
    if (this.debug) wireLog.write('REQUEST:', route, id, msg)
    this.send(this.pack(id, route, msg))
    if (!callback || isRecorded || traitsOf(asked, msg).unhurried) return
    this.limited.add(id)
    this.lookTimer ||= timers.once(() => this.endOverdue(), LOOK_INTERVAL_MS)
  }

  private endOverdue(): void {
    this.lookTimer = 0
    const overdue = [...this.callbacks].filter(([id]) => this.limited.has(id) && id <= this.seenId)
    this.seenId = this.reqId
    for (const [id, { lostReply }] of overdue) {
      console.warn(`${this.m_pTypeName} no answer: ${this.routeMap.get(id)}`)
      this.routeMap.delete(id)
      guard(this.answer, this, id, lostReply())
    }
    if (this.limited.size > 0) this.lookTimer ||= timers.once(() => this.endOverdue(), LOOK_INTERVAL_MS)
  }

  private stopLooking(): void {
    this.limited.clear()
    timers.clear(this.lookTimer)
    this.lookTimer = 0
  }

  private record(id: number, route: string, msg: object, callback?: ReplyFn): ReplyFn {
    console.log('存储数据：', route)
    const record: RecordedRequest = { id, route, msg, callback }
    const key = route === TRIAL_COMMANDS ? `${route} ${id}` : route
    this.recordMap.set(key, record)
    return (reply) => {
      // If a later request has replaced this one in the record, this one isn't sent again, so even a loss is its answer.
      if (this.recordMap.get(key) === record) {
        if (reply?.code === LOST) return
        this.recordMap.delete(key)
      }
      callback?.(reply)
    }
  }

  private pack(id: number, route: string, msg: object): Uint8Array {
    return Package.encode(PackageType.TYPE_DATA, this.encode(id, route, msg))
  }

  private encode(id: number, route: string, msg: object): Uint8Array {
    const body = Object.hasOwn(this.clientProtos, route) ? this.protobuf.encode(route, msg) : Protocol.strencode(JSON.stringify(msg))
    const code = Object.hasOwn(this.dict, route) ? this.dict[route] : undefined
    return Message.encode(id, id > 0 ? MessageType.TYPE_REQUEST : MessageType.TYPE_NOTIFY, code !== undefined, code ?? route, body)
  }

  // --- receiving

  /** null for the reply to an unknown request. */
  protected decode(bytes: Uint8Array): Received | null {
    const message = Message.decode(bytes)
    const route = this.routeOf(message)
    if (route === undefined) return null
    // A code that the dictionary lacks has no listener, and its body can't be read.
    if (typeof route === 'number') return { id: message.id, route, body: {} }
    return { id: message.id, route, body: this.decodeBody(route, message.body) }
  }

  private routeOf(message: WireMessage): string | number | undefined {
    if (message.id > 0) {
      const route = this.routeMap.get(message.id)
      this.routeMap.delete(message.id)
      return route
    }
    return typeof message.route === 'number' ? (this.abbrs[message.route] ?? message.route) : (message.route ?? '')
  }

  private decodeBody(route: string, bytes: Uint8Array): unknown {
    return Object.hasOwn(this.serverProtos, route) ? this.protobuf.decode(route, bytes) : JSON.parse(Protocol.strdecode(bytes))
  }

  protected deliver({ id, route, body }: Received): void {
    if (this.debug) wireLog.write(id > 0 ? 'RESPONSE:' : 'EVENT:', route, id > 0 ? id : wallNow(), body)
    if (id > 0) this.answer(id, body)
    else this.emit(String(route), body)
  }

  /** Answers the latest request here, in place of a server. */
  answerLast(reply: Reply): void {
    this.routeMap.delete(this.reqId)
    this.answer(this.reqId, reply)
  }

  private answer(id: number, reply: Reply): void {
    const waiting = this.callbacks.get(id)
    this.callbacks.delete(id)
    if (this.limited.delete(id) && this.limited.size === 0) this.stopLooking()
    if (reply?.code === SERVER_FAILURE.code) reply.error = SERVER_FAILURE
    waiting?.callback(reply)
  }

  // --- listeners: one for each push or event name

  /** Replaces the listener that the name had. */
  Broadcast(name: string, listener: SocketListener): void {
    this.emmiterCallbacks.set(name, listener)
  }

  on(name: string, listener: SocketListener): void {
    this.Broadcast(name, listener)
  }

  off(name?: string, listener?: SocketListener): void {
    if (name === undefined) this.emmiterCallbacks.clear()
    else if (!listener || this.emmiterCallbacks.get(name) === listener) this.emmiterCallbacks.delete(name)
  }

  removeAllListeners(): void {
    this.off()
  }

  emit(name: string, body?: unknown): void {
    // What was lost with the connection isn't overdue. It is answered after a reconnect, by `clearCallbacks` or the battle.
    if (name === EVENT_CLOSE) this.stopLooking()
    this.emmiterCallbacks.get(name)?.(body)
  }

  // --- after a reconnect

  /** Answers every waiting request as lost, the recorded ones excepted. */
  clearCallbacks(): void {
    const waiting = [...this.callbacks.values()]
    // Emptied first: a callback may send a request of its own.
    this.callbacks.clear()
    this.stopLooking()
    for (const { callback, lostReply } of waiting) guard(callback, null, lostReply())
  }

  /** Sends the recorded requests once more; their callers wait for the new reply only. */
  reSend(): void {
    for (const [key, { id, route, msg, callback }] of [...this.recordMap]) {
      console.log('重新连接：', route)
      this.recordMap.delete(key)
      this.callbacks.delete(id)
      this.Request(route, msg, callback)
    }
  }

  // --- handshake

  /** Takes the codes for routes from the server. The descriptions of bodies are always the client's own. */
  protected initData(reply: HandshakeReply): void {
    if (!reply.sys) return
    this.dict = reply.sys.dict ?? {}
    if (reply.sys.dict) this.abbrs = Object.fromEntries(Object.entries(reply.sys.dict).map(([route, code]) => [code, route]))
    this.useLocalProtos()
  }

  protected useLocalProtos(): void {
    this.clientProtos = Parser.parse(Config.clientProtos ?? {})
    this.serverProtos = Parser.parse(Config.serverProtos ?? {})
    this.protobuf.init({ encoderProtos: this.clientProtos, decoderProtos: this.serverProtos })
  }
}

/** Reported once for each description and run, because a description that doesn't fit fails with every message. */
function reportFault(description: object): void {
  const text = JSON.stringify(description)
  const digest = md5(text)
  if (GlobalValue.errDic[digest]) return
  GlobalValue.errDic[digest] = true
  const memo = `MsgDecoder/decodeMsg protos:${text}`
  console.error(memo)
  CMD.instance.clientErrorLog(ClientLogEnum.JS_ERROR, memo)
}
