/*
 * Drives the request classes, the behaviour log, the error reports and `http` without a network:
 * fake sockets and a replaced web port record what is sent and supply the answers. The sockets,
 * `heard` and `toasts` are shared by all tests, and the order of the tests matters. The first one
 * needs handlers without a connection, the second hands the sockets over, and the later ones send
 * through them. Time moves only where a test advances the clock of the headless ports.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { CallBackVo } from '#common/CallBackVo'
import { ClientLogEnum, RoomSubId } from '#common/define/ClientLogEnum'
import { GlobalValue } from '#common/GlobalValue'
import { writeTable } from '#content/tables/writeTable'
import { BaseHandler } from '#net/BaseHandler'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import { CMD } from '#net/CMD'
import { http } from '#net/HttpModule'
import { handOverSocket } from '#net/handlers'
import { netHooks } from '#net/netHooks'
import type { SocketListener } from '#net/PomeloBase'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { Reply, ReplyFn } from '#net/reply'
import { isAccepted } from '#net/reply'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { WebReply, WebRequest } from '#platform/ports'
import { BehaviorConfig } from '#tables/readers/BehaviorConfig'
import { tableColumns } from '#tables/tableColumns'

const ports = headlessPorts()
registerScene('empty', () => {})
app.boot(ports, 'empty')

/** Answers each request at once with `reply`. */
class FakeSocket {
  sent: [string, unknown][] = []
  reply: Reply | undefined = { code: 0 }
  listeners = new Map<string, SocketListener>()

  /**
   * Calls back before it returns, so a test can check the outcome right after the request. The
   * cast lets `undefined` through, which stands for a body that could not be read.
   */
  Request(route: string, body: unknown, callback?: ReplyFn): void {
    this.sent.push([route, body])
    callback?.(this.reply as Reply)
  }

  Broadcast(name: string, listener: SocketListener): void {
    this.listeners.set(name, listener)
  }
}

const heard: unknown[] = []

/**
 * The push method sits in a base class so that the second test also covers inherited `$` methods.
 * They are listened to under their name without the `$`.
 */
class FriendsBase extends BaseHandler {
  $FRIEND_NEW_CHAT(body: unknown): void {
    heard.push(body)
  }
}

class Friends extends FriendsBase {
  /**
   * Created while the file loads, before there is a socket, so handing one over must reach
   * handlers that already exist.
   */
  static readonly instance = new Friends()
  protected override prefix = 'friend.friendHandler.'

  async addFollow(fuserID: string): Promise<boolean> {
    return isAccepted(this.sendClientRequest('addFollow', { fuserID }))
  }

  /**
   * Its error must stay inside the registered listener. If it escaped, the second test would end
   * at this push.
   */
  $msgBroken(): void {
    throw new Error('broken')
  }
}

class Titles extends BaseMyHandler {
  static readonly instance = new Titles()
  protected override prefix = `${this.area}titleHandler.`

  /**
   * Registers its push by hand instead of through a `$` method; the second test expects both ways
   * to end up on the same socket.
   */
  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('msgTitle', (body) => heard.push(body))
  }

  use(id: number, done?: (code: number | undefined) => void): void {
    this.sendClientRequest('use', { id }, (reply) => done?.(reply.code))
  }
}

/**
 * Two sockets, so that a test can tell which connection a request took.
 */
const lobby = new FakeSocket()
const battle = new FakeSocket()
const toasts: string[] = []
netHooks.toast = (text) => toasts.push(text)

// Must run before the sockets are handed over. `answered` is called just twice, with the whole
// reply from `CMD` and with the bare code from `Titles`: the battle request gets no answer, only a
// line in the log.
test('without a socket nothing is sent, and lobby requests get the reply for a lost connection', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const answered = vi.fn()
  CMD.instance.sendClientRequest('a.b.c', null, answered)
  CMD.instance.sendBattleRequest('a.b.c', null, answered)
  Titles.instance.use(1, answered)
  expect([answered.mock.calls, await Friends.instance.addFollow('7')]).toEqual([[[{ code: 200 }], [200]], false])
  expect(log.mock.calls.flat()).toContain('CMD -> m_pBattlePomelo未连接')
})

