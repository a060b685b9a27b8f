/*
 * Drives the channel classes from both sides, through the hooks in ChannelFun as the game does and
 * through the static callbacks as an SDK does. One client is started for all tests, on a fake host
 * that records native calls and gives canned answers. `use` then swaps the channel under the
 * running client. Notifications and server requests are caught in `notes` and `requests`, so a
 * test decides when and how the server replies. Storage, settings and the fake clock carry over
 * from test to test.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { ChannelAdapter } from '#app/ChannelAdapter'
import { KestH5Main } from '#app/channels/KestH5Main'
import { LumoIOSMain } from '#app/channels/LumoIOSMain'
import { LumoMain } from '#app/channels/LumoMain'
import { RevoDEMain } from '#app/channels/RevoDEMain'
import type { SdkMain } from '#app/channels/sdk/SdkMain'
import { VivazeMain } from '#app/channels/VivazeMain'
import type { StartedClient } from '#app/testing'
import { startClient } from '#app/testing'
import { Channel, ChannelFun } from '#common/ChannelFun'
import { SDK_TYPE } from '#common/Config'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { settings } from '#common/settings'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import { UserInfo } from '#models/vo/UserInfo'
import { CMD } from '#net/CMD'
import type { ReplyFn } from '#net/reply'
import { LOST } from '#net/reply'
import { storage } from '#platform/engine/storage'
import { FakeHost } from '#platform/headless/FakeHost'
import { FakePage } from '#platform/headless/FakePage'
import { NodeWeb } from '#platform/headless/NodeWeb'
import { failedReply } from '#platform/net/web'
import { globals } from '#platform/util/globals'
import { md5 } from '#platform/util/md5'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'

const host = new FakeHost().withVoice()
// Null is the fallback for a whole target. The specific answers below take precedence, for example
// getPackageName over the '*' of engine.
for (const target of ['AppActivity', 'NotchModule', 'engine', 'QLSDK', 'LumoSDK', 'ZERAD', 'ZKIOSPlugin']) host.answer(target, '*', null)
host.answer('ChannelSDK', 'getChannel', Channel.VIVAZE).answer('ChannelSDK', 'getSdkType', SDK_TYPE.VIVAZE)
host.answer('AppActivity', 'getEquipmentInfo', '{"MODEL":"M1","SERIAL":"S1"}').answer('engine', 'getPackageName', 'some.app')
host.answer('AppActivity', 'getVersion', '{"code":9,"name":"1.9"}')
const PHONE = { deviceName: 'M1', deviceId: 'S1', appName: 'some.app', phoneEmulator: 0 }

/** The release needs no patch; nothing leaves the machine. */
const webRequests = vi.spyOn(NodeWeb.prototype, 'request').mockImplementation(({ url }, done) => {
  // The release check gets version 9, the same code that getVersion reports above, so no update is
  // due. Other addresses get an empty success.
  const text = url.includes('version_mark') ? '{"android":[9]}' : ''
  // The reply comes after `request` has returned its handle, as from a real network. The spread
  // only fills the remaining fields; those after it turn the failure into a success.
  queueMicrotask(() => done({ ...failedReply('network'), failure: '', status: 200, ok: true, text }))
  return { abort() {} }
})

let client: StartedClient
const loggedIn = vi.fn()
const notes: string[] = []
const requests: { route: string; body: unknown; reply?: ReplyFn }[] = []
const toasts = vi.spyOn(Toasts, 'show')
/**
 * Parses the argument of the SDK's latest call: 'pay({"price":"6"})' gives an object with price
 * '6', and no call gives null. `take` also empties the record, so a second read sees only newer
 * calls.
 */
const lastJson = (sdk: string) => JSON.parse(/\{.*\}/.exec(host.take(sdk).at(-1) ?? '')?.[0] ?? 'null')

function use(Entry: new () => SdkMain, place: 'android' | 'ios' | 'browser'): void {
  Object.assign(client.ports.facts, { isNative: place !== 'browser', os: place === 'browser' ? 'other' : place })
  // Only the hooks are replaced; `start` isn't run again. Hooks that the new channel lacks stay
  // from the previous one. Without an entry param nobody counts as logged in, so the next
  // authAccount reaches the SDK.
  Object.assign(ChannelFun, new Entry().hooks(), { connectorEntryParam: undefined })
  for (const target of ['engine', 'QLSDK', 'LumoSDK', 'ZERAD', 'ZKIOSPlugin']) host.take(target)
}

