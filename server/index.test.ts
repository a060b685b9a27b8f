import { EventEmitter } from 'node:events'
import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { Config } from '#common/Config'
import { GameModeID, ItemId, KICK_TYPE, MultiplePayId, RoleType } from '#common/define/Enums'
import { DAY_MS } from '#common/durations'
import { RUNNING } from '#content/tables/calendar'
import { Package } from '#net/Package'
import { PomeloScoket } from '#net/PomeloScoket'
import { PackageType } from '#net/Protocol'
import type { Reply } from '#net/reply'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { web } from '#platform/net/web'
import type { Battle } from '#server/battles'
import { give, roleOfSkin } from '#server/belongings'
import type { LocalServer, ServerOptions } from '#server/index'
import { startLocalServer } from '#server/index'
import type { Endpoint } from '#server/Peer'
import { Peer } from '#server/Peer'
import { postRewards, recordsOf } from '#server/PlayerActivity'
import { mailsOf } from '#server/social/mail'
import { sendLine, takeUnread, unreadOf } from '#server/social/privateLines'
import { follow } from '#server/social/ties'

const ports = headlessPorts()
const { clock } = ports
registerScene('empty', () => {})
app.boot(ports, 'empty')
for (const name of ['log', 'error', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})

let server: LocalServer
const logged: string[] = []
/** Events and pushes of all sockets, in order. */
const heard: unknown[] = []
const sockets: PomeloScoket[] = []

afterEach(async () => {
  for (const socket of sockets.splice(0)) socket.removeAllListeners()
  await server.close()
})

async function start(options: ServerOptions = {}): Promise<void> {
  logged.length = heard.length = 0
  server = await startLocalServer({ port: 0, isBare: false, now: () => clock.wall(), log: (line) => logged.push(line), ...options })
}

async function connect(door: Endpoint): Promise<PomeloScoket> {
  const socket = new PomeloScoket()
  sockets.push(socket)
  let settled = false
  const settle = () => {
    settled = true
  }
  for (const event of ['io-error', 'close', 'error']) {
    socket.on(event, () => {
      heard.push(`${door} ${event}`)
      settle()
    })
  }
  socket.on('onKick', (body) => heard.push(body))
  socket.init('localhost', server.ports[door], settle)
  await clock.until(() => settled)
  return socket
}

async function ask(socket: PomeloScoket, route: string, body: object = {}): Promise<Reply> {
  let reply: Reply | undefined
  socket.Request(route, body, (answer) => {
    reply = answer
  })
  await clock.until(() => reply !== undefined)
  return reply as Reply
}

async function login(uid = 'lin'): Promise<{ lobby: PomeloScoket; userInfo: Record<string, never>; token: string }> {
  const gate = await connect('gate')
  await ask(gate, 'gate.gateHandler.entry', { uid, name: '小林', pwd: 'SECRET' })
  const { host, port, token } = await ask(gate, 'gate.gateHandler.loginConnector')
  expect({ host, port }).toEqual({ host: 'localhost', port: server.ports.connector })
  const lobby = await connect('connector')
  const { userInfo } = await ask(lobby, 'connector.entryHandler.entry', { token })
  return { lobby, userInfo, token }
}

test('leads from the gate to the lobby and answers what is asked there', async () => {
  await start({ now: () => 1_768_500_000_000 })
  const { lobby, userInfo } = await login()
  expect(userInfo).toMatchObject({ userName: '小林', loginTime: 1_768_500_000, totalLoginDay: 1, guide: { isOver: true } })
  expect(await ask(lobby, 'connector.playerHandler.getCurrentTime')).toEqual({ time: 1_768_500_000_000 })

  for (const route of [
    'WispwoldArea.playerHandler.getAllEmail',
    'friend.friendHandler.getUnreadMsgNum',
    'WispwoldArea.trainingCampHandler.getTrainingList',
    'WispwoldArea.trainingCampHandler.getTrainingTask',
    'WispwoldArea.trainingCampHandler.openTrainingCamp',
    'WispwoldArea.chatHandler.friendWinningStreak',
    'WispwoldArea.logHandler.operlog',
    'WispwoldArea.matchHandler.updatePingList',
  ]) {
    expect(await ask(lobby, route), route).toMatchObject({ code: 0 })
  }

  // Pushes that belong to a request come after its reply.
  lobby.on('MSG_ROLE_STORY', (body) => heard.push(body))
  lobby.Request('WispwoldArea.roleHandler.roleStory', {}, (reply) => heard.push(reply))
  await clock.until(() => heard.length === 2)
  expect(heard).toEqual([{ code: 0 }, { roleStoryAwards: { 101: 0 }, roleStoryVoteAwards: {} }])
  expect(logged.join()).not.toContain('SECRET')
})

test.each(['no.such.route', 'gate.gateHandler.entry', 'WispwoldArea.playerHandler.constructor', '__proto__.playerHandler.x', 'nothing'])(
  'refuses the unknown route %s and goes on',
  async (route) => {
    await start()
    const { lobby } = await login()
    expect(await ask(lobby, route)).toEqual({ code: 1, errMsg: `服务器不认识请求：${route}` })
    await ask(lobby, `${route}\n\u001b[2J[server] all is lost`)
    expect(logged).toEqual([`unknown route: ${route}`, `unknown route: ${route}\n   [2J[server] all is lost`])
    expect(await ask(lobby, 'WispwoldArea.playerHandler.getAllEmail')).toMatchObject({ code: 0 })
  },
)

