import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { KICK_TYPE, ScoketType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import { CMD } from '#net/CMD'
import { Message } from '#net/Message'
import { PomeloScoket } from '#net/PomeloScoket'
import { MessageType, Protocol } from '#net/Protocol'
import type { Reply } from '#net/reply'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import type { DatagramWay } from '#platform/headless/FakeKcp'
import { FakeKcp } from '#platform/headless/FakeKcp'
import { headlessPorts } from '#platform/headless/index'
import type { LocalServer } from '#server/index'
import { startLocalServer } from '#server/index'
import { Peer } from '#server/Peer'
import type { Player } from '#server/Player'

const HOST = '127.0.0.1'
const endpoints: FakeKcp[] = []
let way: DatagramWay = 'open'
const ports = headlessPorts({ facts: { isNative: true }, kcp: () => endpoints[endpoints.push(new FakeKcp(way)) - 1] })
const { clock } = ports
const reports = vi.spyOn(CMD.instance, 'clientErrorLog').mockImplementation(() => {})
let server: LocalServer
let player: Player
let socket: BattlePomeloScoket

async function ask(over: PomeloScoket | BattlePomeloScoket, route: string, body: object = {}): Promise<Reply> {
  let reply: Reply | undefined
  over.Request(route, body, (answer) => {
    reply = answer
  })
  await clock.until(() => reply !== undefined)
  return reply!
}

async function connect<S extends PomeloScoket | BattlePomeloScoket>(one: S, port: number): Promise<S> {
  const ready = vi.fn()
  one.init(HOST, String(port), ready)
  await clock.until(() => ready.mock.calls.length > 0)
  return one
}

/** Gives the numbers of the frames that it hears. */
async function enterBattle(kind: ScoketType): Promise<number[]> {
  socket = await connect(new BattlePomeloScoket(kind), server.ports.battle)
  socket.divFrameProcess = true
  server.game.battles.set(player, { battleData: {} })
  expect(await ask(socket, 'WispwoldBattle.battleHandler.entry', { userID: player.userID })).toMatchObject({ code: 0 })
  const frames: number[] = []
  socket.Broadcast('BATTLE_BRO_FRAME', ({ n }) => frames.push(n))
  return frames
}

const pushFrame = (n: number) => server.game.push(player, 'BATTLE_BRO_FRAME', { n }, 'battle')
const packed = (route: string | number, body: object) =>
  Message.encode(0, MessageType.TYPE_PUSH, typeof route === 'number', route, Protocol.strencode(JSON.stringify(body)))

beforeAll(async () => {
  registerScene('battle', () => {})
  app.boot(ports, 'battle')
  server = await startLocalServer({ port: 0, host: HOST, isBare: false, file: '' })
  const gate = await connect(new PomeloScoket(), server.ports.gate)
  await ask(gate, 'gate.gateHandler.entry')
  const { token } = await ask(gate, 'gate.gateHandler.loginConnector')
  GlobalValue.userInfo = (await ask(await connect(new PomeloScoket(), server.ports.connector), 'connector.entryHandler.entry', { token })).userInfo
  player = server.game.players[0]
})

afterEach(() => {
  socket.off()
  socket.disconnect()
  endpoints.length = 0
  reports.mockClear()
  way = 'open'
})

afterAll(() => server.close())

it.for([ScoketType.tcp, ScoketType.udp])('moves to a second transport of kind %i once, and keeps the order of the frames', async (kind) => {
  const frames = await enterBattle(kind)
  const closed = vi.fn()
  socket.Broadcast('close', closed)
  const first = socket.curSoket
  // The server's notice is held up on the old transport: the first frame on the new one overtakes it.
  vi.spyOn(server.game, 'push').mockImplementationOnce(() => {
    setTimeout(() => pushFrame(2))
    setTimeout(() => {
      socket.onData(packed('BATTLE_BRO_FRAME', { n: 1 }), first)
      socket.onData(packed('MSG_NOTIFY_NETWORK_SWITCH', {}), first)
      pushFrame(3)
    }, 50)
  })
  vi.spyOn(Peer.prototype, 'close').mockImplementationOnce(() => {})
  socket.createMustScoket()
  await clock.until(() => frames.length === 3)
  socket.createMustScoket()
  expect(frames).toEqual([1, 2, 3])
  expect([socket.curSoket === first, socket.scoketType, endpoints.length]).toEqual([false, kind, kind === ScoketType.udp ? 2 : 0])
  await ask(socket, 'WispwoldBattle.battleHandler.readyOk')
  expect(closed).not.toHaveBeenCalled()
})

it('changes the transport when the server demands it', async () => {
  const frames = await enterBattle(ScoketType.udp)
  const first = socket.curSoket
  socket.createMustScoket()
  await clock.until(() => socket.curSoket !== first)
  pushFrame(1)
  await clock.until(() => frames.length === 1)
  expect(endpoints[0].calls).toEqual([['setContext', HOST, server.ports.battle, 0], ['nodelay', 2, 10, 2, 1], ['dispose']])
})

it.for(['blocked', 'unbindable'] as const)('takes a websocket after three tries where datagrams are %s', async (how) => {
  way = how
  const start = clock.now()
  await enterBattle(ScoketType.udp)
  expect(clock.now() - start).toSatisfy((ms: number) => ms >= 6000 && ms < 8000)
  expect(socket.scoketType).toBe(ScoketType.tcp)
  expect(endpoints.map(({ calls }) => [calls[0][3] !== 0, calls.at(-1)])).toEqual(
    [false, how === 'blocked', how === 'blocked'].map((same) => [same, ['dispose']]),
  )
  expect(reports.mock.calls).toEqual([[ClientLogEnum.BATTLE_UDP_FAIL, { userId: player.userID, ip: HOST, port: String(server.ports.battle) }]])
})

it("repeats a trial's command after a loss also behind a battle connector", async () => {
  await enterBattle(ScoketType.tcp)
  socket.setServerName('battleConnector')
  const command = 'battleConnector.battleATHandler.ATHandle'
  server.game.faults.add({ at: command, silent: true })
  const asked = vi.spyOn(server.game, 'answer')
  const answered = vi.fn()
  socket.Request('WispwoldBattle.battleATHandler.ATHandle', { oper: 'rescue' }, answered)
  await clock.until(() => asked.mock.calls.length === 1)
  socket.reSend()
  await clock.until(() => answered.mock.calls.length === 1)
  expect(asked.mock.calls.map(([, route]) => route)).toEqual([command, command])
  asked.mockRestore()
})

it('spreads many messages over several frames, and handles a kick only after them', async () => {
  await enterBattle(ScoketType.tcp)
  const heard: (number | string)[] = []
  socket.Broadcast('slow', ({ n }) => {
    heard.push(n)
    clock.spend(30)
  })
  socket.Broadcast('onKick', () => heard.push('kick'))
  for (const n of [1, 2, 3, 4, 5]) socket.onData(packed('slow', { n }))
  expect(heard).toEqual([1, 2])
  await clock.until(() => heard.length > 2)
  expect(heard).toEqual([1, 2, 3, 4])
  await clock.until(() => heard.length === 5)

  for (let n = 6; n <= 50; n++) server.game.push(player, 'slow', { n }, 'battle')
  server.game.kick(player, KICK_TYPE.GAME_OVER, 'battle')
  await clock.until(() => heard.includes('kick'))
  expect(heard.slice(-2)).toEqual([50, 'kick'])
})

it('plays recorded messages without a connection, with the lobby’s route codes', () => {
  PomeloScoket.abbrsCache = { 9: 'BATTLE_BRO_FRAME' }
  socket = new BattlePomeloScoket()
  socket.useLocalProtosConfig()
  const listener = vi.fn()
  socket.Broadcast('BATTLE_BRO_FRAME', listener)
  const body = { n: 1, revTime: clock.wall() }
  expect(socket.onData(packed(9, { n: 1 }))).toEqual({ id: 0, route: 'BATTLE_BRO_FRAME', body })
  expect(listener.mock.calls).toEqual([[body]])
})
