import type { HandshakeReply } from '#net/PomeloBase'
import { PomeloBase } from '#net/PomeloBase'
import { PomeloScoketEx } from '#net/PomeloScoketEx'
import { userIdsAsText } from '#net/userIds'
import { wireLog } from '#net/wireLog'

/** The lobby connection; connections to the gate and to hosts that are measured are of the same kind. */
export class PomeloScoket extends PomeloBase {
  /** Codes to routes as the lobby server gave them; replays of recorded battles read them. */
  static abbrsCache: Record<number, string> | undefined

  /** Adds the time of arrival to each body, as `revTime`. */
  isPingType = false
  private readonly connection = new PomeloScoketEx({
    emit: (name, body) => this.emit(name, body),
    initData: (reply) => this.initData(reply),
    onData: (body) => this.received(body),
  })

  /** Logs every message on the console. */
  static get DEBUG(): boolean {
    return wireLog.on
  }

  static set DEBUG(on: boolean) {
    wireLog.on = on
  }

  get host(): string {
    return this.connection.m_pHost
  }

  get port(): string | number {
    return this.connection.m_pPort
  }

  get isHeartbeatEnabled(): boolean {
    return this.connection.isHeartbeatEnabled
  }

  get isDebugHeartbeatTimeout(): boolean {
    return this.connection.isDebugHeartbeatTimeout
  }

  set isDebugHeartbeatTimeout(on: boolean) {
    this.connection.isDebugHeartbeatTimeout = on
  }

  /** Connects, also again after a loss. `onReady` is called after each accepted handshake. */
  init(host: string, port: string | number, onReady?: (reply: HandshakeReply) => void): void {
    console.log('PomeloScoket/init/连接的host:', host, port)
    this.connection.init(host, port, onReady)
  }

  isConnected(): boolean {
    return this.connection.isConnected()
  }

  disconnect(): void {
    this.connection.disconnect()
  }

  protected send(bytes: Uint8Array): void {
    this.connection.send(bytes)
  }

  protected override initData(reply: HandshakeReply): void {
    super.initData(reply)
    if (reply.sys?.dict && this.m_pTypeName === 'clientServer') PomeloScoket.abbrsCache = this.abbrs
  }

  private received(bytes: Uint8Array): void {
    const message = this.decode(bytes)
    if (!message) return
    userIdsAsText(message.body)
    if (this.isPingType && message.body) message.body.revTime = this.connection.receivedAt
    this.deliver(message)
  }
}