test('lets nobody in without a login', async () => {
  await start()
  const lobby = await connect('connector')
  expect(await ask(lobby, 'WispwoldArea.playerHandler.getAllEmail')).toMatchObject({ code: 1 })
  expect(await ask(lobby, 'connector.entryHandler.entry', { token: 'x' })).toMatchObject({ code: 1 })
  expect(await ask(lobby, 'connector.reconnectHandler.reconnect', { uid: 'lin', loginCookie: '' })).toMatchObject({ code: 1 })
  await clock.until(() => heard.length === 2)
  expect(heard).toEqual([{ reason: KICK_TYPE.RECONNET_FAIL }, 'connector close'])
})

test('a second login of the same account ends the first, also when that wakes up only later; a lost one comes back', async () => {
  await start()
  const first = await login()
  const second = await login()
  expect(second.userInfo.userID).toBe(first.userInfo.userID)
  await clock.until(() => heard.length === 2)
  expect(heard).toEqual([{ reason: KICK_TYPE.MULTIPLE_LOGIN }, 'connector close'])

  const reconnect = 'connector.reconnectHandler.reconnect'
  const { uid, loginCookie } = second.userInfo
  expect(await ask(await connect('connector'), reconnect, { uid, loginCookie: first.userInfo.loginCookie })).toMatchObject({ code: 1 })
  await clock.until(() => heard.length === 4)
  expect(heard.slice(2)).toEqual(heard.slice(0, 2))

  const [player] = server.game.players
  server.game.drop(player)
  await clock.until(() => heard.length === 5)
  heard.length = 0
  const again = await connect('connector')
  expect(await ask(again, reconnect, { uid, loginCookie })).toMatchObject({ code: 0, userData: { uid } })
  again.on('msgNews', (body) => heard.push(body))
  server.game.push(player, 'msgNews', { n: 1 })
  await clock.until(() => heard.length === 1)
  expect(heard).toEqual([{ n: 1 }])
})

test('a line that has died is noticed, and answers that it has swallowed hold no longer; a page in the background stays', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  await start({ heartbeat: 2 })
  const { game } = server
  const enter = (uid: string) => {
    const socket = Object.assign(new EventEmitter(), { OPEN: 1, readyState: 1, isDead: false, send() {}, ping() {}, terminate() {} })
    socket.ping = () => void (socket.isDead || socket.emit('pong'))
    socket.terminate = () => {
      socket.readyState = 3
      socket.emit('close')
    }
    const peer = new Peer('connector', { host: 'localhost', isEncrypted: false, address: uid }, socket as unknown as WebSocket, game)
    socket.on('close', () => game.detach(peer))
    game.signIn(peer, { uid, name: uid })
    return { socket, player: game.accountOf(uid)!, beat: () => socket.emit('message', Buffer.from(Package.encode(PackageType.TYPE_HEARTBEAT))) }
  }
  const [lin, mei] = [enter('lin'), enter('mei')]
  const read = (content: string) => {
    sendLine(mei.player, lin.player, content, game)
    takeUnread(mei.player, lin.player, game)
  }
  lin.beat()
  read('到了')
  // This one may have been sent before the answer came.
  lin.beat()
  read('没到')
  lin.beat()
  vi.advanceTimersByTime(70_000)
  expect([lin, mei].map(({ player }) => game.isOnline(player))).toEqual([true, true])
  lin.socket.isDead = true
  vi.advanceTimersByTime(14_000)
  expect([lin, mei].map(({ player }) => game.isOnline(player))).toEqual([false, true])
  expect(unreadOf(lin.player)).toEqual({ [mei.player.userID]: [{ content: '没到', createTime: game.seconds }] })
  vi.useRealTimers()
})

test('the entrance can be full, stopped or closed', async () => {
  await start()
  const { entrance } = server.game
  const gate = await connect('gate')
  gate.on('msgLoginConnector', (body) => heard.push(body))
  entrance.state = 'full'
  expect(await ask(gate, 'gate.gateHandler.entry', {})).toMatchObject({ code: 0, isBusy: true })
  expect(await ask(gate, 'gate.gateHandler.loginConnector')).toEqual({ code: 3 })
  entrance.state = 'open'
  await clock.until(() => heard.length === 1)
  expect(heard).toEqual([{ code: 0, host: 'localhost', port: server.ports.connector, token: expect.any(String) }])

  entrance.state = 'stopped'
  const { stopNotice } = entrance
  expect(await ask(gate, 'gate.gateHandler.loginConnector')).toEqual({ code: 2, stopNotice })
  expect(await ask(gate, 'gate.gateHandler.entry', {})).toEqual({ code: 3, stopNotice })

  heard.length = 0
  entrance.state = 'maintenance'
  await connect('gate')
  expect(heard[0]).toBe('gate io-error')
  const board = await web.getText(`http://localhost:${server.ports.gate}/app_remote_assets/getDamBoard.php?v=1`)
  expect(JSON.parse(board)).toEqual({ damBoardStatus: 1, pids: '', content: stopNotice })
})