test('handlers send requests with their own prefix and receive pushes once the socket is set', async () => {
  handOverSocket(lobby as unknown as PomeloScoket)
  CMD.instance.setBattlePomelo(battle as unknown as BattlePomeloScoket)
  expect([...lobby.listeners.keys()].sort()).toEqual(['FRIEND_NEW_CHAT', 'msgBroken', 'msgTitle'])
  lobby.listeners.get('msgBroken')?.()
  lobby.listeners.get('FRIEND_NEW_CHAT')?.('line')
  expect(heard).toEqual(['line'])

  // Drops whatever was sent during the handover, so that `slice(2)` below skips exactly the
  // requests for '7' and '8'.
  lobby.sent.length = 0
  expect(await Friends.instance.addFollow('7')).toBe(true)
  lobby.reply = { code: 1, errMsg: '该玩家不存在' }
  expect(await Friends.instance.addFollow('8')).toBe(false)
  // A body that could not be read arrives as nothing: callers hear of a failure instead.
  lobby.reply = undefined
  expect(await Friends.instance.addFollow('9')).toBe(false)
  Titles.instance.use(3, (code) => heard.push(code))
  // The unreadable body has become code 500 by the time the callback sees it.
  expect(heard.at(-1)).toBe(500)
  // `toasts` has been filling since the first test, so this also proves that neither the lost
  // connection nor the unreadable bodies showed a text.
  expect(toasts).toEqual(['该玩家不存在'])
  expect(lobby.sent.slice(2)).toEqual([
    ['friend.friendHandler.addFollow', { fuserID: '9' }],
    ['WispwoldArea.titleHandler.use', { id: 3 }],
  ])
})

// Each row names the socket that must carry the request and the last entry expected there.
// Progress is rounded to two decimals: 0.456 becomes 46 / 100 = 0.46. The purchase shows that
// coupons left out are still sent, as null.
test.each<[string, () => void, FakeSocket, [string, unknown]]>([
  ['load progress', () => CMD.instance.broadcastLoadProgress(0.456), battle, ['WispwoldBattle.battleHandler.broadcastLoadProgress', { progress: 0.46 }]],
  ['recharge', () => CMD.instance.GMRechargeFunc('', 6), lobby, ['ps.psHandler.recharge', { uid: 'lin', emoney: 6, channel: 0 }]],
  [
    'purchase',
    () => CMD.instance.shopBuy(1, 2, 3, (_reply, ...rest) => heard.push(rest)),
    lobby,
    ['WispwoldArea.shopHandler.buy', { shopID: 1, batchNum: 2, priceType: 3, couponsRid: null, couponsMixArr: null }],
  ],
  [
    'trial',
    () => CMD.instance.ATHandle('a', '7', [], new CallBackVo((reply: Reply) => heard.push(reply))),
    battle,
    ['WispwoldBattle.battleATHandler.ATHandle', { oper: 'a', userID: '7', args: [] }],
  ],
])('sends a %s', (_name, act, socket, sent) => {
  // The rows are built while the file loads, but their functions run only in `act()`, when this
  // user is already set.
  GlobalValue.userInfo = { uid: 'lin' } as typeof GlobalValue.userInfo
  socket.reply = { code: 0 }
  heard.length = 0
  act()
  expect(socket.sent.at(-1)).toEqual(sent)
})

// For some routes the body decides as well: `RMBbuy` starts the wait with `sellType` 2 but not
// with 1.
test.each([
  ['WispwoldArea.passCheckHandler.buyLevel', {}, true],
  ['WispwoldArea.activityHandler.doActivity', { oper: 'buy' }, true],
  ['WispwoldArea.shopHandler.RMBbuy', { sellType: 2 }, true],
  ['WispwoldArea.shopHandler.RMBbuy', { sellType: 1 }, false],
])('after %s %j the next price waits for the new amounts: %s', (route, body, waits) => {
  // Until then an earlier purchase counts.
  ports.clock.advance(500)
  CMD.instance.sendClientRequest(route, body, () => {})
  // The fake socket has already answered here, so it is not the reply that ends the wait but the
  // 500 ms that follow.
  expect(CMD.instance.isSpending()).toBe(waits)
  ports.clock.advance(500)
  expect(CMD.instance.isSpending()).toBe(false)
})

const requests: WebRequest[] = []
let web: Partial<WebReply> = {}
// Applies to the tests above too. Answers come from a timer of 0 ms, so they arrive only once the
// clock is advanced, and fields missing in `web` make the request look failed, with status 0.
beforeEach(() => {
  requests.length = 0
  ports.web.request = (options, done) => {
    requests.push(options)
    ports.clock.setTimer(() => done({ status: 0, ok: false, text: '', bytes: new Uint8Array(), failure: '', ...web }), 0)
    return { abort() {} }
  }
})

