/** Client and server without a network between them, on the client's clock: a run repeats exactly, and takes no longer than its work. */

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

/** ms for one way. */
const LATENCY = 15
const HOST = '127.0.0.1'
const LOST = 1006
const CLOSED = 1005

/** Delivers in the order of sending, and nothing before `freeAt`. */
export interface SteadyLine {
  /**
   * Compared with the clock's `now()` at each sending. The initial 0 holds nothing back.
   */
  freeAt: number
}

/** Other hosts can't be reached. */
export function connectSteadily(ports: HeadlessPorts, game: Game): SteadyLine {
  const { assets, clock } = ports
  const ownAddress = (url: string) =>
    /^http:\/\/(?:localhost|127\.0\.0\.1):/.test(url) ? url.replace(/localhost:\d+/, `${HOST}:${game.ports.gate}`) : undefined
  // Finds the endpoint by its port in the address. An address with none of the game's ports counts
  // as the gate.
  const doorOf = (url: string) => (Object.keys(game.ports) as Endpoint[]).find((door) => url.includes(`:${game.ports[door]}`)) ?? 'gate'
  const line = { freeAt: 0 }
  ports.sockets = { open: (url, _protocols, on) => new ServerEnd(game, doorOf(url), clock, line, on).client }
  ports.web = {
    request(request, done) {
      const control = new AbortController()
      const url = ownAddress(request.url)
      if (url) void withClockStopped(fetchReply({ ...request, url }, control.signal).then(done))
      else clock.setTimer(() => done({ status: 0, ok: false, text: '', bytes: new Uint8Array(), failure: 'network' }), LATENCY)
      return control
    },
  }
  if (assets instanceof DiskAssets) assets.inOrder = true
  const readBytes = assets.readBytes.bind(assets)
  assets.readBytes = async (url) => {
    // The function is async, so the caller gets a rejected promise. Addresses without http or
    // https pass through to the original method.
    if (/^https?:/.test(url) && !ownAddress(url)) throw new Error(`no network leads to ${url}`)
    return withClockStopped(readBytes(url))
  }
  return line
}

/** Stands in for the server's end of a websocket. */
class ServerEnd extends EventEmitter {
  readonly OPEN = 1
  /**
   * Uses the numbers of the websocket standard: 0 while connecting, 1 when open, 3 when closed.
   * The state 2, closing, doesn't occur, which is why `> OPEN` means ended.
   */
  readyState = 0
  private readonly onTheWay: (() => void)[] = []
  /**
   * The bytes are copied at once, because they are read only 15 ms later and the client may have
   * reused its array by then. A close takes the same way, so it can't overtake messages sent
   * before it.
   */
  readonly client = { send: (bytes: Uint8Array) => this.receive(bytes.slice()), close: () => this.later(() => this.end(CLOSED)) }

  constructor(
    game: Game,
    door: Endpoint,
    private readonly clock: HeadlessPorts['clock'],
    private readonly line: SteadyLine,
    private readonly clientEnd: Parameters<SocketPort['open']>[2],
  ) {
    super()
    this.later(() => {
      if (this.readyState > this.OPEN) return
      this.readyState = this.OPEN
      this.deliver(() => clientEnd.open())
      const peer = new Peer(door, HOST, 'guest', this as unknown as WebSocket, game)
      this.on('close', () => game.detach(peer))
    })
  }

  send(bytes: Uint8Array): void {
    // Slicing a plain Uint8Array gives a buffer of exactly the message's length, while the buffer
    // under a view may hold more than the message.
    const copy = bytes.slice()
    this.deliver(() => this.clientEnd.message(copy.buffer))
  }

  close(): void {
    // Takes effect at once on this side, unlike the client's `close`, which first has to travel
    // here.
    this.end(CLOSED)
  }

  terminate(): void {
    this.end(LOST)
  }

  private receive(bytes: Uint8Array): void {
    this.later(() => {
      if (this.readyState === this.OPEN) this.emit('message', Buffer.from(bytes))
    })
  }

  private end(code: number): void {
    if (this.readyState > this.OPEN) return
    // Set before anything is scheduled, so that messages arriving from now on are ignored and a
    // second call returns early.
    this.readyState = 3
    this.later(() => this.emit('close'))
    // Goes through the queue, so the client still gets everything sent before the end, and only
    // then hears of the closing. The server's own `close` event doesn't wait for `freeAt`.
    this.deliver(() => this.clientEnd.closed(code, ''))
  }

  private deliver(act: () => void): void {
    this.onTheWay.push(act)
    // If `freeAt` is 500 and the clock shows 200, the wait is 300 ms; at 490 it is 15, because the
    // latency is the minimum.
    this.clock.setTimer(() => this.onTheWay.shift()?.(), Math.max(LATENCY, this.line.freeAt - this.clock.now()))
  }

  /**
   * For what happens on the server's side. It ignores `freeAt`, so only the direction to the
   * client can be held up.
   */
  private later(act: () => void): void {
    this.clock.setTimer(act, LATENCY)
  }
}