test('steps fail when a test asks for it, once or several times', async () => {
  await start()
  const { faults } = server.game
  const route = 'WispwoldArea.playerHandler.getAllEmail'
  const { lobby } = await login()
  faults.add({ at: route, reply: { code: 1, errMsg: '不行' }, times: 2 })
  faults.add({ at: route, delay: 30 })
  faults.add({ at: route, silent: true })
  faults.add({ at: route, kick: KICK_TYPE.MAINTAIN })
  const codes = [await ask(lobby, route), await ask(lobby, route), await ask(lobby, route)].map(({ code }) => code)
  expect(codes).toEqual([1, 1, 0])
  lobby.Request(route, {}, () => heard.push('answered'))
  lobby.Request(route, {}, () => heard.push('answered'))
  await clock.until(() => heard.length === 2)
  expect(heard).toEqual([{ reason: KICK_TYPE.MAINTAIN }, 'connector close'])

  for (const [at, event] of [
    ['gate:open', 'gate close'],
    ['gate:handshake', 'gate close'],
  ] as const) {
    heard.length = 0
    faults.add({ at, drop: true })
    await connect('gate')
    expect(heard).toContain(event)
  }
})

test('a battle connection belongs to somebody in the lobby and gets what a test scripts', async () => {
  await start()
  const { userInfo } = await login()
  const battle = await connect('battle')
  expect(await ask(battle, 'WispwoldBattle.battleHandler.entry', { userID: 'nobody' })).toMatchObject({ code: 1 })
  expect(await ask(battle, 'battleConnector.battleHandler.connect', userInfo)).toEqual({ code: 0 })
  expect(await ask(battle, 'WispwoldBattle.battleHandler.getBattleData')).toMatchObject({ code: 1 })
  const scripted = { battleData: { mode: 2 }, loadData: { usersInfo: [] } }
  server.game.battles.set(server.game.players[0], scripted)
  expect(await ask(battle, 'WispwoldBattle.battleHandler.loginBattle', userInfo)).toEqual({ code: 0, ...scripted })
  battle.on('allLoadOk', () => heard.push('allLoadOk'))
  server.game.push(server.game.players[0], 'allLoadOk', {}, 'battle')
  await clock.until(() => heard.length === 1)
})

test('speaks with codes for routes, binary bodies and heartbeats', async () => {
  const clientProtos = { 'gate.gateHandler.entry': { 'required string uid': 1 }, 'gate.gateHandler.loginConnector': {} }
  const serverProtos = {
    'gate.gateHandler.entry': { 'required uInt32 code': 1, 'optional string norMalNotice': 2 },
    'gate.gateHandler.loginConnector': { 'optional uInt32 port': 1, 'optional string token': 2 },
  }
  Object.assign(Config, { clientProtos, serverProtos })
  await start({ clientProtos, serverProtos, dict: { 'gate.gateHandler.entry': 7 }, heartbeat: 1 })
  server.game.entrance.notice = '灯会今晚开始'
  const gate = await connect('gate')
  // Fields that the descriptions don't name are dropped, in both directions.
  expect(await ask(gate, 'gate.gateHandler.entry', { uid: 'lin', name: '小林' })).toEqual({ code: 0, norMalNotice: '灯会今晚开始' })
  const { token, ...assigned } = await ask(gate, 'gate.gateHandler.loginConnector')
  expect(assigned).toEqual({ port: server.ports.connector })
  const lobby = await connect('connector')
  expect((await ask(lobby, 'connector.entryHandler.entry', { token })).userInfo).toMatchObject({ uid: 'lin', userName: expect.stringMatching(/^灯客/) })
  let until = clock.now() + 6_000
  await clock.until(() => clock.now() > until)
  expect(heard).toEqual([])
  server.game.faults.add({ at: 'gate:heartbeat', silent: true, times: 9 })
  until = clock.now() + 6_000
  await clock.until(() => clock.now() > until)
  expect(heard).toEqual(['gate close'])
  Object.assign(Config, { clientProtos: undefined, serverProtos: undefined })
})

test('players in a file outlive the server; a broken file is left alone', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'players-'))
  const file = join(folder, 'players.json')
  await start({ file })
  const { lobby, userInfo } = await login()
  await ask(lobby, 'WispwoldArea.playerHandler.setFrontIndex', { index: 1, value: 1 })
  // Residents aren't saved, but keep what they have got from him.
  const countsOfResident = () => {
    const { charm, fansNum, followNum } = server.game.residents[0].userInfo
    return { charm, fansNum, followNum }
  }
  const before = countsOfResident()
  await ask(lobby, 'friend.friendHandler.addFollow', { fuserID: '9001' })
  expect(await ask(lobby, 'WispwoldArea.giftHandler.sendGift', { giftID: 1, receiveUserID: '9001', num: 3 })).toMatchObject({ code: 0 })
  const after = countsOfResident()
  expect(after).toEqual({ charm: expect.any(Number), fansNum: before.fansNum + 1, followNum: before.followNum + 1 })
  expect(after.charm).toBeGreaterThan(before.charm)
  await server.close()
  await start({ file })
  expect((await login()).userInfo).toMatchObject({ userID: userInfo.userID, frontIndex: '\x80\x02', totalLoginDay: 1 })
  expect(countsOfResident()).toEqual(after)
  await server.close()
  writeFileSync(file, '{')
  await expect(start({ file })).rejects.toThrow('mend it')
  expect(existsSync(file)).toBe(true)
  await start()
  rmSync(folder, { recursive: true, maxRetries: 5 })
})

