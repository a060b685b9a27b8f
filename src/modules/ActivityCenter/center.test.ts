import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { ActivityModuleType, IconAreaType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import { announceVersion } from '#server/announcement'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { closeCenter, openCenter, openTab, showsFinger, tabsWithDots } from '#widgets/features/activity/testing'

let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  client = await enterLobby({ server: { guest: 'seasoned' } })
})
afterEach(() => expect([client.serverLog, client.errors]).toEqual([[], []]))
afterAll(() => client.close())

const openPages = () => ActivityConfig.inst.dicList.filter(({ moduleName }) => ModuleMgr.moduleIsOpen(moduleName)).map(({ id }) => id)

it('opens on the page that is asked for and loads no other; the dot goes with the visit, and each reward comes once', async () => {
  const { tester, player } = client
  ModuleMgr.openModule(UIDefine.ActivityCenter, true, { gotoPage: UIDefine.OfficialAccount })
  await tester.reads('关注官方公众号')
  expect([openPages(), tabsWithDots()]).toEqual([[], expect.arrayContaining([3])])
  await openTab(client, 3)
  expect([openPages(), ModuleMgr.moduleIsOpen(UIDefine.OfficialAccount), showsFinger()]).toEqual([[3], false, true])
  expect(tabsWithDots()).not.toContain(3)
  const { smoney } = player.userInfo
  await tester.tap('$claimable')
  expect(await takeRewards(tester)).toEqual(['铜钱×1000', '中级经验书×1'])
  await tester.tap('btnOneKey')
  await takeRewards(tester)
  expect([player.userInfo.smoney - smoney, tester.sees('$claimable'), tester.sees('btnOneKey'), showsFinger()]).toEqual([220, false, false, false])
  ActivityHandler.instance.getReward(3, { flag: 4 })
  await tester.reads('奖励已领取')
  await openTab(client, UIDefine.OfficialAccount)
  expect(tabsWithDots()).not.toContain(3)
})

it('shows every announcement before it counts as read', async () => {
  const { tester, player, server } = client
  expect(MVCMgr.activityProxy.isShowAnnouncementTip).toBe(true)
  expect(tester.sees('lstActivityTopTip')).toBe(false)
  await tester.tap('lstActivityBottomTip')
  await tester.until(() => tester.sees('lstActivityTopTip'))
  await openTab(client, UIDefine.Announcement)
  await tester.reads('萤谷灯会，欢迎你来')
  await tester.until(() => !MVCMgr.activityProxy.isShowAnnouncementTip)
  await openTab(client, 3)
  announceVersion(player, server.game, { title: '', info: '今晚维护', imgRes: '', isRead: 0 })
  await tester.until(() => MVCMgr.activityProxy.isShowAnnouncementTip)
  await openTab(client, UIDefine.Announcement)
  await tester.until(() => !MVCMgr.activityProxy.isShowAnnouncementTip)
  expect([tester.textOf('lblContent'), tester.sees('imageCont')]).toEqual(['今晚维护', false])
})

it('stays usable while a page is missing, late or closed by somebody else', async () => {
  const { tester, ports } = client
  const row = ActivityConfig.inst.getTypeData(3)!
  row.moduleName = 'Nowhere'
  await tester.tap('tab3')
  await tester.reads('功能暂未开启')
  await tester.reads('这一页还没有打开')

  row.moduleName = UIDefine.Activity3
  ModuleMgr.disposeModule(UIDefine.Activity3)
  const readBytes = ports.assets.readBytes.bind(ports.assets)
  const slowLine = vi
    .spyOn(ports.assets, 'readBytes')
    .mockImplementation((url) => new Promise((done) => ports.clock.setTimer(() => done(readBytes(url)), 20_000)))
  await tester.tap('tab3')
  await tester.reads('正在点灯')
  await tester.tap('winFrame/btnBack')
  await tester.reads('这一页还没有打开')
  expect([ModuleMgr.moduleIsOpen(UIDefine.ActivityCenter), tester.words().includes('正在点灯')]).toEqual([true, false])
  await tester.reads('升角色，打对局')
  expect(tester.words()).not.toContain('这一页还没有打开')
  slowLine.mockRestore()

  ModuleMgr.disposeModule(UIDefine.Activity3)
  await openTab(client, 3)
  await tester.reads('升角色，打对局')
})

