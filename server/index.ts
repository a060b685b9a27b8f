/** The game's servers in small, to play on, to try things out and to test against. */
import type { IncomingMessage, Server } from 'node:http'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { WebSocketServer } from 'ws'
import type { Caller } from '#server/callers'
import { callerOf, cookieFor, isForeign } from '#server/callers'
import type { GameOptions } from '#server/Game'
import { Game } from '#server/Game'
import type { Endpoint } from '#server/Peer'
import { Peer } from '#server/Peer'
import type { WireOptions } from '#server/Wire'
import { Wire } from '#server/Wire'
import { answerWeb } from '#server/webPages'

export interface ServerOptions extends Partial<GameOptions>, WireOptions {
  /** Port of the gate; the other ports follow it. 0: any free ports, for tests. */
  port?: number
  /** The network that may connect; "0.0.0.0" lets phones in. */
  host?: string
}

export interface LocalServer {
  ports: Record<Endpoint, number>
  /** Players, pushes and kicks, the entrance's state, faults. */
  game: Game
  close(): Promise<void>
}

const PORT = 2001
/** They take about half of a processor's core. */
const MAX_MATCHES = 32
/** 2002 is the gate of a partner's platform. */
const OFFSETS: Record<Endpoint, number> = { gate: 0, connector: 2, battle: 3 }
/** The longest that a client has to say is a feedback form. */
const MAX_FRAME_LENGTH = 1 << 16
/** A terminal's commands, and marks that reverse the writing. */
const HIDDEN = /(?:(?!\n)[\p{C}\p{Zl}\p{Zp}])+/gu
/** Why a port can't be opened, and what to do. */
const ADVICE: Record<string, string> = {
  EADDRINUSE: 'is taken, probably because Wispwold is running already: play there, or stop it and start again',
  EACCES: "can't be opened. Windows may have reserved it: `netsh int ipv4 show excludedportrange tcp` lists such ports",
}

export async function startLocalServer(options: ServerOptions = {}): Promise<LocalServer> {
  const { port = PORT, host = 'localhost', heartbeat = 0, file = process.env.WISPWOLD_PLAYERS ?? '', now = Date.now, log = logLine } = options
  const { guest = 'plain', battles = 'timed', maxMatches = Number(process.env.WISPWOLD_MAX_MATCHES) || MAX_MATCHES } = options
  const { seed = Math.floor(2 ** 31 * Math.random()) } = options
  const { isBare = process.env.WISPWOLD_BARE === '1' } = options
  const gameOptions = { heartbeat, file, guest, battles, maxMatches, seed, now, log: (line: string) => log(harmless(line)) }
  const game = new Game(new Wire({ ...options, isBare }), gameOptions)
  const servers: Server[] = []
  try {
    for (const endpoint of Object.keys(OFFSETS) as Endpoint[]) {
      const server = open(endpoint, game)
      servers.push(server)
      game.ports[endpoint] = await listen(server, port === 0 ? 0 : port + OFFSETS[endpoint], host)
    }
  } catch (error) {
    await Promise.all(servers.map(stop))
    // The players aren't written: the server that has the port may keep them in the same file.
    game.background.close()
    throw error
  }
  const close = async () => {
    await Promise.all(servers.map(stop))
    game.close()
  }
  return { ports: game.ports, game, close }
}

function open(endpoint: Endpoint, game: Game): Server {
  const server = createServer((request, response) => {
    answerWeb(request, response, game).catch(() => response.destroy())
  })
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_FRAME_LENGTH })
  /** Browsers get their accounts where the way in begins. */
  const guests = new WeakMap<IncomingMessage, Caller>()
  sockets.on('headers', (headers, request) => {
    const caller = guests.get(request)
    if (caller) headers.push(cookieFor(caller))
  })
  server.on('upgrade', (request, socket, head) => {
    const caller = callerOf(request)
    if (!caller || isForeign(request) || (endpoint === 'gate' && game.entrance.state === 'maintenance')) {
      socket.destroy()
      return
    }
    if (endpoint === 'gate' && (caller.guest || request.headers.origin)) {
      caller.guest = game.guestOf(caller.guest)
      guests.set(request, caller)
    }
    sockets.handleUpgrade(request, socket, head, (connection) => {
      const peer = new Peer(endpoint, caller, connection, game)
      connection.on('close', () => game.detach(peer))
    })
  })
  // Connections tell later than the web server that they have ended, and the game keeps what they haven't brought to their players.
  server.on('close', () => sockets.close(() => server.emit('stopped')))
  // The web server doesn't close websocket connections by itself.
  server.on('stop', () => {
    for (const connection of sockets.clients) connection.terminate()
  })
  return server
}

async function listen(server: Server, port: number, host: string): Promise<number> {
  await new Promise<void>((resolve, reject) => {
    server.once('error', (error: NodeJS.ErrnoException) => {
      const advice = ADVICE[error.code ?? '']
      reject(advice ? new Error(`Port ${port} ${advice}.`, { cause: error }) : error)
    })
    server.listen(port, host, resolve)
  })
  return (server.address() as AddressInfo).port
}

function stop(server: Server): Promise<void> {
  return new Promise((resolve) => {
    server.once('stopped', resolve)
    server.close()
    server.emit('stop')
    server.closeAllConnections()
  })
}

/** Lines may contain what a client has sent. Further lines of it stand further in, so that none can pass for the server's own. */
function harmless(line: string): string {
  return line.replace(HIDDEN, ' ').replaceAll('\n', '\n  ')
}

function logLine(line: string): void {
  console.log(`[server] ${line}`)
}
