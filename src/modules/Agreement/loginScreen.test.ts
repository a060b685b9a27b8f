/*
 * Drives the login screen without a real device, with fake storage, page, clock and native host.
 * Each test starts from atLoginScreen with its own facts, then taps components by name and waits
 * for words or conditions. The steps within a test build on each other, since they share storage
 * and login state.
 */
import { expect, it } from 'vitest'
import { atLoginScreen } from '#app/session/testing'
import { FakeHost } from '#platform/headless/FakeHost'
import { FakePage } from '#platform/headless/FakePage'

it('greets the first run with the privacy policy, and sends nothing without consent', async () => {
  // The stored 0 makes the privacy policy open by itself.
  const { tester, ports, asked, ChannelFun, errors } = await atLoginScreen({ storage: { loginTime: '0' } })
  const events: string[] = []
  ChannelFun.vqStatLogCustomEvent = (event) => void events.push(event)
  const shownText = () => [...ports.overlay.pages][0]?.html ?? ''
  const close = async () => {
    await tester.tap('btnCloseWeb')
    expect(ports.overlay.pages.size).toBe(0)
  }
  await tester.until(() => shownText().includes('游戏进度'))
  await close()
  await tester.tap('btnProtocol')
  await tester.until(() => shownText().includes('这份约定'))
  await close()
  // Two pages have been opened by now, but only the policy is expected to log an event.
  expect([events, ports.storage.getItem('loginTime')]).toEqual([['privacy_policy'], '1'])
  await tester.tap('btnPrivacy2')
  await tester.until(() => shownText().includes('<span>1.儿童利益优先原则</span>'))
  await close()

  await tester.tap('comClick')
  await tester.reads('请阅读并勾选同意下方相关协议，即可进入游戏')
  // The refused press must send no request and store no consent.
  expect([tester.sees('gouAniCom'), asked('entry'), ports.storage.getItem('proxyCheck')]).toEqual([true, [], null])
  // The ring points at the box as long as it has no tick.
  for (const isAsked of [false, true, false]) {
    // Three taps on an empty box give ticked, empty, ticked, so the ring is hidden, shown, hidden,
    // and the login below finds a tick.
    await tester.tap('btnCheck')
    expect(tester.sees('gouAniCom')).toBe(isAsked)
  }
  await tester.tap('btnAge')
  await tester.tap('AgeUI/btnOK')
  await tester.until(() => !tester.sees('AgeUI'))
  await tester.tap('comClick')
  await tester.reads('进入游戏')
  expect([tester.sees('gouAniCom'), tester.sees('btnBroadcast'), ports.storage.getItem('proxyCheck'), errors]).toEqual([false, false, '1', []])
})

it('shows a notice once a day if asked to, a new one at once, and any on demand', async () => {
  const { tester, game, ports, pressStart, ChannelFun, Config } = await atLoginScreen({ storage: { proxyCheck: '1' } })
  ChannelFun.switchUser = () => {}
  Config.uid = 'anna'
  const comeAgain = async (notice: string) => {
    game.entrance.notice = notice
    await tester.tap('btnChgAccount')
    await pressStart()
    await tester.reads('进入游戏')
    // Gives a notice that should stay away the time to open; without one there is no text to find.
    await tester.wait(1000)
    return tester.textOf('labText')
  }
  expect(await comeAgain('今晚灯会')).toBe('今晚灯会')
  // Puts off this text until the next midnight of the clock.
  await tester.tap('NoticeUI/btnCheck')
  await tester.tap('btnClose')
  expect(await comeAgain('今晚灯会')).toBeUndefined()
  expect(tester.textOf('labUid')).toBe('UID：anna')
  // The button opens the notice without asking isPutOff, which only the gate's answer does.
  await tester.tap('btnBroadcast')
  await tester.tap('btnClose')
  // This text differs from the stored one, so it opens although the day isn't over.
  expect(await comeAgain('灯会改期')).toBe('灯会改期')
  await tester.tap('btnClose')
  // Moves past the stored midnight. The stored text is still the first notice, so only the time
  // lets it open again.
  ports.clock.spend(24 * 3600_000)
  expect(await comeAgain('今晚灯会')).toBe('今晚灯会')
})

it('turns phones away from the partner’s web platform, and only warns of an old iOS', async () => {
  // The pattern in warnAboutOldIos reads 12 from this, which is below 13.
  const page = Object.assign(new FakePage(), { userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 12_4 like Mac OS X)' })
  const { tester, Config, asked, pressStart } = await atLoginScreen({ page, facts: { os: 'ios', isMobile: true } })
  await tester.reads('继续游戏')
  await tester.tap('sureBtn')
  await tester.until(() => !tester.sees('sureBtn'))
  // Changed only after the set-up has got through, so it is the press that meets the block. That
  // alert has no buttons.
  Config.pid = '3'
  await pressStart()
  await tester.reads('暂不支持手机浏览器体验')
  expect([tester.sees('sureBtn'), asked('entry')]).toEqual([false, []])
})

// Version 8 with 3 GiB may start, but gets the memory tip and loses the module cache. Version 7
// with 4 GiB keeps the cache, but gets the alert that it is too old.
it.for([
  [8, 3, '设备内存较低'],
  [7, 4, '本次测试已结束'],
] as const)('an Android app of version %i with %i GiB reads "%s"', async ([code, gib, words]) => {
  let exits = 0
  const host = new FakeHost()
  for (const target of ['AppActivity', 'NetUtils', 'NotchModule', 'ChannelSDK', 'TXAudio', 'engine']) host.answer(target, '*', null)
  host.answer('AppActivity', 'getVersion', JSON.stringify({ code, name: '1' })).answer('engine', 'exit', () => ++exits)
  host.answer('AppActivity', 'getMemoryInfo', JSON.stringify({ totalMem: gib * 1024 ** 3 }))
  const { tester, Config } = await atLoginScreen({ host, page: null, facts: { isNative: true, isMobile: true, os: 'android' }, firstScene: 'main' })
  await tester.reads(words)
  expect([tester.sees('sureBtn'), Config.useModuleCache]).toEqual([code < 8, gib > 3])
  if (code >= 8) return
  await tester.tap('sureBtn')
  await tester.wait(1000)
  // The app is asked to exit once, and the alert is still there because its buttons don't close
  // it.
  expect([exits, tester.sees('sureBtn')]).toEqual([1, true])
})
