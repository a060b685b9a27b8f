/*
 * Plays the login as a player would, against a test server, and reads the outcome from the screen,
 * the requests, the storage and the restarts. The first press of start gets as far as the gate's
 * entry; the second asks the gate for a connector and enters the game there. Tests steer the
 * server through `game.entrance.state` or `game.faults`, or replace a port such as the web
 * requests, before the press that is meant to meet the change.
 */
import { expect, it, vi } from 'vitest'
import { atLoginScreen } from '#app/session/testing'
import { KICK_TYPE, LOGIN_ERROR_CODE } from '#common/define/Enums'
import type { Fault } from '#server/Faults'

const GATE_ENTRY = 'gate.gateHandler.entry'
const ASSIGNMENT = 'gate.gateHandler.loginConnector'
const ENTRY = 'connector.entryHandler.entry'
const GATE_FAILED = '网关登录失败，请重新登录'
const FAILED = '登录失败，请重新登录'

type Client = Awaited<ReturnType<typeof atLoginScreen>>

/**
 * Does the first press and returns once the button to enter the game is shown. The next
 * `pressStart` then goes on to the connector.
 */
async function toGate({ tester, pressStart }: Client): Promise<void> {
  await pressStart()
  await tester.reads('进入游戏')
}

it('waits in the queue of a full server and goes on when there is room', async () => {
  const client = await atLoginScreen({ prepare: ({ game }) => Object.assign(game.entrance, { state: 'full' }) })
  const { tester, game, session, GlobalValue, errors } = client
  const notes = client.hear('GATE_NOTICE', 'GATE_LOGIN', 'SERVER_BUSY')
  await toGate(client)
  expect(notes.map(([name]) => name)).toEqual(['GATE_NOTICE', 'GATE_LOGIN', 'SERVER_BUSY'])
  expect(tester.words()).toContain('繁忙')

  // With random numbers fixed at 0 the estimate is the same on each run, so the countdown can be
  // awaited to the second.
  vi.spyOn(Math, 'random').mockReturnValue(0)
  await client.pressStart()
  await tester.reads('预计排队时间 01:00')
  await tester.reads('00:59')
  // Longer than any step of the login may take, and than the estimate.
  await tester.reads('00:00')
  // The server is still full when the estimate has run out, so the countdown begins again instead
  // of ending in a message.
  await tester.reads('01:00')
  vi.restoreAllMocks()

  // The player gets in without another press, because the queue itself asks again.
  game.entrance.state = 'open'
  await tester.until(() => !!GlobalValue.userInfo)
  expect(tester.words()).not.toContain('排队')
  expect(session.m_pGatePomelo).toBeNull()
  // Waiting in the queue counts as a single login.
  expect(client.ports.storage.getItem('loginCount')).toBe('1')
  expect(errors).toEqual([])
})

it('sends the player’s data to the servers, logs no secret, and switches the console off for ordinary players', async () => {
  const client = await atLoginScreen()
  const { tester, Config, ChannelFun, GlobalValue, asked } = client
  const lines: unknown[] = []
  // The recorders must be in place before the login, because `setDiagnostics` later replaces most
  // of these methods with empty ones. The last two lines of the test rely on that.
  for (const method of ['log', 'warn', 'error', 'info', 'debug', 'groupCollapsed'] as const) console[method] = (...args) => void lines.push(args)
  Object.assign(Config, { pwd: 'open-sesame', uid: 'anna', accountID: 7 })
  await toGate(client)
  // The password is needed for the gate's entry only. If it were still set at the second press,
  // `setDiagnostics` would take the player for a tester and leave the console on.
  Config.pwd = ''
  await client.pressStart()
  await tester.until(() => !!GlobalValue.userInfo)

  // The fields that both requests share. `toEqual` ignores undefined properties, so fields without
  // a value, such as `ext`, needn't be listed.
  const who = { uid: 'anna', gameID: 'Wispwold', sdkType: 0, deviceName: 'H5-PC', appName: 'test', accountID: 7, pid: '-1' }
  const token = ChannelFun.connectorEntryParam!.token!
  expect(asked(GATE_ENTRY)).toEqual([{ ...who, qlpidraw: '-1', pwd: 'open-sesame' }])
  expect(asked(ENTRY)).toEqual([{ ...who, network: 3, netType: expect.any(String), debug_type: 1, token }])
  const log = JSON.stringify(lines)
  // Shows that requests are logged at all; otherwise the absence of the secrets would prove
  // nothing.
  expect(log).toContain(ENTRY)
  for (const secret of ['open-sesame', token, GlobalValue.userInfo.loginCookie]) expect(log).not.toContain(secret)
  console.log('afterwards')
  expect(JSON.stringify(lines)).not.toContain('afterwards')
})

