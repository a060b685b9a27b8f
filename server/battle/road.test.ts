import { afterEach, expect, test, vi } from 'vitest'
import { PomeloScoket } from '#net/PomeloScoket'
import type { Reply } from '#net/reply'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { Body } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import { seatInBattle } from '#server/battle/testing'
import type { LocalServer, ServerOptions } from '#server/index'
import { startLocalServer } from '#server/index'
import type { Door } from '#server/Peer'
import type { Player } from '#server/Player'

const ports = headlessPorts()
const { clock } = ports
registerScene('empty', () => {})
app.boot(ports, 'empty')
for (const name of ['log', 'error', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})

let server: LocalServer
const logged: string[] = []
const sockets: PomeloScoket[] = []

async function start(options: ServerOptions = {}): Promise<void> {
  server = await startLocalServer({ port: 0, battles: 'stepped', now: () => clock.wall(), log: (line) => logged.push(line), ...options })
}

afterEach(async () => {
  for (const socket of sockets.splice(0)) socket.removeAllListeners()
  await server.close()
  expect(logged.splice(0)).toEqual([])
})

/** A player's connections, without the client's logic. */
class Line {
  player!: Player
  /** Of both connections, in order; a kick is "onKick". */
  readonly heard: [name: string, body: Body][] = []
  private _lobby!: PomeloScoket
  private _battle!: PomeloScoket

  static async logIn(uid: string): Promise<Line> {
    const line = new Line()
    const gate = await line._connect('gate')
    await ask(gate, 'gate.gateHandler.entry', { uid })
    const { token } = await ask(gate, 'gate.gateHandler.loginConnector')
    line._lobby = await line._connect('connector')
    const { userInfo } = await ask(line._lobby, 'connector.entryHandler.entry', { token })
    line.player = server.game.findPlayer(userInfo.userID)!
    return line
  }

  area(operation: string, body?: Body): Promise<Reply> {
    return ask(this._lobby, `WispwoldArea.${operation}`, body)
  }

  matching(operation: string): Promise<Reply> {
    return ask(this._lobby, `WispwoldMatching.matchHandler.${operation}`)
  }

  battle(operation: string, body?: Body): Promise<Reply> {
    return ask(this._battle, `WispwoldBattle.battleHandler.${operation}`, body)
  }

  async enter(operation = 'entry'): Promise<Reply> {
    this._battle = await this._connect('battle')
    return this.battle(operation, { userID: this.player.userID })
  }

  all(name: string): Body[] {
    return this.heard.flatMap(([one, body]) => (one === name ? body : []))
  }

  async hears(name: string, count = 1): Promise<Body> {
    await clock.until(() => this.all(name).length >= count)
    return this.all(name).at(-1)!
  }

  private async _connect(door: Door): Promise<PomeloScoket> {
    const socket = new PomeloScoket()
    sockets.push(socket)
    const emit = socket.emit.bind(socket)
    socket.emit = (name, body) => {
      this.heard.push([name, body as Body])
      return emit(name, body)
    }
    let isOpen = false
    socket.init('localhost', server.ports[door], () => {
      isOpen = true
    })
    await clock.until(() => isOpen)
    return socket
  }
}

async function ask(socket: PomeloScoket, route: string, body: Body = {}): Promise<Reply> {
  let reply: Reply | undefined
  socket.Request(route, body, (answer) => {
    reply = answer
  })
  await clock.until(() => reply !== undefined)
  return reply as Reply
}

async function begin(...lines: Line[]): Promise<void> {
  for (const line of lines) await line.enter()
  for (const operation of ['readyOk', 'prepareBattle']) for (const line of lines) await line.battle(operation)
  for (const line of lines) await line.hears('startBattle')
}

async function aloneInBattle(): Promise<[Line, BattleHost]> {
  await start()
  const line = await Line.logIn('one')
  const host = seatInBattle(server.game, [{ player: line.player }], { quiet: true })
  await begin(line)
  return [line, host]
}

test('a hero walks, and the frames tell where he is', async () => {
  const [line, host] = await aloneInBattle()
  const { uid, pos } = line.all('prepareStartBattle')[0].heroList[0]
  await line.battle('startMove', { pos, target: { x: pos.x + 200, y: pos.y }, rad: 0, id: 7 })
  host.inject('BATTLE_OPEN_SAFE_BOX')
  host.advance(10)
  expect(await line.hears('BATTLE_BRO_FRAME', 10)).toEqual({ frameId: 10, heroPosList: [{ uid, x: expect.closeTo(pos.x + 68, 0), y: pos.y }] })
  expect(line.all('BATTLE_BRO_START_MOVE')).toMatchObject([{ heroUid: uid, id: 7 }])
  expect(line.all('BATTLE_OPEN_SAFE_BOX')).toHaveLength(1)
})
