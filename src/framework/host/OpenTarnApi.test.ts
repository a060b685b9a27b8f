/*
 * Runs the client's calls to the phone's app against a fake host and a fake device, without a
 * phone or a browser. Each test picks a place with `runIn`, which changes the facts of the shared
 * ports, and scripts the host's replies with `host.answer`. Replies from the app are played by
 * calling the static members directly, as the app would. `host.take` then gives the calls that
 * have reached a target. Ports, host and api are shared by the tests, so recorded calls and facts
 * last from one test to the next.
 */
import { beforeAll, expect, it, vi } from 'vitest'
import { ForceNetType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi as api } from '#framework/host/OpenTarnApi'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { clearAllAlert } from '#framework/ui/alerts'
import { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { startUi } from '#framework/ui/testing'
import type { UserInfo } from '#models/vo/UserInfo'
import { CMD } from '#net/CMD'
import { FakeHost } from '#platform/headless/FakeHost'
import type { HeadlessPorts } from '#platform/headless/index'
import type { DeviceFacts } from '#platform/ports'
import { NetworkType } from '#platform/ports'
import { globals } from '#platform/util/globals'
import { CommConfig } from '#tables/readers/CommConfig'

const host = new FakeHost()
// Null stands for an app that returns nothing. Tests answer single methods by name where they need
// a value.
for (const target of ['AppActivity', 'NetUtils', 'ZKIOSPlugin', 'engine']) host.answer(target, '*', null)
let ports: HeadlessPorts

/**
 * A browser keeps `os: 'android'`, so that a check of the system alone would take it for the app.
 * `more` is applied last and can override these facts.
 */
function runIn(place: 'android' | 'ios' | 'browser', more: Partial<DeviceFacts> = {}): void {
  const isNative = place !== 'browser'
  Object.assign(ports.facts, { isNative, isMobile: isNative, os: isNative ? place : 'android', networkType: () => NetworkType.WWAN }, more)
}

beforeAll(async () => {
  ports = await startUi({ host })
  GlobalValue.userInfo = { userID: '42' } as UserInfo
})

// The empty list from `host.take` shows that a browser doesn't even try to call the app. On
// Android the same fixed values must come from null replies and from '<html>', which can't be
// parsed.
it('has fixed values for browsers, even on a phone, and for apps that return nothing or something invalid', () => {
  runIn('browser')
  const facts = () => [api.getAppVersion(), api.getPackageName(), api.getMemoryInfo(), api.getBatteryStatusInfo(), api.isEmulator()]
  const fixed = [{ code: 1, name: '1.0' }, '', undefined, undefined, 0]
  expect(facts()).toEqual(fixed)
  expect([api.getExternalFilesDir(), api.checkPermission('any'), host.take('AppActivity')]).toEqual(['/sdcard', true, []])
  runIn('android')
  host.answer('AppActivity', 'getMemoryInfo', '<html>')
  expect(facts()).toEqual(fixed)
  expect(api.getEquipmentInfo()).toEqual({ PRODUCT: '', MODEL: '' })
})

// The code "12" and the level "80" arrive as text and must come out as the numbers 12 and 80.
it('converts an iPhone’s texts into numbers', () => {
  runIn('ios')
  host.answer('ZKIOSPlugin', 'getVersionInfo', '{"code":"12","name":"1.2"}').answer('ZKIOSPlugin', 'getBatteryStatusInfo', '{"level":"80","scale":100}')
  host.answer('ZKIOSPlugin', 'getTotalMemorySize', 2 ** 32).answer('ZKIOSPlugin', 'getDeviceVersion', 'X')
  expect([api.getAppVersion().code, api.getBatteryStatusInfo()?.level, api.getMemoryInfo()]).toEqual([12, 80, { totalMem: 2 ** 32 }])
  expect(api.getEquipmentInfo()).toEqual({ PRODUCT: 'X', MODEL: 'X', BRAND: 'apple' })
})

// Both rows have the name 'Store'; only the package id differs. The name alone must not mark a
// device as an emulator.
it.each([
  ['emu.store', 1],
  ['another.store', 0],
])('knows an emulator by name and id together: %s', (id, flag) => {
  runIn('android')
  vi.spyOn(CommConfig.inst, 'getTypeData').mockReturnValue({ list: [['Store', 'emu.store']] } as never)
  host.answer('AppActivity', 'getAppPackages', JSON.stringify([{ name: 'Store', package: id }]))
  expect(api.isEmulator()).toBe(flag)
})

// Code 7 belongs to no request and is ignored. Code 1000 answers the latest request, 'place', with
// true; 'microphone' is looked up, and the host's null reply counts as false.
// `requestPermissioning` holds for 1000 ms: still true after 990, false after 1010.
it('calls back all who have requested a permission, and counts as asking for a second longer', () => {
  runIn('android')
  const answers: string[] = []
  for (const name of ['microphone', 'place']) api.requestPermission(name, (granted) => answers.push(`${name} ${granted}`))
  api.onRequestPermissionsResult(7, true)
  expect(answers).toEqual([])
  api.onRequestPermissionsResult(1000, true)
  ports.clock.advance(990)
  expect([answers, api.requestPermissioning]).toEqual([['microphone false', 'place true'], true])
  ports.clock.advance(20)
  expect(api.requestPermissioning).toBe(false)
})

// The host says '5G' in all rows, but the name comes out only for Android on mobile data. The
// device's facts decide about no network and Wi-Fi, and a phone's browser goes by its connection
// or, without one, by the user agent.
it.each<[string, Parameters<typeof runIn>, object]>([
  ['noNet', ['android', { networkType: () => NetworkType.NONE }], {}],
  ['wifi', ['ios', { networkType: () => NetworkType.LAN }], {}],
  ['5G', ['android'], {}],
  ['pc', ['browser'], {}],
  ['2G', ['browser', { isMobile: true }], { connection: { effectiveType: 'slow-2g' } }],
  ['3G', ['browser', { isMobile: true }], { connection: null, userAgent: 'Chat/8 NetType/3GNET Language/zh' }],
  ['Unknown', ['browser', { isMobile: true }], { connection: null, userAgent: 'Plain' }],
])('names the network %s', (name, place, page) => {
  runIn(...place)
  Object.assign(ports.page!, page)
  host.answer('NetUtils', 'getNetworkState', '5G')
  expect(api.getNetworkType()).toBe(name)
})

// With version code 4 the app returns the time at once, 31.5. From code 5 on it gets a number with
// each request, here 1 and 2, and the iPhone's requests go on with 3 and 4. Replies arrive as 4,
// 3, 2, 1, and the unknown 77 is ignored, yet each promise gets its own: 10, 20, the pair, and
// undefined for the empty text.
it('pings each host’s way and matches answers in any order', async () => {
  runIn('android')
  host.answer('AppActivity', 'getVersion', '{"code":4}').answer('AppActivity', 'ping', 31.5)
  expect(await api.pingAsync('old')).toBe(31.5)
  host.answer('AppActivity', 'getVersion', '{"code":5}')
  const pings = [api.pingAsync('a', 3), api.pingAsync('b')]
  expect(host.take('AppActivity').filter((call) => call.startsWith('pingAsync'))).toEqual(['pingAsync(a, 1, 1)', 'pingAsync(b, 1, 2)'])
  runIn('ios')
  pings.push(api.pingAsync('c', 2), api.pingAsync('d', 2))
  api.iosPing('', 4)
  api.iosPing('[8,-1]', 3)
  api.onPing(20, 2)
  api.onPing(99, 77)
  api.onPing(10, 1)
  expect(await Promise.all(pings)).toEqual([10, 20, [8, -1], undefined])
})

it('changes the forced network path only when the app confirms it, and then opens the battle’s second connection', () => {
  runIn('android')
  // Drops the calls that earlier tests have left, so that the list below holds only this test's.
  host.take('NetUtils')
  // The first confirmation finds the battle disconnected and opens nothing; the second finds it
  // connected and opens one connection.
  const isConnected = vi.fn().mockReturnValueOnce(false).mockReturnValue(true)
  const battle = { isConnected, createMustScoket: vi.fn() }
  CMD.instance.setBattlePomelo(battle as never)
  api.restforceSendRequest()
  api.forceSendRequestNet(ForceNetType.wwan)
  expect(api.curForceNetType).toBe(ForceNetType.none)
  api.forceSendRequestNetCB(ForceNetType.wwan)
  expect(battle.createMustScoket).not.toHaveBeenCalled()
  api.forceSendRequestNetCB(ForceNetType.wwan)
  // This path is already in force, so the app isn't called again. That is why the list has two
  // calls although four were tried.
  api.forceSendRequestNet(ForceNetType.wwan)
  api.restforceSendRequest()
  api.unregisterNetworkCallback()
  expect(host.take('NetUtils')).toEqual(['forceSendRequestNet(wwan)', 'restforceSendRequest()'])
  expect([battle.createMustScoket.mock.calls.length, api.curForceNetType]).toEqual([1, ForceNetType.none])
})

// Without a published `H5API` the page's address is copied. With it, `shareGame` gets the encoded
// user id, and the callback has its true once 3000 ms have passed. In an app the picture goes to
// the 'CommShare' panel together with the callback.
it('shares a picture through the page or through the panel', () => {
  const shareGame = vi.fn()
  const cb = vi.fn()
  const open = vi.spyOn(ModuleMgr, 'openModule').mockReturnValue()
  runIn('browser', { os: 'other' })
  api.shareImage('win', 'data:')
  expect(ports.page!.copied).toBe(ports.page!.address)
  globals.publish('H5API', { shareGame })
  api.shareImage('win', 'data:', cb)
  ports.clock.advance(3000)
  expect([shareGame.mock.calls, cb.mock.calls]).toEqual([[['userid%3D42']], [[true]]])
  runIn('ios')
  api.shareImage('win', '/a.png', cb)
  expect(open).toHaveBeenCalledWith('CommShare', false, { shareType: 2, param: { title: 'win', imgPath: '/a.png', cb } })
})

// The second call finds the first window still open. Once the alerts are cleared a new one may
// appear, and its confirm button opens the forum.
it('shows only one warning at a time about a browser without voice', () => {
  runIn('browser')
  const alerts = () => MyLayerMgr.instance.windowLayer.children.filter((one) => one instanceof MyAlertWindow)
  api.webUserMedia()
  api.webUserMedia()
  expect(alerts()).toHaveLength(1)
  clearAllAlert()
  api.webUserMedia()
  alerts()[0].buttonTrigger('sureBtn')
  expect(ports.page?.opened[0]).toContain('forum')
})
