import { beforeEach, expect, test, vi } from 'vitest'
import { Config } from '#common/Config'
import { Message } from '#net/Message'
import { Package } from '#net/Package'
import { PomeloScoket } from '#net/PomeloScoket'
import { MessageType, PackageType, Protocol } from '#net/Protocol'
import type { Reply } from '#net/reply'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { SocketPort } from '#platform/ports'

/** The other end, played by hand. */
class FakeServer implements SocketPort {
  urls: string[] = []
  /** Types of packages, routes and ids of messages. */
  received: unknown[] = []
  on!: Parameters<SocketPort['open']>[2]

  open(url: string, _protocols: string[] | undefined, on: FakeServer['on']) {
    this.urls.push(url)
    this.on = on
    return { send: (bytes: Uint8Array) => this.note(bytes), close: () => ports.clock.setTimer(() => on.closed(1000, ''), 0) }
  }

  note(bytes: Uint8Array): void {
    for (const { type, body } of Package.decode(bytes)) {
      if (type !== PackageType.TYPE_DATA) this.received.push(PackageType[type])
      else this.received.push(`${Message.decode(body!).route} ${Message.decode(body!).id} ${Protocol.strdecode(Message.decode(body!).body)}`)
    }
  }

  send(...packages: Uint8Array[]): void {
    this.on.message(new Uint8Array(Buffer.concat(packages)).buffer)
  }

  accept(sys = {}, code = 200): void {
    this.on.open()
    this.send(Package.encode(PackageType.TYPE_HANDSHAKE, json({ code, sys })))
  }

  reply(id: number, body: unknown): void {
    this.send(message(id, MessageType.TYPE_RESPONSE, '', json(body)))
  }
}

const json = (value: unknown) => Protocol.strencode(JSON.stringify(value))
const message = (id: number, type: MessageType, route: string, body: Uint8Array) =>
  Package.encode(PackageType.TYPE_DATA, Message.encode(id, type, false, route, body))
const push = (route: string, body: Uint8Array) => message(0, MessageType.TYPE_PUSH, route, body)

const ports = headlessPorts()
const server = new FakeServer()
ports.sockets = server
registerScene('empty', () => {})
app.boot(ports, 'empty')
const errors: string[] = []
app.onScriptError = (_file, _line, text) => errors.push(text)
const written: string[] = []
for (const name of ['log', 'warn', 'error', 'groupCollapsed'] as const) {
  vi.spyOn(console, name).mockImplementation((...args: unknown[]) => {
    written.push(args.map((arg) => (typeof arg === 'string' ? arg : JSON.stringify(arg))).join(' '))
  })
}

let socket: PomeloScoket
const heard: unknown[] = []

beforeEach(() => {
  for (const list of [errors, written, heard, server.received, server.urls]) list.length = 0
  socket = new PomeloScoket()
  for (const name of ['close', 'io-error', 'error', 'heartbeat timeout', 'onKick']) socket.on(name, (body) => heard.push([name, body]))
})

function connect(sys = {}): void {
  socket.init('localhost', 2001, () => heard.push('ready'))
  server.accept(sys)
}

test.each([
  ['play.example.com', 'wss://play.example.com:2001'],
  ['192.168.1.4', 'ws://192.168.1.4:2001'],
  ['test-api.wispwold.example.com', 'ws://test-api.wispwold.example.com:2001'],
])('%s is reached as %s', (host, url) => {
  socket.init(host, 2001)
  expect(server.urls).toEqual([url])
})

test('sends requests and receives messages after the handshake; an invalid package doesn’t stop the following ones', () => {
  connect()
  const replies: Reply[] = []
  socket.Request('a.b.c', { x: 1 }, (reply) => replies.push(reply))
  socket.Request('a.b.d', (reply) => replies.push(reply))
  socket.notify('a.b.e', null)
  expect(heard).toEqual(['ready'])
  expect(server.received).toEqual(['TYPE_HANDSHAKE', 'TYPE_HANDSHAKE_ACK', 'a.b.c 1 {"x":1}', 'a.b.d 2 {}', 'a.b.e 0 {}'])

  socket.on('msgNews', () => heard.push('first listener'))
  socket.on('msgNews', (body) => heard.push(body))
  server.send(push('msgNews', Protocol.strencode('{')), push('msgNews', json({ text: '钥匙' })), push('msgNobody', json({})))
  server.reply(2, { code: 500 })
  server.reply(1, { code: 0 })
  server.reply(1, { code: 0 })
  expect(heard).toEqual(['ready', { text: '钥匙' }])
  expect(errors).toHaveLength(1)
  expect(replies).toEqual([{ code: 500, error: { code: 500, desc: '服务器内部错误', key: 'INTERNAL_ERROR' } }, { code: 0 }])

  server.send(Package.encode(PackageType.TYPE_KICK, json({ reason: 4 })))
  expect(heard.at(-1)).toEqual(['onKick', { reason: 4 }])
})