describe('the behaviour log', () => {
  const [UNTRACKED, TRACKED, UNKNOWN] = [2000, 3000, 7]
  const rows = [
    { __id: UNTRACKED, type: 2, track: 0 },
    { __id: TRACKED, type: 1, track: 1 },
  ]
  // Runs while the tests are collected, so the table is filled before the first test starts. The
  // test on missing rows below relies on it as well.
  BehaviorConfig.init(writeTable('behavior', tableColumns.behavior, rows))
  const newcomer = { actionLogData: { log: 1 }, isFirstLoginDay: true, todayOnlineTime: 1800 }
  const sampled = { actionLogData: { log: 1, types: [0, 0, 1] }, isFirstLoginDay: false, todayOnlineTime: 0 }

  // Returns the socket's own list, which the next call empties: check it before logging again.
  function log(user: object | undefined, ...args: Parameters<CMD['operlog']>): unknown[] {
    GlobalValue.userInfo = user as typeof GlobalValue.userInfo
    lobby.sent.length = 0
    CMD.instance.operlog(...args)
    return lobby.sent
  }

  // A newcomer is logged even at an untracked step while `todayOnlineTime` is at most 1800; at
  // 1801 not even a tracked step is sent.
  test.each<[string, object | undefined, number, boolean]>([
    ['a newcomer to the end of his first half hour', newcomer, UNTRACKED, true],
    ['a newcomer a second later', { ...newcomer, todayOnlineTime: 1801 }, TRACKED, false],
    ['a player on another day', { ...newcomer, isFirstLoginDay: false }, TRACKED, false],
    ['a sampled player at a tracked step', sampled, TRACKED, true],
    ['a sampled player at another step', sampled, UNTRACKED, false],
    ['a player whom the server does not ask for', { ...newcomer, actionLogData: undefined }, TRACKED, false],
    ['nobody before the login', undefined, TRACKED, false],
    ['a step without a row', newcomer, UNKNOWN, false],
  ])('%s', (_name, user, id, isSent) => {
    expect(log(user, id)).toHaveLength(isSent ? 1 : 0)
  })

  test("takes the row's type unless it is given one, and shows a refusal", () => {
    const route = 'WispwoldArea.logHandler.operlog'
    expect(log(newcomer, TRACKED)).toEqual([[route, { id: TRACKED, type: 1, args: [] }]])
    lobby.reply = { code: 1, errMsg: '日志已关闭' }
    expect(log(newcomer, TRACKED, 2, ['a'])).toEqual([[route, { id: TRACKED, type: 2, args: ['a'] }]])
    expect(toasts.at(-1)).toBe('日志已关闭')
    lobby.reply = { code: 1 }
    log(newcomer, TRACKED)
    // A refusal without `errMsg` must not put another text on the screen, so the last toast is
    // still the earlier one.
    expect(toasts.at(-1)).toBe('日志已关闭')
  })
})

test('client errors are reported without the folder of the host app', () => {
  GlobalValue.userInfo = { userID: '10001' } as typeof GlobalValue.userInfo
  CMD.instance.clientErrorLog(ClientLogEnum.JS_ERROR, undefined)
  CMD.instance.clientErrorLog(ClientLogEnum.ROOM_ERROR, { file: 'file:///data/user/0/com.example.app/files/main.js' }, RoomSubId.ROOM_SUB_3)
  // A single body is expected: the call with an undefined memo sends nothing. The path is cut up
  // to and including `files`, and `app/` takes its place, hence the double slash.
  expect(requests.map(({ body }) => body)).toEqual(['{"logID":33,"p1":"3","p2":"10001","memo":{"file":"app//main.js"},"p3":"7"}'])
})

// The table holds only 2000 and 3000, so all four lookups miss, yet 77 is reported once. Use ids
// here that no other test looks up, as a repeated one may stay silent.
test('a row that is missing in a table is reported only once', () => {
  for (const id of [77, 77, 78, 77]) BehaviorConfig.inst.getTypeData(id)
  expect(requests.map(({ body }) => /key为(\d+)/.exec(String(body))?.[1])).toEqual(['77', '78'])
})

// 302 still counts as a success, and text that isn't JSON is handed on as it is. The timeout row
// has status 0 too, but its failure is looked at before the status.
test.each<[Partial<WebReply>, unknown[]]>([
  [{ status: 200, text: '{"a":1}' }, [undefined, { a: 1 }]],
  [{ status: 302, text: 'plain' }, [undefined, 'plain']],
  [{ status: 404 }, ['status: 404']],
  [{ failure: 'timeout' }, ['timeout']],
])('a web request that ends with %j answers %j', (reply, expected) => {
  web = reply
  const answers: unknown[][] = []
  http.post({ url: 'http://pay.example.com', data: { id: 1 }, timeout: 5 }, (...args) => answers.push(args))
  // Fires the answer's timer of 0 ms.
  ports.clock.advance(1)
  expect(answers).toEqual([expected])
  expect(requests[0]).toMatchObject({ method: 'POST', body: '{"id":1}' })
})
