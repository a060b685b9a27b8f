import { ScoketType } from '#common/define/Enums'
import { serverAddress } from '#common/hosts'
import { Package } from '#net/Package'
import type { HandshakeReply } from '#net/PomeloBase'
import { PackageType, Protocol } from '#net/Protocol'
import { guard } from '#platform/engine/current'
import { now, timers } from '#platform/engine/time'
import type { SocketEvent } from '#platform/net/Socket'
import { Socket } from '#platform/net/Socket'

const JS_WS_CLIENT_TYPE = 'js-websocket'
const JS_WS_CLIENT_VERSION = '0.0.1'
const RES_OK = 200
const RES_OLD_CLIENT = 501

export const EVENT_CLOSE = 'close'
export const EVENT_KICK = 'onKick'
export const EVENT_IO_ERROR = 'io-error'

const HANDSHAKE = { sys: { type: JS_WS_CLIENT_TYPE, version: JS_WS_CLIENT_VERSION, rsa: {} }, user: {} }

/** Gets the events of a connection. */
export interface ConnectionListener {
  emit(name: string, body?: unknown): void
  /** An accepted handshake, before it is acknowledged. */
  initData(reply: HandshakeReply): void
  /** The body of a data package. */
  onData(body: Uint8Array): void
  /** The host cannot be reached this way; another transport has to take over. */
  timedOut?(): void
}

const NO_LISTENER: ConnectionListener = { emit() {}, initData() {}, onData() {} }

/** One websocket after another to a game server: handshake, heartbeats, packages. */
export class PomeloScoketEx {
  readonly scoketType: ScoketType = ScoketType.tcp
  socket: Socket | null = null
  m_pHost = ''
  m_pPort: string | number = ''
  /** ms; 0 while the server wants no heartbeats. */
  heartbeatInterval = 0
  heartbeatTimeout = 0
  /** For testers: no heartbeat is sent, so the server ends the connection. */
  isDebugHeartbeatTimeout = false
  /** Engine time at which the package that is being handled arrived. */
  receivedAt = 0
  protected m_bOpen = false
  private initCallback: ((reply: HandshakeReply) => void) | undefined
  private nextHeartbeatTimeout = 0
  private readonly gapThreshold = 100
  private heartbeatId = 0
  private heartbeatTimeoutId = 0
  private readonly handlers: Partial<Record<PackageType, (body?: Uint8Array) => void>> = {
    [PackageType.TYPE_HANDSHAKE]: (body) => this.handshake(readJson(body) as HandshakeReply),
    [PackageType.TYPE_HEARTBEAT]: () => this.heartbeat(),
    [PackageType.TYPE_DATA]: (body) => this.listener.onData(body ?? new Uint8Array()),
    [PackageType.TYPE_KICK]: (body) => {
      console.log('收到 onKick')
      this.listener.emit(EVENT_KICK, readJson(body))
    },
  }

  constructor(protected listener: ConnectionListener) {}

  init(host: string, port: string | number, onReady?: (reply: HandshakeReply) => void): void {
    this.m_pHost = host
    this.m_pPort = port
    this.initCallback = onReady
    this.stopHeartbeat()
    this.connect(host, port)
  }

  connect(host: string, port: string | number): void {
    const address = serverAddress('ws', host, port)
    console.log('connect to ', address)
    this.closeOldSocket()
    const socket = new Socket(address)
    socket.onopen = () => this.opened()
    socket.onmessage = ({ data, receivedAt }) => this.received(new Uint8Array(data), receivedAt)
    socket.onerror = (event) => this.connectionLost(EVENT_IO_ERROR, 'socket error: ', event)
    socket.onclose = (event) => this.connectionLost(EVENT_CLOSE, 'socket close: ', event)
    this.socket = socket
  }

  isConnected(): boolean {
    return this.m_bOpen
  }

  get isHeartbeatEnabled(): boolean {
    return this.heartbeatInterval > 0
  }

  /** Sends nothing while the websocket isn't open. */
  send(bytes: Uint8Array): void {
    this.socket?.send(bytes)
  }