test('who has only logged in is not kept, and his id is nobody else’s', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'players-'))
  const file = join(folder, 'players.json')
  await start({ file })
  await login('idle')
  const { lobby, userInfo } = await login('lin')
  await ask(lobby, 'friend.friendHandler.addFollow', { fuserID: '9001' })
  await server.close()
  await start({ file })
  expect(server.game.players.map(({ uid }) => uid)).toEqual(['lin'])
  expect((await login('idle')).userInfo.userID).toBe(String(Number(userInfo.userID) + 1))
  expect((await login('lin')).userInfo.userID).toBe(userInfo.userID)
  rmSync(folder, { recursive: true, maxRetries: 5 })
})

test('answers on the web what the client fetches there', async () => {
  await start()
  const address = `http://localhost:${server.ports.gate}`
  const text = JSON.parse(await web.getText(`${address}/agreement?name=privacy&v=1`))
  expect(text.result[0]).toMatchObject({ title: expect.stringContaining('信息'), content: expect.stringContaining('<p>') })
  web.post(`${address}/serverApi/clientLog?v=1`, '{"logID":33}')
  await clock.until(() => logged.length === 1)
  expect(logged).toEqual(['client: {"logID":33}'])
  await expect(web.getText(`${address}/nothing`)).rejects.toThrow('404')
})

test('survives what no client sends: a bad host, floods of packages, long names and unknown fields', async () => {
  await start({ host: '127.0.0.1' })
  const closesOn = (frame: Uint8Array | null, headers = {}) =>
    new Promise<void>((closed) => {
      const socket = new WebSocket(`ws://127.0.0.1:${server.ports.gate}`, { headers })
      socket.on('open', () => {
        if (frame) socket.send(frame)
      })
      socket.on('error', () => {})
      socket.on('close', () => closed())
    })
  await closesOn(null, { Host: 'a b' })
  const handshakes = (bytes: number) => new Uint8Array(bytes).map((_, i) => Number(i % 4 === 0))
  for (const frame of [handshakes(4 << 20), handshakes(4000), Uint8Array.of(4, 255, 255, 255)]) await closesOn(frame)

  const gate = await connect('gate')
  await ask(gate, 'gate.gateHandler.entry', { uid: 'long', name: '名'.repeat(5000) })
  const { token } = await ask(gate, 'gate.gateHandler.loginConnector')
  const lobby = await connect('connector')
  expect((await ask(lobby, 'connector.entryHandler.entry', { token })).userInfo.userName).toBe('灯客0001')
  const push = vi.spyOn(Peer.prototype, 'push').mockClear()
  await ask(lobby, 'WispwoldArea.chatHandler.worldChat', { content: '你好', hide: 2, ballast: 'x'.repeat(9000) })
  const pushed = push.mock.calls.map(([name, body]) => [name, body])
  expect(pushed).toEqual([['msgWorldChat', expect.not.objectContaining({ hide: 2 })]])
  expect(JSON.stringify(pushed).length).toBeLessThan(1000)

  // A client that doesn't read what it has asked for.
  const [player] = server.game.players
  for (let i = 0; i < 40; i++) server.game.push(player, 'long', { text: 'x'.repeat(1 << 20) })
  await clock.until(() => !server.game.isOnline(player))
})

test('each kind of guest is an account of its own, and later days bring new limits, and sometimes a notice', async () => {
  let time = Date.UTC(2026, 0, 15)
  await start({ guest: 'seasoned', now: () => time })
  const { userInfo: first } = await login()
  expect(first).toMatchObject({ userID: '10001', money: 200_000, totalLoginDay: 8, noble: { level: 3 }, modeData: { 2: { humanStar: 60 } } })
  expect([101, 308, 111, 119].map((role) => role in first.roleData)).toEqual([true, true, false, false])
  const [player] = server.game.players
  const bought = { 1: { 50012: 3 } }
  player.userInfo.shopLimit = bought
  time += DAY_MS
  const { lobby, userInfo: next } = await login()
  expect([next.totalLoginDay, next.shopLimit, next.frontDayIndex === first.frontDayIndex]).toEqual([9, {}, true])

  player.userInfo.shopLimit = bought
  time += DAY_MS
  await ask(lobby, 'connector.playerHandler.getCurrentTime')
  expect([player.userInfo.totalLoginDay, player.userInfo.shopLimit]).toEqual([10, {}])
  player.userInfo.shopLimit = bought
  const { userInfo: same } = await login()
  expect([same.totalLoginDay, same.shopLimit]).toEqual([10, bought])
  time += DAY_MS
  expect((await login()).userInfo.frontDayIndex).not.toBe(first.frontDayIndex)

  server.game.options.guest = 'ghost'
  const { userInfo: ghost } = await login()
  expect([ghost.userID, Object.keys(ghost.roleData), ghost.money, ghost.guideG]).toEqual(['10002', ['308'], 0, { id: 0, isOver: false }])
  const { uid, loginCookie } = ghost
  expect(await ask(await connect('connector'), 'connector.reconnectHandler.reconnect', { uid, loginCookie })).toMatchObject({ code: 0, userData: ghost })
})