beforeAll(async () => {
  client = await startClient({ host, facts: { isNative: true, isMobile: true, os: 'android' }, page: new FakePage({ USERID: '42', userName: '灯 火' }) })
  // The login screen would begin a login of its own.
  ModuleMgr.closeModule('Agreement')
  GlobalValue.userInfo = Object.assign(new UserInfo(), { uid: 'u7', userID: '7', userName: '小灯', firstLogin: true })
  // Notifications are recorded but not passed on, so USER_LOGOUT doesn't restart the client in the
  // middle of a test.
  vi.spyOn(MVCMgr.facade, 'sendNotification').mockImplementation((name) => {
    if (!name.startsWith('ON_WINDOW')) notes.push(name)
  })
  vi.spyOn(CMD.instance, 'sendClientRequest').mockImplementation((route, body, reply) => void requests.push({ route, body, reply: reply as ReplyFn }))
  vi.spyOn(ShopRMBConfig.inst, 'getTypeData').mockReturnValue({ name: '六十灵玉', iosProductId: 'jade60' } as never)
})

beforeEach(() => {
  expect(client.errors).toEqual([])
  // The spies push into these same arrays, so they are emptied in place. `mockClear` below forgets
  // calls but keeps the fake implementations.
  for (const list of [notes, requests]) list.length = 0
  for (const spy of [loggedIn, toasts, webRequests]) spy.mockClear()
})

it('starts the phone app’s channel, requests the microphone and starts the voice service', () => {
  // No test has called `use` yet, so ChannelFun still holds the hooks that `start` installed.
  expect([ChannelAdapter.main instanceof VivazeMain, ChannelFun.getPid(), ChannelFun.getPidRaw(), ChannelFun.queryExit]).toEqual([true, '176', '', undefined])
  expect(host.take('AppActivity')).toEqual(expect.arrayContaining(['requestPermission(android.permission.RECORD_AUDIO, 1000)', 'enableMultiTouch(false)']))
  expect(host.take('service/ServiceGme')).toEqual([`initApp(${settings.voiceAppId}, )`])
})