  /** The event "close" follows as soon as the caller has ended. The browser reports the end of a dead line only a minute later. */
  disconnect(): void {
    const { socket } = this
    console.log('disconnect')
    this.stopHeartbeat()
    if (!socket || socket.readyState >= Socket.CLOSING) return
    detach(socket)
    socket.close()
    queueMicrotask(() => {
      if (socket === this.socket) guard(this.connectionLost, this, EVENT_CLOSE, 'socket close: ', { type: 'close', reason: 'disconnect' } as const)
    })
  }

  /** Closes the connection for good; nothing more is reported. */
  dispose(): void {
    this.listener = NO_LISTENER
    this.initCallback = undefined
    this.disconnect()
  }

  private closeOldSocket(): void {
    const old = this.socket
    if (!old) return
    detach(old)
    old.close()
    this.m_bOpen = false
  }

  protected opened(): void {
    this.m_bOpen = true
    console.log('[Pomelo] connect success')
    this.send(Package.encode(PackageType.TYPE_HANDSHAKE, Protocol.strencode(JSON.stringify(HANDSHAKE))))
  }

  private connectionLost(name: string, label: string, event: SocketEvent): void {
    this.m_bOpen = false
    this.listener.emit(name, event)
    console.log(label, JSON.stringify(event))
  }

  protected received(frame: Uint8Array, receivedAt = now()): void {
    this.receivedAt = receivedAt
    // A package that cannot be read is reported and keeps none of the others waiting.
    for (const { type, body } of Package.decode(frame)) guard(this.handle, this, type, body)
    if (this.heartbeatTimeout > 0) this.nextHeartbeatTimeout = now() + this.heartbeatTimeout
  }

  private handle(type: PackageType, body?: Uint8Array): void {
    this.handlers[type]?.(body)
  }

  private handshake(reply: HandshakeReply): void {
    if (reply.code !== RES_OK) {
      this.listener.emit('error', reply.code === RES_OLD_CLIENT ? 'client version not fullfill' : 'handshake fail')
      return
    }
    this.heartbeatInterval = 1000 * (reply.sys?.heartbeat ?? 0)
    this.heartbeatTimeout = 2 * this.heartbeatInterval
    this.listener.initData(reply)
    this.send(Package.encode(PackageType.TYPE_HANDSHAKE_ACK))
    this.initCallback?.(reply)
  }

  // --- heartbeats: the server begins, each side answers the other after the interval

  private heartbeat(): void {
    if (!this.isHeartbeatEnabled) return
    timers.clear(this.heartbeatTimeoutId)
    this.heartbeatTimeoutId = 0
    if (this.heartbeatId) return
    this.heartbeatId = timers.once(() => {
      this.heartbeatId = 0
      if (!this.isDebugHeartbeatTimeout) this.send(Package.encode(PackageType.TYPE_HEARTBEAT))
      this.nextHeartbeatTimeout = now() + this.heartbeatTimeout
      this.watchHeartbeat(this.heartbeatTimeout)
    }, this.heartbeatInterval)
  }

  private watchHeartbeat(ms: number, isOverdue = false): void {
    this.heartbeatTimeoutId = timers.once(() => {
      const remaining = this.nextHeartbeatTimeout - now()
      if (remaining > this.gapThreshold) {
        this.watchHeartbeat(remaining)
        return
      }
      // If the page was busy for so long, what has arrived meanwhile is read only after this.
      if (!isOverdue) {
        this.watchHeartbeat(this.gapThreshold, true)
        return
      }
      console.error('server heartbeat timeout')
      this.listener.emit('heartbeat timeout')
      this.disconnect()
    }, ms)
  }

  protected stopHeartbeat(): void {
    timers.clear(this.heartbeatId)
    timers.clear(this.heartbeatTimeoutId)
    this.heartbeatId = this.heartbeatTimeoutId = 0
  }
}

/** From now on the socket reports nothing, not even its close. */
function detach(socket: Socket): void {
  socket.onopen = socket.onmessage = socket.onerror = socket.onclose = null
}

function readJson(body?: Uint8Array): unknown {
  return JSON.parse(Protocol.strdecode(body ?? new Uint8Array()))
}