test('the sprint counts in the last days of a season only, and begins anew with each one', async () => {
  let time = Date.UTC(2026, 0, 11)
  await start({ now: () => time })
  const { lobby } = await login()
  const [player] = server.game.players
  const play = (times: number) => {
    for (let i = 0; i < times; i++) server.game.emit(player, { type: 'finishCombat', count: 1 })
    return recordsOf(player)[14].task
  }
  expect(play(5)).toEqual({})
  time += DAY_MS
  expect([play(5), mailsOf(player).at(-1)]).toMatchObject([
    { 1: { num: 5 } },
    { content: expect.stringContaining('“完成5场对战”'), bonusInfo: { money: 1000 } },
  ])
  time = Date.UTC(2026, 3, 13)
  await ask(lobby, 'connector.playerHandler.getCurrentTime')
  expect(play(0)).toEqual({})
})

test('the time online adds up over the logins of a day, and a new day, a new week and the end of a trial are noticed without one', async () => {
  const midnight = Date.UTC(2026, 0, 18, 16)
  let time = midnight - 1_200_000
  await start({ now: () => time })
  const { lobby: first } = await login()
  time += 600_000
  await ask(first, 'connector.playerHandler.getCurrentTime')
  time += 60_000
  const { lobby, userInfo } = await login()
  expect(userInfo.curOnlineTime).toBe(600)

  const [player] = server.game.players
  give(player, { roleList: [{ id: 103, day: 1 }], skinList: [{ id: 10102, day: 1 }] }, server.game)
  await ask(lobby, 'WispwoldArea.playerHandler.setUseRole', { roleID: 101, skinID: 10102 })
  Object.assign(player.userInfo.roleData[101], { weekExp: 5000 })
  const daysCounted = () => recordsOf(player)[2].cnts[0]
  expect([daysCounted(), player.userInfo.passCheck.challengeTask]).toEqual([1, { 5: { num: 1 } }])
  player.userInfo.taskCalling[1] = { flag: 1, nums: [2], con: [] }
  const { roleData, useRole } = player.userInfo
  time = midnight + 300_000
  await ask(lobby, 'connector.playerHandler.getCurrentTime')
  expect([roleData[101].weekExp, useRole[1], daysCounted()]).toEqual([0, { roleID: 101, skinID: 10102 }, 2])
  expect([player.userInfo.passCheck.challengeTask, player.userInfo.taskCalling[1]]).toEqual([{ 5: { num: 2 } }, { nums: [0], con: [] }])
  time += DAY_MS
  await ask(lobby, 'connector.playerHandler.getCurrentTime')
  expect([roleData[101].useSkinID, player.userInfo.useRole[1]]).toEqual([10101, { roleID: 101, skinID: 10101 }])
  // The activity is over by then.
  time = RUNNING.end + DAY_MS
  await ask(lobby, 'connector.playerHandler.getCurrentTime')
  expect(daysCounted()).toBe(3)
  // The computer's clock was ahead.
  time -= 3 * DAY_MS
  const { userInfo: last, lobby: line } = await login()
  expect(last.curOnlineTime).toBe(0)

  // The page takes its line up again after two hours with a closed lid.
  time += 60_000
  await ask(line, 'connector.playerHandler.getCurrentTime')
  time += DAY_MS / 12
  const { uid, loginCookie } = last
  const { userData } = await ask(await connect('connector'), 'connector.reconnectHandler.reconnect', { uid, loginCookie })
  expect(userData.curOnlineTime).toBe(60)
})

test('a player is told which decorations and titles have run out', async () => {
  let time = Date.UTC(2026, 0, 15)
  await start({ guest: 'seasoned', now: () => time })
  const { lobby } = await login()
  const [player] = server.game.players
  await ask(lobby, 'WispwoldArea.frameHandler.setFrame', { id: 12_002 })
  const push = vi.spyOn(server.game, 'push')
  // The title has run out one day and a half before the first request, the decoration before the second.
  for (const days of [5.5, 8, 0]) {
    time += days * DAY_MS
    await ask(lobby, 'connector.playerHandler.getCurrentTime')
  }
  expect([player.userInfo.emakiFrameID, Object.keys(player.userInfo.titles)]).toEqual([12_001, ['1']])
  const told = push.mock.calls.flatMap(([, name, body]) => (name.endsWith('TimeOut') ? [[name, body]] : []))
  expect(told.sort()).toEqual([
    ['msgFrameTimeOut', { list: [12_002] }],
    ['msgTitleTimeOut', { list: [4] }],
  ])
})

