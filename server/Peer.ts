import type { RawData, WebSocket } from 'ws'
import type { KICK_TYPE } from '#common/define/Enums'
import { Message } from '#net/Message'
import { Package } from '#net/Package'
import { MessageType, PackageType, Protocol } from '#net/Protocol'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import type { Caller } from '#server/callers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

/** The three servers that a client connects to. */
export type Endpoint = 'gate' | 'connector' | 'battle'

const MAX_PACKAGES = 32
/** Bytes that wait for a client. Whoever asks without ever reading would fill the memory. */
const MAX_BACKLOG = 1 << 23
/** Older messages count as confirmed, also to a client that never confirms any. */
const MAX_UNCONFIRMED = 1000
/**
 * A connection is over after so many seconds in which neither pings nor heartbeats were answered. Browsers answer pings by themselves, but timers of
 * pages in the background run once a minute, and with them their heartbeats.
 */
const MAX_SILENCE = { ping: 12, heartbeat: 90 }

/** The code with which browsers end a connection when its page is closed or loaded anew. */
const PAGE_CLOSED = 1001

/** For messages that may not have arrived. */
export type OnLost = (isPageClosed: boolean) => unknown

/**
 * Checks a frame before anybody has signed in: it must have few packages, and none may claim more bytes than the frame has, because each would
 * cost memory.
 */
function isValidFrame(frame: Buffer): boolean {
  let offset = 0
  for (let count = 0; count < MAX_PACKAGES && offset + Protocol.PKG_HEAD_BYTES <= frame.length; count++) {
    offset += Protocol.PKG_HEAD_BYTES + frame.readUIntBE(offset + 1, 3)
  }
  return offset === frame.length
}

/** One client's connection, from the server's side. */
export class Peer {
  /** The player who has signed in on this connection. */
  player: Player | null = null
  private answering = 0
  private afterReply: (() => void)[] = []
  /** Seconds since the last answer. */
  private readonly silence = { ping: 0, heartbeat: 0 }
  /** For messages that may still be lost. The client's next heartbeat confirms the first `sentBeforeBeat` ones. */
  private unconfirmed: OnLost[] = []
  private sentBeforeBeat = 0

  constructor(
    readonly endpoint: Endpoint,
    readonly caller: Caller,
    private readonly socket: WebSocket,
    private readonly game: Game,
  ) {
    socket.on('message', (data) => this.onMessage(data))
    socket.on('error', () => socket.terminate())
    socket.on('close', (code) => this.giveUpMessages(code === PAGE_CLOSED))
    if (game.options.heartbeat > 0) this.watch(game.options.heartbeat)
    if (game.faults.take(`${endpoint}:open`)?.drop) this.drop()
  }

  /** While a request of this client is being answered, pushes to it wait for the reply, unless a fault sends them first. */
  push(name: string, body: Body = {}): void {
    this.runAfterReply(() => this.sendMessage(0, MessageType.TYPE_PUSH, name, body))
  }

  /**
   * `onLost` is called if the connection ends before the client has confirmed what it has been sent until now, the present reply included. It may have
   * arrived nevertheless. Without heartbeats, what was sent has arrived.
   */
  ifLost(onLost: OnLost): void {
    this.runAfterReply(() => {
      if (this.socket.readyState !== this.socket.OPEN) onLost(false)
      else if (this.game.options.heartbeat > 0) this.unconfirmed.push(onLost)
      if (this.unconfirmed.length > MAX_UNCONFIRMED) this.confirm(1)
    })
  }

  /** Tells the client the reason, then closes the connection. */
  kick(reason: KICK_TYPE): void {
    this.runAfterReply(() => {
      this.send(PackageType.TYPE_KICK, Protocol.strencode(JSON.stringify({ reason })))
      this.close()
    })
  }

  close(): void {
    this.runAfterReply(() => {
      this.socket.close()
      // On a dead line, its end would be heard of too late for the client that is already back.
      this.giveUpMessages()
    })
  }

  /** Cuts the connection, as a lost network does. */
  drop(): void {
    this.socket.terminate()
  }

