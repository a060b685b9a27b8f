import { randomUUID } from 'node:crypto'
import type { Reply } from '#net/reply'
import type { Peer } from '#server/Peer'

/** "full": everybody waits in the queue; "stopped": clients get a notice; "maintenance": clients can't connect. */
export type EntranceState = 'open' | 'full' | 'stopped' | 'maintenance'

/** The account and the name that a client has sent to the gate. */
export interface Visitor {
  uid: string
  name: string
  /** Of a browser's guest. */
  secret?: string
}

/** Some 30 MB. */
const MAX_TOKENS = 100_000

/** Sends clients from the gate on to the connector, with a queue, notices and tokens. */
export class Entrance {
  /** Shown while the servers are stopped, and on the maintenance board. */
  stopNotice = '小镇正在修缮，请稍后再来'
  /** Shown on the login screen; empty: none. */
  notice = ''
  private readonly visitors = new Map<Peer, Visitor>()
  private readonly tokens = new Map<string, Visitor>()
  private readonly queue = new Set<Peer>()
  private _state: EntranceState = 'open'

  constructor(private readonly ports: { connector: number }) {}

  get state(): EntranceState {
    return this._state
  }

  /** Opening lets in everybody who waits. */
  set state(state: EntranceState) {
    this._state = state
    if (state !== 'open') return
    for (const peer of this.queue) peer.push('msgLoginConnector', this.admit(peer))
    this.queue.clear()
  }

  enter(peer: Peer, visitor: Visitor): void {
    this.visitors.set(peer, visitor)
  }

  leave(peer: Peer): void {
    this.visitors.delete(peer)
    this.queue.delete(peer)
  }

  /** Answers where the client has to connect next, and with which token, or why it can't. */
  admit(peer: Peer): Reply {
    const visitor = this.visitors.get(peer)
    if (!visitor) return { code: 1 }
    if (this._state === 'stopped') return { code: 2, stopNotice: this.stopNotice }
    if (this._state === 'full') {
      this.queue.add(peer)
      return { code: 3 }
    }
    const token = randomUUID()
    this.tokens.set(token, visitor)
    const [oldest] = this.tokens.keys()
    if (this.tokens.size > MAX_TOKENS) this.tokens.delete(oldest)
    return { code: 0, host: peer.caller.host, port: this.ports.connector, token }
  }

  /** A token stays valid for long, so that a client can use it again after a lost connection. */
  visitorOf(token: unknown): Visitor | undefined {
    return this.tokens.get(String(token))
  }
}