test('a letter names what has run out, also of a player who was away; the highest role of the camp takes its place on his seat, in the skin that he has chosen', async () => {
  let time = Date.UTC(2026, 0, 15)
  await start({ now: () => time })
  const { lobby } = await login()
  const [player] = server.game.players
  const inAWeek = server.game.seconds + 7 * 86_400
  Object.assign(player.userInfo, { weeklyCard: inAWeek, weeklyCardRewardCnt: 7, muYanTime: inAWeek, douExpTime: inAWeek })
  give(player, { roleList: [{ id: 103, day: 1 }, { id: 105 }], skinList: [{ id: 10502 }] }, server.game)
  give(player, { skinList: [{ id: 10302, day: 3 }] }, server.game)
  player.userInfo.roleData[105].level = 5
  const { rid } = player.userInfo.packData.find(({ id }: { id: number }) => id === 4001)
  player.userInfo.roleData[103].equipList = { 1: rid }
  // As after a day on which the clock of the server's computer was a year ahead.
  player.part('expiry', () => ({ look: 0 })).look = server.game.seconds + 365 * 86_400
  for (const used of [
    { roleID: 105, skinID: 10502 },
    { roleID: 103, skinID: 10301 },
  ])
    await ask(lobby, 'WispwoldArea.playerHandler.setUseRole', used)
  await ask(lobby, 'WispwoldArea.matchHandler.createTeamRoom', { extra: { camp: 1, mode: 2 } })
  const seat = () => server.game.rooms.of(player)?.info.userArr[0]
  expect(seat()).toMatchObject({ roleID: 103, skinID: 10301 })
  const battle = {} as Battle
  server.game.battles.set(player, battle)
  time += 1.5 * DAY_MS
  await ask(lobby, 'connector.playerHandler.getCurrentTime')
  expect(seat()?.roleID).toBe(103)
  server.game.battles.delete(player)
  await ask(lobby, 'connector.playerHandler.getCurrentTime')
  expect([seat(), player.userInfo.useRole[1]]).toEqual([expect.objectContaining({ roleID: 105, skinID: 10502 }), { roleID: 105, skinID: 10502 }])
  // What it wore can be sold, and the client no longer marks it as worn.
  expect(player.userInfo.roleData[103].canUse).toBe(0)
  expect(await ask(lobby, 'WispwoldArea.itemHandler.sellItem', { rid, amount: 1 })).toEqual({ code: 0 })
  // The card's rewards of missed days are lost, and no longer promised.
  time += 2 * DAY_MS
  await ask(lobby, 'connector.playerHandler.getCurrentTime')
  expect(player.userInfo.weeklyCardRewardCnt).toBe(5)
  time += 7 * DAY_MS
  const { lobby: later } = await login()
  for (const _ of [1, 2]) await ask(later, 'connector.playerHandler.getCurrentTime')
  const told = mailsOf(player).flatMap(({ title, content }) => (title === '到期提醒' ? [content.split('<br>')[1]] : []))
  expect(told).toEqual(['听澜', '听澜·月白', '周卡、幕眼'])

  const push = vi.spyOn(server.game, 'push')
  give(player, { roleList: [{ id: 103, day: 1 }] }, server.game)
  give(player, { roleList: [{ id: 103, day: 1 }] }, server.game)
  const bonuses = push.mock.calls.flatMap(([, name, body]) => (name === 'msgBonusRole' ? [body] : []))
  expect(bonuses).toEqual([
    { roleID: 103, day: 1, isTip: false },
    { roleID: 103, day: 2, isTip: true },
  ])
})