it('leaves the frame rate as the player has set it last time', async () => {
  const client = await atLoginScreen()
  const { tester, ports, Config, GlobalValue } = client
  Config.uid = 'anna'
  // The key begins with the uid, so `Config.uid` has to be set first. The value is the test's own,
  // so that a default written over it would be noticed.
  ports.storage.setItem('annaWispframeRate', 'frame_30_test')
  await toGate(client)
  await client.pressStart()
  await tester.until(() => !!GlobalValue.userInfo)
  await tester.wait(1000)
  expect(ports.storage.getItem('annaWispframeRate')).toBe('frame_30_test')
})

it('lets the player try again when the channel doesn’t tell who he is for a minute, and lets him in when it does', async () => {
  const client = await atLoginScreen()
  const { tester, ChannelFun } = client
  const { authAccount } = ChannelFun
  const waiting: Parameters<typeof authAccount>[0][] = []
  // Keeps the callbacks without answering, as a channel that hangs would.
  ChannelFun.authAccount = (callback) => void waiting.push(callback)
  const connecting = '正在连接服务器'
  await client.pressStart()
  // After 59 s the login still waits, and soon after it gives up, which brackets the limit of a
  // minute.
  await tester.wait(59_000)
  expect(tester.words()).toContain(connecting)
  await tester.until(() => !tester.words().includes(connecting))
  await client.pressStart()
  await tester.wait(10_000)
  // The second press has asked the channel anew, hence two callbacks.
  expect([waiting.length, tester.words().includes(connecting)]).toEqual([2, true])
  await tester.until(() => !tester.words().includes(connecting))
  // The answer comes after the second wait has run out too, and still takes the player to the
  // gate.
  authAccount(waiting[1])
  await tester.reads('进入游戏')
})

/**
 * The end is in seconds, hence the division. In the rows below, the seal awaits only the part of
 * the reason before the "@", and the kick awaits the remaining time, from ten minutes down.
 */
const inTenMinutes = { freezedInfo: { sealEndTime: Date.UTC(2026, 0, 15, 4, 10, 50) / 1000, sealReason: '使用外挂@七天' } }

// Each row has a fault at one step of the login and words that the resulting message must contain.
it.for<[Fault, string]>([
  [{ at: 'gate:open', drop: true }, GATE_FAILED],
  [{ at: 'gate:handshake', reply: { code: 501 } }, GATE_FAILED],
  [{ at: GATE_ENTRY, drop: true }, GATE_FAILED],
  [{ at: GATE_ENTRY, silent: true }, GATE_FAILED],
  [{ at: GATE_ENTRY, reply: { code: 500 } }, GATE_FAILED],
  [{ at: GATE_ENTRY, reply: { code: 1, errMsg: '不在白名单' } }, '不在白名单'],
  [{ at: GATE_ENTRY, reply: { code: 1, errMsg: '平台登录验证失败(3)' } }, '当前登录数据已失效，请重新登录'],
  [{ at: GATE_ENTRY, reply: { code: 3, stopNotice: '[color=#ff8800]明早[/color]再来' } }, '明早再来'],
  [{ at: ASSIGNMENT, drop: true }, '服务器断开，请重新登录'],
  [{ at: ASSIGNMENT, silent: true }, FAILED],
  [{ at: ASSIGNMENT, reply: { code: 500 } }, FAILED],
  [{ at: ASSIGNMENT, reply: { code: 0, host: '127.0.0.1', port: 1, token: '' } }, FAILED],
  [{ at: 'connector:handshake', reply: { code: 500 } }, FAILED],
  [{ at: ENTRY, drop: true }, FAILED],
  [{ at: ENTRY, reply: {}, silent: true }, FAILED],
  [{ at: ENTRY, reply: { code: 500 } }, FAILED],
  [{ at: ENTRY, reply: {}, kick: KICK_TYPE.MAINTAIN }, '游戏已断开连接'],
  [{ at: ENTRY, reply: { code: LOGIN_ERROR_CODE.OUT_OFF_TOWN } }, '你的帐号在异地登录，请重新登录'],
  [{ at: ENTRY, reply: { code: LOGIN_ERROR_CODE.FREEZED, errMsg: inTenMinutes as never } }, '使用外挂'],
  [{ at: ENTRY, reply: { code: LOGIN_ERROR_CODE.BE_KICK, errMsg: inTenMinutes as never } }, '\n10:'],
])('a login that meets %j ends in one message, whose button starts anew', async ([fault, words]) => {
  const client = await atLoginScreen({ prepare: ({ game }) => game.faults.add(fault) })
  const { tester, ports, errors } = client
  // Faults at these three places are met by the first press. For the others that press has to
  // succeed, so that the second one meets them.
  if (![GATE_ENTRY, 'gate:open', 'gate:handshake'].includes(fault.at)) await toGate(client)
  await client.pressStart()
  await tester.reads(words)
  // Leaves time for a second message, which the count of buttons would reveal.
  await tester.wait(1000)
  // A seal has a notice of its own.
  const button = words === '使用外挂' ? 'btnSure' : 'sureBtn'
  expect(tester.count(button)).toBe(1)
  await tester.tap(button)
  expect([ports.restarts, errors]).toEqual([1, []])
})

