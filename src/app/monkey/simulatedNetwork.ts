/** Connects client and server without a real network, on the client's clock. So a run can be repeated exactly, and no time is spent waiting. */

import { EventEmitter } from 'node:events'
import type { WebSocket } from 'ws'
import { withClockStopped } from '#platform/headless/activity'
import { DiskAssets } from '#platform/headless/DiskAssets'
import type { HeadlessPorts } from '#platform/headless/index'
import { fetchReply } from '#platform/net/fetchWeb'
import type { SocketPort } from '#platform/ports'
import type { Game } from '#server/Game'
import type { Endpoint } from '#server/Peer'
import { Peer } from '#server/Peer'

/** In each direction. */
const LATENCY_MS = 15
const HOST = '127.0.0.1'
/**
 * Codes of the websocket protocol: 1006 for a connection that broke off without a closing
 * handshake, 1005 for a close that gave no code.
 */
const CODE_LOST = 1006
const CODE_CLOSED = 1005

/** Messages to the client arrive in their order, and none before the time `freeAt`. */
export interface SimulatedNetwork {
  /**
   * A time on the client's clock. It is read when a message is sent, so raising it doesn't hold
   * back messages whose timers are already set.
   */
  freeAt: number
}

/** Only the given game's server can be reached. */
export function simulateNetwork(ports: HeadlessPorts, game: Game): SimulatedNetwork {
  const { assets, clock } = ports
  const ownAddress = (url: string) =>
    /^http:\/\/(?:localhost|127\.0\.0\.1):/.test(url) ? url.replace(/localhost:\d+/, `${HOST}:${game.ports.gate}`) : undefined
  const endpointOf = (url: string) => (Object.keys(game.ports) as Endpoint[]).find((endpoint) => url.includes(`:${game.ports[endpoint]}`)) ?? 'gate'
  // One object for all sockets: a delay set on it holds back the messages of every connection to
  // the client.
  const network = { freeAt: 0 }
  ports.sockets = { open: (url, _protocols, on) => new ServerSocket(game, endpointOf(url), clock, network, on).client }
  ports.web = {
    request(request, done) {
      const control = new AbortController()
      const url = ownAddress(request.url)
      // This fetch really happens and takes real time, hence the stopped clock. `done` is part of
      // the wrapped promise, so the reply is handled before that promise settles.
      if (url) void withClockStopped(fetchReply({ ...request, url }, control.signal).then(done))
      else clock.setTimer(() => done({ status: 0, ok: false, text: '', bytes: new Uint8Array(), failure: 'network' }), LATENCY_MS)
      return control
    },
  }
  if (assets instanceof DiskAssets) assets.inOrder = true
  // Bound before the method is replaced. Otherwise the replacement would call itself.
  const readBytes = assets.readBytes.bind(assets)
  assets.readBytes = async (url) => {
    if (/^https?:/.test(url) && !ownAddress(url)) throw new Error(`${url} isn't reachable in the simulated network`)
    return withClockStopped(readBytes(url))
  }
  return network
}

/** Simulates the server's side of a websocket. */
class ServerSocket extends EventEmitter {
  readonly OPEN = 1
  readyState = 0
  /**
   * Each timer runs the oldest entry, not the one it was set for. So the order holds even where
   * several timers are due at the same time.
   */
  private readonly pending: (() => void)[] = []
  readonly client = { send: (bytes: Uint8Array) => this.receive(bytes.slice()), close: () => this.later(() => this.end(CODE_CLOSED)) }

  constructor(
    game: Game,
    endpoint: Endpoint,
    private readonly clock: HeadlessPorts['clock'],
    private readonly network: SimulatedNetwork,
    private readonly clientEnd: Parameters<SocketPort['open']>[2],
  ) {
    super()
    this.later(() => {
      if (this.readyState > this.OPEN) return
      this.readyState = this.OPEN
      // Queued before the peer exists, so that nothing the peer sends can reach the client ahead
      // of `open`. The client hears of it after 30 ms at the earliest, 15 for each way.
      this.deliver(() => clientEnd.open())
      const peer = new Peer(endpoint, { host: HOST, isEncrypted: false, address: HOST }, this as unknown as WebSocket, game)
      this.on('close', () => game.detach(peer))
    })
  }

  send(bytes: Uint8Array): void {
    const copy = bytes.slice()
    this.deliver(() => this.clientEnd.message(copy.buffer))
  }

  close(): void {
    this.end(CODE_CLOSED)
  }

  terminate(): void {
    this.end(CODE_LOST)
  }

  private receive(bytes: Uint8Array): void {
    // The state is checked on arrival: a message still under way when the socket ends is dropped.
    this.later(() => {
      if (this.readyState === this.OPEN) this.emit('message', Buffer.from(bytes))
    })
  }

  private end(code: number): void {
    // Only the first end counts, so the client gets one `closed` with one code, even if both sides
    // close.
    if (this.readyState > this.OPEN) return
    this.readyState = 3
    this.later(() => this.emit('close'))
    this.deliver(() => this.clientEnd.closed(code, ''))
  }

  private deliver(act: () => void): void {
    this.pending.push(act)
    // With `freeAt` at 1700, a message sent at 1010 waits max(15, 690) = 690 ms and arrives at
    // 1700. Once that time has passed, the difference is negative and the latency applies.
    this.clock.setTimer(() => this.pending.shift()?.(), Math.max(LATENCY_MS, this.network.freeAt - this.clock.now()))
  }

  private later(act: () => void): void {
    this.clock.setTimer(act, LATENCY_MS)
  }
}