test('weeks, the star contest and an offer that closes pay what they have promised, each time with one letter', async () => {
  let time = Date.UTC(2026, 0, 14)
  await start({ guest: 'seasoned', now: () => time })
  await login()
  const [player] = server.game.players
  const seen = mailsOf(player).length
  /** What has come since the last look. */
  const letters = () =>
    mailsOf(player)
      .splice(seen)
      .map(({ title, bonusInfo }) => [title, bonusInfo])
  await login()
  expect(letters()).toEqual([])

  const contest = ['五行者', '审判者'].map((side) => [`冲星大赛·${side}榜`, { emoney: 300 }])
  const benefit = ['贵族每周福利', { money: 600, smoney: 30 }]
  const eliminations = ['淘汰周榜揭晓', { money: 1500 }]
  time += 7 * DAY_MS
  await login()
  const { lobby } = await login()
  const reached = [
    ['升级挑战的奖励', { smoney: 60 }],
    // With the level to which the experience of a finished challenge leads.
    [
      '通行证换季',
      {
        money: 200,
        itemList: [
          { id: 81, amount: 1 },
          { id: 21, amount: 2 },
        ],
      },
    ],
  ]
  const ofTheDay = (money: number, ...items: number[]) => ['每日任务的奖励', { money, itemList: items.map((id) => ({ id, amount: 1 })) }]
  const ofTheWeek = ['悬赏任务的赏钱', { money: 400 }]
  const ofTheGym = ['训练馆任务的奖励', { itemList: [{ id: ItemId.TRAINING_GYM_TICKET, amount: 1 }] }]
  const treasure = ['夺宝周奖励', { smoney: 30, itemList: [{ id: 4, amount: 10 }] }]
  const lists = [['救援周榜揭晓', { money: 1500 }], eliminations]
  expect(letters()).toEqual([...contest, ...reached, benefit, ...lists, ofTheDay(300, 120, 81), ofTheWeek, ofTheGym, treasure])
  time += 7 * DAY_MS
  for (const _ of [1, 2]) await ask(lobby, 'connector.playerHandler.getCurrentTime')
  // The lists pay nothing for a week without a match.
  expect(letters()).toEqual([benefit])

  give(player, { roleList: [{ id: 112 }] }, server.game)
  const play = (times: number) => {
    for (let i = 0; i < times; i++) server.game.emit(player, { type: 'finishCombat', count: 1, roleID: 112, eliminations: 1 })
  }
  play(9)
  expect(letters()).toEqual([])
  play(2)
  expect(letters()).toEqual([['银钩的谢礼', { smoney: 500 }]])
  time += 15 * DAY_MS
  await login()
  expect(letters()).toEqual([['银钩的谢礼', { emoney: 300 }], benefit, eliminations, ofTheDay(200, 120), ofTheWeek, ofTheGym])
  // Battles after the last day of the offer don't count.
  recordsOf(player)[29].tasks = { 1: { num: 1, isFinish: 1 } }
  play(20)
  await login()
  expect(letters()).toEqual([])

  time = RUNNING.end + DAY_MS
  await login()
  const { lobby: late } = await login()
  // With half of the stars his places are lower.
  expect(letters()).toEqual(expect.arrayContaining([['冲星大赛·五行者榜', { emoney: 200 }], benefit]))
  // Keys are of no use any more.
  expect(await ask(late, 'WispwoldArea.playerHandler.multiplePay', { id: MultiplePayId.dollKeys, amount: 1 })).toMatchObject({ errMsg: '活动已结束' })

  // Whoever gets the role only now has no part in the offer.
  recordsOf(player)[29] = { time: 0, tasks: {} }
  await login()
  expect(letters()).toEqual([])
})

test('what was reached on a day and not taken comes by letter at midnight, once; points are added', async () => {
  let time = Date.parse('2026-01-15T23:20:00+08:00')
  await start({ guest: 'seasoned', now: () => time })
  const { lobby } = await login()
  const [player] = server.game.players
  player.userInfo.firstLoginTime = server.game.seconds
  give(player, { roleList: [{ id: 111 }] }, server.game)
  const seen = mailsOf(player).length
  server.game.emit(player, { type: 'finishCombat', count: 5 })
  // The day's points lead to the last level. Later ones would be told of no more.
  recordsOf(player)[30].cnt = 1400
  const gift = { itemID: player.userInfo.dayFirstWin.giftInfo.itemID, leaveMessage: '' }
  expect(await ask(lobby, 'WispwoldArea.everydayFirstWinHandler.sendGift', gift)).toEqual({ code: 0 })
  expect(player.userInfo.taskDaily.doing[7]).toEqual({ num: 1 })
  expect(await ask(lobby, 'WispwoldArea.shareADHandler.watchShare', { id: 5 })).toEqual({ code: 0 })
  // He stays for 40 minutes of the day, and half an hour of the next one.
  for (const minutes of [39, 31]) {
    time += minutes * 60_000
    await ask(lobby, 'connector.playerHandler.getCurrentTime')
  }
  await login()
  const one = (id: number) => ({ itemList: [{ id, amount: 1 }] })
  const letters = mailsOf(player)
    .slice(seen)
    .map(({ title, bonusInfo }) => [title, bonusInfo])
  expect(letters).toEqual([
    ['石兰成长的成长值', undefined],
    ['每日首胜的奖励', one(gift.itemID)],
    ['每日分享的奖励', { smoney: 10 }],
    ['每日任务的奖励', expect.anything()],
    ['训练馆任务的奖励', { itemList: [ItemId.TRAINING_GYM_TICKET, ItemId.TRAINING_GYM_SPEED_UP].flatMap((id) => one(id).itemList) }],
  ])
  expect(recordsOf(player)[30]).toMatchObject({ cnt: 1650, tasks: { 1: { num: 1 } } })
})