it('shows a message when the lobby’s files can’t be loaded', async () => {
  const client = await atLoginScreen()
  const { assets } = client.ports
  const readText = assets.readText.bind(assets)
  // Only addresses with "HudMain" fail; the other files load as usual, so the login itself
  // succeeds and `checkLobbyOpening` has to notice the loss.
  assets.readText = (url) => (url.includes('HudMain') ? Promise.reject(new Error('404')) : readText(url))
  await toGate(client)
  await client.pressStart()
  await client.tester.reads(FAILED)
})

it('lets the player try again when the servers were stopped between the two presses, and leave the queue', async () => {
  const client = await atLoginScreen()
  const { tester, game, ports } = client
  await toGate(client)
  game.entrance.state = 'stopped'
  await client.pressStart()
  await tester.reads(game.entrance.stopNotice)
  await tester.tap('sureBtn')
  await tester.until(() => !tester.sees('sureBtn'))

  game.entrance.state = 'full'
  const notes = client.hear('EXIT_GAME')
  await client.pressStart()
  await tester.tap('cancelBtn')
  // One restart in all: the button of the stop notice only closed it, and leaving the queue
  // restarted the game.
  expect([notes.length, ports.restarts]).toEqual([1, 1])
})

// The channel here is "-1". So the pids "3,-1" include it and the text is shown without its tags,
// while "3,4" make `messageOf` return null and nothing appears. A null board leaves the web port
// as it is, so that the download fails.
it.for<[string, object | null, string]>([
  ['its text', { damBoardStatus: 1, pids: '3,-1', content: '[b]十点[/b]开服' }, '十点开服'],
  ['maintenance, if it has none', { damBoardStatus: 0 }, '游戏维护中，给您带来的不便敬请谅解\n具体情况可前往玩家交流Q群：100200300咨询'],
  ['that the servers are closed, if it is gone too', null, '当前游戏服务器已关闭\n如有疑问可前往玩家交流Q群：100200300咨询'],
  ['nothing, if it is meant for other channels', { damBoardStatus: 1, pids: '3,4', content: '十点开服' }, ''],
])('without a gate the board tells %s', async ([, board, words]) => {
  const { tester, server, ports, pressStart } = await atLoginScreen()
  await server.close()
  const reply = { status: 200, ok: true, text: JSON.stringify(board), bytes: new Uint8Array(), failure: '' } as const
  // Answers after 1 ms instead of at once, and `abort` clears the timer, so that a cancelled
  // request gets no reply.
  if (board)
    ports.web.request = (_request, done) => ({
      abort: ports.clock.clearTimer.bind(
        ports.clock,
        ports.clock.setTimer(() => done(reply), 1),
      ),
    })
  await pressStart()
  if (words) await tester.reads(words)
  // Longer than `STEP_TIMEOUT_MS` (20 s), so that a message caused by a time limit would be
  // counted as well.
  await tester.wait(25_000)
  expect([tester.count('txtContent'), tester.sees('sureBtn')]).toEqual([words ? 1 : 0, false])
})

it('reads the notice board also when the gate fails after the entry', async () => {
  const client = await atLoginScreen()
  await toGate(client)
  client.game.entrance.state = 'maintenance'
  // Raises the event by hand, since the test server itself is still running.
  client.session.m_pGatePomelo?.emit('io-error')
  await client.tester.reads(client.game.entrance.stopNotice)
})

it('lets a player who waits in the queue start anew when the gate fails and the board has nothing for him', async () => {
  const client = await atLoginScreen()
  const { tester, game, ports, session } = client
  await toGate(client)
  game.entrance.state = 'full'
  await client.pressStart()
  await tester.reads('排队')
  // This request never calls back, so the board can't supply a message.
  ports.web.request = () => ({ abort() {} })
  // A lost socket reports both events, in this order, and together they may lead to only one
  // restart.
  for (const event of ['io-error', 'close']) session.m_pGatePomelo!.emit(event)
  await tester.reads('服务器断开，请重新登录')
  expect(tester.words()).not.toContain('排队')
  await tester.tap('sureBtn')
  expect(ports.restarts).toBe(1)
})