test.each([
  [501, 'client version not fullfill'],
  [500, 'handshake fail'],
])('a handshake refused with %i says so and is not acknowledged', (code, text) => {
  socket.init('localhost', 2001, () => heard.push('ready'))
  server.accept({}, code)
  expect(heard).toEqual([['error', text]])
  expect(server.received).toEqual(['TYPE_HANDSHAKE'])
})

test('answers heartbeats after the interval and disconnects when the server sends nothing any more', async () => {
  connect({ heartbeat: 10 })
  const heartbeat = Package.encode(PackageType.TYPE_HEARTBEAT)
  const beats = () => server.received.filter((name) => name === 'TYPE_HEARTBEAT').length
  server.send(heartbeat, heartbeat)
  ports.clock.advance(9_990)
  expect(beats()).toBe(0)
  ports.clock.advance(20)
  expect(beats()).toBe(1)

  // Anything from the server puts the end off, also what a busy page reads only after its timers.
  ports.clock.advance(15_000)
  server.send(push('msgNews', json({})))
  ports.clock.advance(20_050)
  server.send(push('msgNews', json({})))
  ports.clock.advance(19_000)
  expect(heard).toEqual(['ready'])
  ports.clock.advance(1_100)
  await Promise.resolve()
  // The client closes at once, without waiting for the connection's close event.
  expect(heard).toEqual(['ready', ['heartbeat timeout', undefined], ['close', { type: 'close', reason: 'disconnect' }]])
  expect(socket.isConnected()).toBe(false)

  // Without heartbeats nothing is ever sent or missed.
  connect()
  server.send(heartbeat)
  ports.clock.advance(100_000)
  expect(beats()).toBe(1)
  expect(socket.isConnected()).toBe(true)
})

test('a request that the server leaves open ends without saying that it has failed; its late answer is ignored', () => {
  const answers: [name: string, code?: number, text?: string][] = []
  const ask = (route: string, body = {}) => socket.Request(route, body, ({ code, errMsg }) => answers.push([route, code, errMsg]))
  connect()
  ask('WispwoldArea.shopHandler.buy')
  ask('WispwoldArea.activityHandler.doActivity', { oper: 'buy' })
  ask('WispwoldArea.activityHandler.doActivity', { oper: 'handleUI' })
  ask('WispwoldArea.matchHandler.triggerNewPlayerAIInvite')
  ask('WispwoldArea.playerHandler.getAllEmail')
  ask('WispwoldArea.itemHandler.compoundItem')
  ask('WispwoldArea.shopHandler.RMBbuy')
  ask('WispwoldArea.shopHandler.showPaySucBonus')
  ask('WispwoldArea.shopHandler.iosSendGoods')
  ports.clock.advance(29_000)
  ask('a.b.later')
  expect(answers).toEqual([])
  ports.clock.advance(2000)
  expect(answers.splice(0)).toEqual([
    ['WispwoldArea.shopHandler.buy', 200, '购买结果正在确认，请勿重复购买'],
    ['WispwoldArea.activityHandler.doActivity', 200, '购买结果正在确认，请勿重复购买'],
    ['WispwoldArea.activityHandler.doActivity', 200, undefined],
    ['WispwoldArea.matchHandler.triggerNewPlayerAIInvite', 200, undefined],
    ['WispwoldArea.playerHandler.getAllEmail', 200, undefined],
    ['WispwoldArea.itemHandler.compoundItem', 200, '操作结果正在确认，请稍后查看'],
    ['WispwoldArea.shopHandler.RMBbuy', 200, '网络异常，请稍后再试'],
  ])
  for (const id of [1, 2, 3, 4, 5, 6, 7, 8, 9, 10]) server.reply(id, { code: 0 })
  ports.clock.advance(60_000)
  expect(answers.splice(0).map(([route, code]) => [route, code])).toEqual([
    ['WispwoldArea.shopHandler.showPaySucBonus', 0],
    ['WispwoldArea.shopHandler.iosSendGoods', 0],
    ['a.b.later', 0],
  ])

  // What was cut off gets its answer from those who reconnect; who enters a battle on a slow line waits on.
  ask('a.b.cut')
  server.on.closed(1006, '')
  ports.clock.advance(60_000)
  connect()
  ask('WispwoldBattle.battleHandler.loginBattle')
  ask('a.b.next')
  ports.clock.advance(31_000)
  expect(answers.map(([route]) => route)).toEqual(['a.b.next'])
})