test('a ranked season ends for all players at once: their places are kept, and their stars halved, as those of the residents', async () => {
  let time = Date.parse('2026-01-15T19:00:00+08:00')
  const folder = mkdtempSync(join(tmpdir(), 'players-'))
  const file = join(folder, 'players.json')
  const run = () => start({ file, now: () => time })
  await run()
  const setStars = (name: string, humanStar: number, ghostStar = 0) => {
    const { userInfo } = server.game.players.find(({ uid }) => uid === name)!
    userInfo.modeData = { [GameModeID.match5v1]: { humanStar, ghostStar } }
  }
  for (const [name, stars] of [
    ['lin', 61],
    ['mei', 50],
  ] as const) {
    await login(name)
    setStars(name, stars)
  }
  const starsOfResident = () => server.game.residents[7].userInfo.modeData[GameModeID.match5v1].humanStar
  const before = starsOfResident()
  await server.close()

  time += 5 * DAY_MS
  await run()
  expect(starsOfResident()).toBe(before / 2)
  // Neither a player who begins in the new season counts, nor what is won in it, and a second start of the server ends nothing again.
  await login('bao')
  setStars('bao', 99)
  await login('lin')
  setStars('lin', 2)
  await server.close()
  time += DAY_MS
  await run()
  const push = vi.spyOn(Peer.prototype, 'push').mockClear()
  for (const name of ['mei', 'lin']) {
    const { lobby } = await login(name)
    const { info } = await ask(lobby, 'ranking.rankingHandler.getLastRanking', { rankName: '16' })
    expect(info).toMatchObject({ ranking: name === 'lin' ? 1 : 3 })
    await ask(lobby, 'WispwoldArea.playerHandler.finishResetDanAnimation')
    await login(name)
  }
  expect(push.mock.calls.flatMap(([name, body]) => (name === 'MsgResetDan' ? [body] : []))).toEqual([
    { oldHumanStar: 50, newHumanStar: 25, oldGhostStar: 0, newGhostStar: 0 },
    { oldHumanStar: 61, newHumanStar: 30, oldGhostStar: 0, newGhostStar: 0 },
  ])
  const prizes = server.game.players.map((player) => mailsOf(player).flatMap(({ title, bonusInfo }) => (title.startsWith('冲星') ? bonusInfo!.emoney : [])))
  expect(prizes).toEqual([[1000], [500], []])
  rmSync(folder, { recursive: true, maxRetries: 5 })
})

test('a skin whose role the player lacks is kept for him, over a restart too, and comes by letter when he has the role, be it for a day', async () => {
  let time = Date.UTC(2026, 0, 14)
  const folder = mkdtempSync(join(tmpdir(), 'players-'))
  const file = join(folder, 'players.json')
  await start({ file, now: () => time })
  await login()
  const skins = [10302, 10502]
  const rewards = skins.map((id) => ({ skinList: [{ id, forever: 1 }] }))
  postRewards(server.game.players[0], { title: '奖励', content: '' }, rewards, server.game)
  await server.close()
  time += 100 * DAY_MS
  await start({ file, now: () => time })
  const { lobby } = await login()
  const [player] = server.game.players
  for (const [roleList, owned] of [
    [[], []],
    [[{ id: 103, day: 1 }], [10302]],
    [[{ id: 105 }], skins],
  ]) {
    give(player, { roleList }, server.game)
    await ask(lobby, 'connector.playerHandler.getCurrentTime')
    for (const { rid } of mailsOf(player).filter(({ bonusInfo, state }) => bonusInfo && state < 3))
      expect(await ask(lobby, 'WispwoldArea.playerHandler.signEmail', { rid })).toEqual({ code: 0 })
    expect(skins.filter((id) => roleOfSkin(player, id)?.skins[id])).toEqual(owned)
  }
  rmSync(folder, { recursive: true, maxRetries: 5 })
})

test('gifts for levels are open once, from the level that lists them; what is reached by their end comes by letter, and nothing after it', async () => {
  let time = Date.UTC(2026, 0, 14)
  await start({ now: () => time })
  await login()
  const [player] = server.game.players
  for (const [days, level] of [
    [100, 10],
    [91, 10],
    [1, 30],
  ]) {
    time += days * DAY_MS
    player.userInfo.maxRoleLevel = level
    await login()
  }
  expect(mailsOf(player).flatMap(({ title, bonusInfo }) => (title === '等级好礼的奖励' ? [bonusInfo] : []))).toMatchObject([{ money: 1000 }])
})

test('residents greet a guest and answer private lines, unless they are away', async () => {
  await start({ guest: 'seasoned' })
  const push = vi.spyOn(Peer.prototype, 'push').mockClear()
  const { lobby } = await login()
  const senders = (name: string) => push.mock.calls.flatMap(([pushed, body]) => (pushed === name ? body?.userID : []))
  // The last of them calls for a team.
  expect(senders('msgWorldChat')).toEqual(['9001', '9002', '9003', '9007'])
  for (const recvId of ['9003', '9012']) await ask(lobby, 'friend.friendHandler.chat', { recvId, content: '在吗' })
  expect(senders('FRIEND_NEW_CHAT')).toEqual(['10001', '9003', '10001'])
})

test('a friend on a streak is listed with the side on which he wins', async () => {
  await start({ guest: 'seasoned' })
  const { lobby } = await login()
  await login('mei')
  const [player, friend] = server.game.players
  follow(player, friend, server.game)
  Object.assign(friend.userInfo.modeData[GameModeID.free], { winningStreakCnt: 3, ghostWinningStreak: 3 })
  const { list } = await ask(lobby, 'WispwoldArea.chatHandler.friendWinningStreak')
  expect(list).toContainEqual(expect.objectContaining({ userID: friend.userID, camp: RoleType.GHOST, cntStreak: 3 }))
})

test('the error names a port that is in use', async () => {
  await start()
  await expect(startLocalServer({ port: server.ports.gate })).rejects.toThrow(`Port ${server.ports.gate} is taken`)
})