it('another tab can be chosen while a page loads, which then never comes', async () => {
  const { tester, ports } = client
  ModuleMgr.disposeModule(UIDefine.Activity3)
  const readBytes = ports.assets.readBytes.bind(ports.assets)
  const slowLine = vi
    .spyOn(ports.assets, 'readBytes')
    .mockImplementation((url) => new Promise((done) => ports.clock.setTimer(() => done(readBytes(url)), 5000)))
  await tester.tap('tab3')
  await tester.reads('正在点灯')
  await tester.tap(`lstTop/${UIDefine.OfficialAccount}`)
  await tester.reads('关注官方公众号')
  await tester.wait(20_000)
  expect([openPages(), tester.words().includes('正在点灯'), tester.words().includes('关注官方公众号')]).toEqual([[], false, true])
  slowLine.mockRestore()
})

it('lets the last of two quick starts win, and comes back after its disposal', async () => {
  const { tester } = client
  ModuleMgr.openModule(UIDefine.ActivityCenter, true, { gotoPage: UIDefine.Announcement })
  await tester.wait(80)
  ActivityMgr.openActivity(3)
  await openCenter(client)
  expect([openPages(), ModuleMgr.moduleIsOpen(UIDefine.Announcement)]).toEqual([[3], false])
  await closeCenter(client)
  expect(openPages()).toEqual([])
  ModuleMgr.disposeModule(UIDefine.ActivityCenter)
  await openCenter(client, ActivityModuleType.DISCOUNT_CENTER)
  expect([tester.sees('tab24'), tester.sees('tab3')]).toEqual([true, false])

  // Of its offers only one was looked at.
  const dot = () => tester.textOf('ActivityCenter2IconMediator/RedDotCom')
  expect(dot()).toBe('0')
  await closeCenter(client)
  await tester.until(() => dot() === '1')
})

it.each([
  [36, true],
  [45, false],
])('a visit to activity %i without a record counts as seen: %s', async (id, isTold) => {
  const records = MVCMgr.activityProxy.userActivityData as Record<number, unknown>
  const record = records[id]
  const told = vi.spyOn(ActivityHandler.instance, 'clearNewActivityFlag')
  delete records[id]
  await openTab(client, id)
  expect(told.mock.calls).toEqual(isTold ? [[id]] : [])
  records[id] = record
  told.mockRestore()
})

it.each([18, 19, 22, 29, 30, 33, 34, 39])('the icon of activity %i, given a place, leads to a center', async (id) => {
  const { tester } = client
  const row = ActivityConfig.inst.getTypeData(id)!
  const icon = `${row.moduleName}IconMediator`
  await closeCenter(client)
  Object.assign(row, { iconUrlData: { url: 'daily' }, iconPosData: { area: IconAreaType.LEFT, index: 0 } })
  ActivityMgr.loadActivityIcon(id)
  LocalStorageMgr.instance.setLocalStorage('activity33Rule', '3')
  await tester.tap(icon)
  await tester.until(() => openPages().length > 0)
  expect(openPages()).toEqual([id === 39 ? 24 : id])
  ActivityMgr.removeActivityIcon(id)
})

it('a claim that is lost with the connection can be made again', async () => {
  const { tester, server, player } = client
  await openTab(client, 35)
  server.game.faults.add({ at: 'WispwoldArea.activityHandler.doActivity', reply: { code: 0 }, drop: true })
  const { money } = player.userInfo
  await tester.tap('btnGet')
  await tester.until(() => !server.game.isOnline(player))
  await tester.until(() => server.game.isOnline(player))
  await tester.wait(3000)
  await openTab(client, 35)
  await tester.tap('btnGet')
  await takeRewards(tester)
  expect(player.userInfo.money - money).toBe(2000)
})