it.each([
  [RevoDEMain, 'android', 'QLSDK', { sdkType: SDK_TYPE.QUILLO, ext: 'data', ...PHONE }],
  [LumoMain, 'android', 'LumoSDK', { sdkType: SDK_TYPE.LUMOBOX, state: 'data', idCardState: 2, ...PHONE }],
  [VivazeMain, 'android', 'ZERAD', { sdkType: SDK_TYPE.VIVAZE, state: 'data', idCardState: 2, ...PHONE }],
  [LumoIOSMain, 'ios', 'ZKIOSPlugin', { sdkType: SDK_TYPE.LUMOBOXIOS, state: 'data', deviceName: '', appName: 'ios' }],
] as const)('logs in through the SDK, or through its stand-in in a browser: %$', async (Entry, place, sdk, fields) => {
  // Looked up by its global name, as the native side finds it, which also proves that the class
  // was published.
  const published = globals.lookup<typeof LumoMain>(Entry.name)!
  use(Entry, place)
  ChannelFun.authAccount(loggedIn)
  published.onLoginFailed(1)
  ChannelFun.authAccount(loggedIn)
  published.onLoginSucceed('id', 'name', 'data', 0, 0, '138', 0, 2)
  expect(ChannelFun.connectorEntryParam).toEqual({ debug_type: 1, gameID: 'Wispwold', uid: 'id', name: 'name', ...fields })
  ChannelFun.connectorEntryParam!.token = 'of the connector'
  // No request is open now, so neither this repeated success nor the failure after it may call
  // back or change the session. Otherwise the token would be lost and `loggedIn` would be called
  // more than twice.
  published.onLoginSucceed('id', 'name', 'data', 0, 0, '138', 0, 2)
  published.onLoginFailed(1)
  expect(loggedIn.mock.calls).toEqual([[false], [true]])
  expect(ChannelFun.connectorEntryParam?.token).toBe('of the connector')
  ChannelFun.authAccount(loggedIn)
  // Of three requests, the third finds a session and is answered without the SDK, which leaves two
  // login calls. RevoDEMain is expected to ask its SDK all three times.
  expect(host.take(sdk).filter((call) => /^login\(/i.test(call))).toHaveLength(Entry === RevoDEMain ? 3 : 2)

  // In a browser the confirmed window calls the same static callback, so the account gets the same
  // sdkType, while the SDK receives no call at all.
  use(Entry, 'browser')
  ChannelFun.authAccount(loggedIn)
  await client.tester.reads('这是平台登录窗口')
  await client.tester.tap('sureBtn')
  expect(ChannelFun.connectorEntryParam?.sdkType).toBe(fields.sdkType)
  ChannelFun.logout()
  expect([ChannelFun.connectorEntryParam, notes, host.take(sdk)]).toEqual([undefined, [MainNotes.USER_LOGOUT], []])
  // The window has to be gone before the next row looks for its own sureBtn.
  await client.tester.until(() => !client.tester.sees('sureBtn'))
})

it('reports the role and events to the partner, and shows only errors that its SDK hasn’t shown', () => {
  use(RevoDEMain, 'android')
  host.answer('QLSDK', 'getQLInfo', '{}')
  expect(ChannelFun.getPid()).toBe('')
  // The answer changes between two reads, so an empty id from the first read must not be kept.
  host.answer('QLSDK', 'getQLInfo', '{"qlpid":"31","qlpidraw":"32"}')
  expect([ChannelFun.getPid(), ChannelFun.getPidRaw()]).toEqual(['31', '32'])
  ChannelFun.setOauthData?.('{"content":{"uid":"p9"}}')
  ChannelFun.onAuthResult?.()
  // The partner's package isn't set to this app's 'some.app' yet, so this event must be missing
  // from the list below.
  ChannelFun.vqStatLogCustomEvent?.('elsewhere')
  settings.partnerPackage = 'some.app'
  RevoDEMain.qlRequestPermissionResult('0', '', 'android.permission.RECORD_AUDIO')
  // The first three calls are the reads of getQLInfo by getPid, getPid and getPidRaw.
  expect(host.take('QLSDK').slice(3)).toEqual([
    'logLoginFinish(p9)',
    'logSelectServer(1, 小灯, 1)',
    'logCreateRole(7, 小灯, 1, 灯火小镇)',
    'logEnterGame(7, 小灯, 1, 1, 灯火小镇)',
    'vqStatLogCustomEvent(mic_permissions, )',
  ])
  ChannelFun.openPay(1001, 6, 55)
  // The uid is the partner's p9 from setOauthData, not the game's own u7.
  expect(lastJson('QLSDK')).toMatchObject({ productId: '1001', uid: 'p9', price: '6', rate: 10, callbackInfo: '1001_55', roleId: '7' })
  for (const message of ['error 2199', null, '']) RevoDEMain.onPayResult(1, message)
  expect(toasts.mock.calls).toEqual([['支付失败']])
})

it('the review edition requests its goods itself', () => {
  use(VivazeMain, 'android')
  ChannelFun.openPay(1001, 6, 55)
  expect(lastJson('ZERAD')).toEqual({ productId: '1001', uid: 'u7', productName: '六十灵玉', price: '6', buyID: 55, mark: '1001_55' })
  VivazeMain.onPayResult(5, '余额不足')
  VivazeMain.onPayResult(0)
  // Both results show a toast, but the single request comes from code 0 alone.
  expect([toasts.mock.calls, requests.length]).toEqual([[['支付失败：余额不足'], ['支付成功']], 1])
  requests[0].reply?.({ data: { productInfo: { productID: 1001, price: 6 } } })
  // The reply leads to paySuc, which builds its order with buyID 0. That makes the mark '1001_0'
  // instead of the '1001_55' of the purchase.
  expect([lastJson('ZERAD').mark, notes]).toEqual(['1001_0', [MainNotes.PAY_SUCC]])
})

it('signs a test payment, and sends none without a key', () => {
  use(LumoMain, 'browser')
  for (const key of ['', 'k']) {
    settings.payTest.key = key
    ChannelFun.openPay(1001, 6, 55)
    // The simulated payment takes 100 ms, and only its result triggers the notice.
    client.ports.clock.advance(100)
  }
  expect(webRequests).toHaveBeenCalledTimes(1)
  const query = new URL(webRequests.mock.calls[0][0].url).searchParams
  // The signed text joins the order's values in their order, without qlpidraw, and ends with the
  // key: order id, 1, 1, 0, u7, 1, 6, 1001_55, S, an empty failed_desc, k. Reordering the fields
  // of the order would change the signature.
  expect(query.get('sign')).toBe(md5(`${query.get('order_id')}110u7161001_55Sk`))
})

describe('deliveries on iOS', () => {
  // Reads the device's storage directly, under the player's uid plus the key, because that is what
  // survives a restart. It isn't cleared between tests, so each test has to end with an empty
  // queue.
  const queue = () => JSON.parse(storage.getItem('u7iosSendGoods') ?? '[]').map(({ buyID }: { buyID: number }) => buyID)
  // Insists on exactly one open request, which proves that purchases aren't sent in parallel. The
  // wait then lets the follow-up timer run: 1000 ms before the next purchase, 5000 ms before a
  // retry.
  const answer = (code: number, thenWait: number) => {
    expect(requests).toHaveLength(1)
    requests.pop()?.reply?.({ code })
    client.ports.clock.advance(thenWait)
  }

  beforeEach(() => use(LumoIOSMain, 'ios'))

  it('queues only paid purchases, and sends them one after another', () => {
    ChannelFun.openPay(1001, 6, 55)
    expect([lastJson('ZKIOSPlugin').productId, ChannelFun.isPaying?.()]).toEqual(['jade60', true])
    LumoIOSMain.onPayResult(2, '', '', 55)
    expect([toasts.mock.calls, queue(), ChannelFun.isPaying?.()]).toEqual([[['取消支付']], [], false])
    // The store may report the id as text; the request below must carry the number 55.
    LumoIOSMain.onPayResult(0, '', 't1', '55')
    LumoIOSMain.onPayResult(0, '', 't2', 56)
    expect(requests[0]).toMatchObject({ route: 'WispwoldArea.shopHandler.iosSendGoods', body: { transaction_id: 't1', buyID: 55 } })
    answer(0, 1000)
    // 300 is no DeliveryCode, so purchase 56 stays queued and no timer is set. Even a minute later
    // nothing is sent, until the login below resumes the queue.
    answer(300, 60_000)
    expect([queue(), requests]).toEqual([[56], []])
    ChannelFun.onAuthResult?.()
    answer(0, 1000)
    expect(queue()).toEqual([])
  })

  it('waits for the store for a minute at most, with each purchase anew, and delivers later ones too', () => {
    ChannelFun.openPay(1001, 6, 55)
    client.ports.clock.advance(40_000)
    LumoIOSMain.onPayResult(2, '', '', 55)
    ChannelFun.openPay(1001, 6, 56)
    // 80 seconds after the first purchase but only 40 after the second. A timer left over from the
    // first would have ended the wait already.
    client.ports.clock.advance(40_000)
    expect(ChannelFun.isPaying?.()).toBe(true)
    client.ports.clock.advance(20_000)
    expect(ChannelFun.isPaying?.()).toBe(false)
    // The wait is over, yet a late report must still be queued and sent.
    LumoIOSMain.onPayResult(0, '', 't7', 56)
    answer(0, 1000)
  })

  it('delivers a purchase once, also if the store reports it again before the login', () => {
    LumoIOSMain.onPayResult(0, '', 't4', 58)
    // Drops the request unanswered, so purchase 58 stays queued and marked as being sent.
    requests.pop()
    const { userInfo } = GlobalValue
    // Without a user the queue's owner is unknown, so reports are only held in memory until the
    // login.
    Object.assign(GlobalValue, { userInfo: undefined })
    for (const [id, buyID] of [
      ['t4', 58],
      ['t5', 59],
    ] as const)
      LumoIOSMain.onPayResult(0, '', id, buyID)
    GlobalValue.userInfo = userInfo
    ChannelFun.onAuthResult?.()
    // The login merges the held reports: t4 with 58 is known and skipped, t5 with 59 is appended.
    expect(queue()).toEqual([58, 59])
    answer(0, 1000)
    answer(0, 1000)
    expect([queue(), requests]).toEqual([[], []])
  })

  it('asks again after a lost connection, and leaves the purchase in the store until the server has answered', () => {
    LumoIOSMain.onPayResult(0, '', 't6', 60)
    host.take('ZKIOSPlugin')
    // A lost reply counts as no retry and sends no paySucc, so the store keeps the purchase. The
    // request goes out again after 5 seconds.
    answer(LOST, 5000)
    expect([queue(), host.take('ZKIOSPlugin')]).toEqual([[60], []])
    answer(0, 1000)
    expect([queue(), host.take('ZKIOSPlugin')]).toEqual([[], ['paySucc()']])
  })

  it.each([
    [2, 6],
    [1, 1],
  ])('gives up with code %i after %i answers, and says whom to ask', async (code, times) => {
    LumoIOSMain.onPayResult(0, '', 't3', 57)
    for (let i = 0; i < times; i++) {
      expect(queue()).toEqual([57])
      answer(code, 5000)
    }
    // paySucc is called for each answer except a refusal, so six times with code 2 and not at all
    // with code 1.
    expect([queue(), requests, host.take('ZKIOSPlugin').length]).toEqual([[], [], code === 1 ? 0 : times])
    await client.tester.reads('一键复制')
    await client.tester.tap('sureBtn')
    expect(host.take('ZKIOSPlugin')).toEqual([`CopyToClipboard:(${settings.customerService})`])
    await client.tester.until(() => !client.tester.sees('sureBtn'))
  })
})

it('reads the player from the address of the partner’s page, and calls the page for everything else', () => {
  // The empty record stands for a binding that failed, which has to reach the callback as code 1
  // with a message.
  const page = { openPay: vi.fn(), roleLogin: vi.fn(), bindingPhone: (answer: (record: object) => void) => answer({}) }
  globals.publish('H5API', page)
  use(KestH5Main, 'browser')
  ChannelFun.authAccount(loggedIn)
  expect(ChannelFun.connectorEntryParam).toMatchObject({ uid: '42', name: '灯 火', ext: client.ports.page?.search, appName: 'h5' })
  ChannelFun.onAuthResult?.()
  ChannelFun.openPay(1001, 6, 55)
  ChannelFun.bindPhone?.(loggedIn)
  expect([page.roleLogin.mock.calls, page.openPay.mock.calls]).toEqual([[[0, 0, 1, '', 1, 0]], [[6, '55', 0, '1001_55']]])
  // The same spy serves as callback for the login and for the phone binding, in that order.
  expect(loggedIn.mock.calls).toEqual([[true], [1, '绑定失败']])
})

it('ends the game for the game box’s code 24, and shows an alert for an unexpected logout', async () => {
  use(LumoMain, 'android')
  ChannelFun.authAccount(loggedIn)
  // The code only counts while a login request is open; otherwise onLoginFailed returns before it
  // reaches the exit.
  LumoMain.onLoginFailed(24)
  expect(host.take('engine')).toEqual(['exit()'])
  // It answers a logout after which the game has restarted.
  LumoMain.onLogout(false)
  expect(notes).toEqual([])
  const logIn = () => {
    ChannelFun.authAccount(loggedIn)
    LumoMain.onLoginSucceed('id', 'name', 'data')
  }
  logIn()
  // This sets the flag that marks the SDK's next report as expected, although it passes false. So
  // the player sees no alert, and the logout is announced once.
  ChannelFun.logout()
  LumoMain.onLogout(false)
  expect(notes.splice(0)).toEqual([MainNotes.USER_LOGOUT])
  logIn()
  // The previous report has reset the flag, so this one is unexpected and opens the alert.
  LumoMain.onLogout(false)
  GameTextTipsMgr.getInstance().clearAllAlert()
  // Neither clearing the alerts nor a new one may replace the message. Alerts stay suppressed in
  // the shared client afterwards, so tests that need them have to come earlier.
  GameTextTipsMgr.getInstance().createAlert('连接断开')
  await client.tester.reads('你的账号已在异地登录')
  // The session ends only when the player confirms, so no logout has been announced yet.
  expect([client.tester.words().includes('连接断开'), notes]).toEqual([false, []])
  await client.tester.tap('sureBtn')
  expect(notes).toEqual([MainNotes.USER_LOGOUT])
})