  /** A line that dies, as in a change of network, tells nobody. Time is counted in beats, because nobody was silent while this computer slept. */
  private watch(interval: number): void {
    const { socket, silence } = this
    const beat = setInterval(() => {
      silence.ping += interval
      silence.heartbeat += interval
      if (silence.ping > MAX_SILENCE.ping || silence.heartbeat > MAX_SILENCE.heartbeat) this.drop()
      else socket.ping()
    }, 1000 * interval).unref()
    socket.on('pong', () => {
      silence.ping = 0
    })
    socket.on('close', () => clearInterval(beat))
  }

  private giveUpMessages(isPageClosed = false): void {
    for (const onLost of this.unconfirmed.splice(0)) onLost(isPageClosed)
  }

  private confirm(count: number): void {
    this.unconfirmed.splice(0, count)
    this.sentBeforeBeat = Math.max(0, this.sentBeforeBeat - count)
  }

  private runAfterReply(act: () => void): void {
    if (this.answering > 0) this.afterReply.push(act)
    else act()
  }

  private onMessage(data: RawData): void {
    this.silence.heartbeat = 0
    if (!isValidFrame(data as Buffer)) {
      this.drop()
      return
    }
    for (const { type, body = new Uint8Array() } of Package.decode(data as Buffer)) {
      if (type === PackageType.TYPE_HANDSHAKE) void this.handshake()
      else if (type === PackageType.TYPE_HANDSHAKE_ACK || type === PackageType.TYPE_HEARTBEAT) this.heartbeat()
      else if (type === PackageType.TYPE_DATA) this.request(body).catch(() => this.drop())
    }
  }

  private async handshake(): Promise<void> {
    // `undefined` leaves the field out of the JSON.
    const reply = { code: 200, sys: { heartbeat: this.game.options.heartbeat || undefined, dict: this.game.wire.dict } }
    const sent = await this.applyFault(`${this.endpoint}:handshake`, async () => reply)
    if (sent) this.send(PackageType.TYPE_HANDSHAKE, Protocol.strencode(JSON.stringify(sent)))
  }

  /** The client never sends the first heartbeat: it only answers the server's. */
  private heartbeat(): void {
    this.confirm(this.sentBeforeBeat)
    this.sentBeforeBeat = this.unconfirmed.length
    if (this.game.options.heartbeat > 0 && !this.game.faults.take(`${this.endpoint}:heartbeat`)) this.send(PackageType.TYPE_HEARTBEAT)
  }

  private async request(bytes: Uint8Array): Promise<void> {
    const message = Message.decode(bytes)
    const route = this.game.wire.routeOf(message.route)
    this.answering++
    try {
      const body = this.game.wire.read(route, message.body)
      const reply = await this.applyFault(route, () => this.game.answer(this, route, body))
      if (reply && message.id > 0) this.sendMessage(message.id, MessageType.TYPE_RESPONSE, route, reply)
    } catch (error) {
      this.game.options.log(`${route}: ${error instanceof Error ? error.stack : error}`)
      if (message.id > 0) this.sendMessage(message.id, MessageType.TYPE_RESPONSE, route, { code: 500 })
    } finally {
      this.answering--
      if (this.answering === 0) this.sendPushes()
    }
  }

  private sendPushes(): void {
    for (const act of this.afterReply.splice(0)) act()
  }

  /** Applies the fault that a test has set for this step. Returns the answer to send, if any. */
  private async applyFault(at: string, answer: () => Promise<Reply>): Promise<Reply | undefined> {
    const fault = this.game.faults.take(at)
    const reply = fault?.reply ?? (await answer())
    if (!fault) return reply
    if (fault.pushesFirst) this.sendPushes()
    if (fault.delay) await this.game.background.pause(fault.delay)
    if (fault.drop) this.drop()
    else if (fault.kick !== undefined) this.kick(fault.kick)
    return fault.drop || fault.silent || fault.kick !== undefined ? undefined : reply
  }

  private sendMessage(id: number, type: MessageType, route: string, body: Body): void {
    const { wire } = this.game
    const code = type === MessageType.TYPE_PUSH ? wire.codeOf(route) : undefined
    this.send(PackageType.TYPE_DATA, Message.encode(id, type, code !== undefined, code ?? route, wire.write(route, body)))
  }

  private send(type: PackageType, body?: Uint8Array): void {
    if (this.socket.bufferedAmount > MAX_BACKLOG) this.drop()
    if (this.socket.readyState === this.socket.OPEN) this.socket.send(Package.encode(type, body))
  }
}