test('after a reconnect, recorded requests are sent again, and all others get one reply: only what was never sent has failed', () => {
  const recorded = 'WispwoldArea.shopHandler.showPaySucBonus'
  const answers: string[] = []
  const answer =
    (name: string) =>
    ({ code, errMsg = '' }: Reply) =>
      answers.push(`${name} ${code}${errMsg}`)
  connect()
  socket.Request(recorded, {}, answer('replaced'))
  socket.Request(recorded, { n: 2 }, answer('recorded'))
  socket.Request('a.b.c', {}, (reply) => {
    answer('plain')(reply)
    socket.Request('a.b.d', {}, answer('nested'))
  })
  socket.Request('WispwoldArea.shopHandler.buy', {}, answer('purchase'))
  server.on.closed(1006, '')
  socket.Request('WispwoldArea.shopHandler.buy', {}, answer('asked while closed'))
  socket.Request('WispwoldArea.playerHandler.getAllEmail', {}, answer('unasked'))
  connect()
  server.received.length = 0

  socket.clearCallbacks()
  expect(answers.splice(0)).toEqual([
    'replaced 200操作结果正在确认，请稍后查看',
    'plain 200操作结果正在确认，请稍后查看',
    'purchase 200购买结果正在确认，请勿重复购买',
    'asked while closed 200网络异常，请稍后再试',
    'unasked 200',
  ])
  socket.reSend()
  expect(server.received).toEqual(['a.b.d 7 {}', `${recorded} 8 {"n":2}`])
  for (const id of [1, 2, 3, 4, 5, 6, 7, 8]) server.reply(id, { code: 0 })
  expect(answers).toEqual(['nested 0', 'recorded 0'])

  // Answered requests are not kept.
  socket.reSend()
  expect(server.received).toHaveLength(2)
})

test('routes are sent as codes from the handshake; only the lobby’s socket shares them', () => {
  connect({ dict: { 'a.b.c': 7, msgNews: 8 } })
  socket.on('msgNews', (body) => heard.push(body))
  socket.Request('a.b.c')
  server.send(Package.encode(PackageType.TYPE_DATA, Message.encode(0, MessageType.TYPE_PUSH, true, 8, json({ n: 1 }))))
  server.send(Package.encode(PackageType.TYPE_DATA, Message.encode(0, MessageType.TYPE_PUSH, true, 9, Protocol.strencode('unknown'))))
  expect(server.received.at(-1)).toBe('7 1 {}')
  expect(heard).toEqual(['ready', { n: 1 }])
  expect(errors).toEqual([])
  expect(PomeloScoket.abbrsCache).toBeUndefined()
  socket.setType('clientServer')
  connect({ dict: { msgNews: 8 } })
  expect(PomeloScoket.abbrsCache).toEqual({ 8: 'msgNews' })
})

test('user ids are texts, whatever the server sends', () => {
  connect()
  socket.on('msgSeats', (body) => heard.push(body))
  server.send(push('msgSeats', json({ ownerUserID: 7, num: 5, list: [{ userID: 10001 }, { userID: 0, more: { sendId: 9 } }, null] })))
  expect(heard.at(-1)).toEqual({ ownerUserID: '7', num: 5, list: [{ userID: '10001' }, { userID: 0, more: { sendId: '9' } }, null] })
})

test('no secret is written to the console', () => {
  connect()
  socket.Request('gate.gateHandler.entry', { uid: 'lin', pwd: 'SECRET', ext: { sign: 'SECRET' }, state: 'SECRET', deep: [{ token: 'SECRET' }] })
  server.reply(1, { code: 0, oauthStr: 'SECRET', userInfo: { loginCookie: 'SECRET', TencentToken: 'SECRET', state: 3 } })
  server.send(push('msgEnterRoom', json({ userArr: [{ agoraToken: 'SECRET' }] })))
  expect(written.join('\n')).toContain('"uid":"lin","pwd":"***"')
  expect(written.join('\n')).toContain('"state":3')
  expect(written.join('\n')).not.toContain('SECRET')
  expect(server.received.at(-1)).toContain('"pwd":"SECRET"')
})

test('a body that doesn’t fit its description arrives as `undefined` and is reported once in a run', () => {
  Config.serverProtos = { msgItem: { 'required uInt32 id': 1 } }
  const posted: string[] = []
  vi.spyOn(ports.web, 'request').mockImplementation(({ url, body }) => {
    posted.push(`${url} ${body}`)
    return { abort() {} }
  })
  connect()
  socket.on('msgItem', (body) => heard.push(body))
  for (const bytes of [
    [10, 5],
    [18, 5],
    [18, 5],
  ])
    server.send(push('msgItem', new Uint8Array(bytes)))
  expect(heard).toEqual(['ready', { id: 5 }, undefined, undefined])
  expect(posted).toHaveLength(1)
  expect(posted[0]).toMatch(/\/serverApi\/clientLog\?v=0\.\d+ \{"logID":33,"p1":"1","p2":"","memo":"MsgDecoder\/decodeMsg protos:.*","p3":"9"\}$/)
})

test.each([
  ['an order that is paid with vouchers', 'WispwoldArea.shopHandler.RMBbuy', { sellType: 2 }],
  ['a gift code', 'WispwoldArea.activatyPrizeHandler.getActivatyPrize', {}],
])('nobody is told to try %s again, because it may have been carried out', (_what, route, body) => {
  const texts: unknown[] = []
  connect()
  socket.Request(route, body, ({ errMsg }) => texts.push(errMsg))
  ports.clock.advance(31_000)
  expect(texts).toEqual([expect.not.stringContaining('请稍后再试')])
})
