import { afterAll, afterEach, expect, it, vi } from 'vitest'
import { ItemId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { addItem, amountHeld, takeItems, updateUser } from '#server/belongings'
import { waitText } from '#tables/readers/BoxConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { ShareADConfig } from '#tables/readers/ShareADConfig'
import type { listOf } from '#widgets/features/items/testing'
import { cutDuring, enterSeasoned } from '#widgets/features/items/testing'

const client = await enterSeasoned()
const { tester, server, player, ports } = client
const { game } = server
const tickets = () => amountHeld(player, ItemId.BOX_TICKET)

const slots = () => ModuleMgr.getOpenedModule('Box')!.relatedViewMap.get('Box保险界面')!.getChildRecursive<ReturnType<typeof listOf>>('lstBox').children

async function tapSlot(index: number): Promise<void> {
  slots()[index].name = `place${index}`
  await tester.tap(`place${index}`)
}

afterEach(() => expect([client.serverLog.splice(0), client.errors.splice(0)]).toEqual([[], []]))
afterAll(() => client.close())

it('opens a ready box once, however often it is tapped', async () => {
  await tester.tap('btnBox')
  await tester.reads('立即打开')
  expect(tester.words()).toMatch(/01:59:\d\d[\s\S]*8小时/)
  game.faults.add({ at: 'WispwoldArea.boxHandler.openBox', delay: 2000 })
  await tapSlot(0)
  await tapSlot(0)
  await tester.tap('comBg')
  expect(await takeRewards(tester)).toHaveLength(2)
  expect([Object.keys(GlobalValue.userInfo.boxList), tester.sees('btnJump'), tester.words().includes('宝箱不存在')]).toEqual([['2', '3'], false, false])
  // Packages may show this field on vacant slots, too.
  const times = slots().map((slot) => (slot as FuiComponent).getChild('labText').text)
  expect(times).toEqual([expect.stringMatching(/^01:59/), '8小时', '', ''])
})

it('a locked box waits for the other; tickets go first and jade pays the rest, after a refusal too', async () => {
  const { smoney } = player.userInfo
  await tapSlot(1)
  await tester.reads('另一个宝箱正在解锁中')
  expect([tester.textOf('btnBuyUnlock'), tester.sees('btnUnlock'), tickets()]).toEqual(['8', false, 5])
  takeItems(player, ItemId.BOX_TICKET, 5, game)
  await tester.until(() => tester.textOf('btnBuyUnlock') !== '8')
  addItem(player, ItemId.BOX_TICKET, 5, game)
  await tester.until(() => tester.textOf('btnBuyUnlock') === '8')
  game.faults.add({ at: 'WispwoldArea.playerHandler.multiplePay', reply: { code: 1, errMsg: '稍后再试' } })
  ports.storage.setItem('openBoxJump', '0')
  // No card is drawn for this quality.
  ItemConfig.inst.getTypeData(ItemId.MONEY)!.quality = 6
  for (const outcome of ['稍后再试', '剩余']) {
    await tester.tap('btnBuyUnlock')
    await tester.reads('是否补充消费36青玉')
    await tester.tap('sureBtn')
    await tester.reads(outcome)
    await tester.until(() => !tester.sees('sureBtn'))
  }
  for (const left of ['2', '1']) {
    await tester.until(() => tester.textOf('labRemainCount') === left)
    await tester.tap('comBox')
  }
  await takeRewards(tester)
  expect([tickets(), player.userInfo.smoney, tester.sees('btnBuyUnlock'), tester.sees('btnBack')]).toEqual([0, smoney - 36, false, true])
})

it('an unlock counts down and ends without a word from the server', async () => {
  takeItems(player, ItemId.BOX_TICKET, tickets(), game)
  updateUser(player, { boxList: { 4: { id: 2, pos: 4, cd: 3, cTime: game.seconds } } }, game)
  await tester.reads('开始解锁')
  await tapSlot(0)
  await tester.tap('btnUnlock')
  await tester.reads('宝箱正在解锁中')
  await tester.until(() => !tester.sees('btnUnlock'))
  await tapSlot(0)
  await tester.reads('已解锁')
  await tester.tap('comContent2/btnOpen')
  await tester.tap('btnJump')
  await takeRewards(tester)
  await tester.tap('btnBack')
  await tester.until(() => !ModuleMgr.moduleIsOpen('Box'))
})

it('after a cut the window shows the unlock that has begun, and leaves with the box that was paid for', async () => {
  updateUser(player, { boxList: { 1: { id: 2, pos: 1, cd: 10_800, cTime: game.seconds } } }, game)
  await tester.tap('btnBox')
  await tester.reads('开始解锁')
  await tapSlot(0)
  await cutDuring(client, 'boxHandler.unlockBox', () => tester.tap('btnUnlock'))
  expect([tester.sees('btnUnlock'), tester.textOf('labTime')]).toEqual([false, expect.stringMatching(/^02:59:/)])
  const left = player.userInfo.smoney - Number(tester.textOf('btnBuyUnlock'))
  await cutDuring(client, 'playerHandler.multiplePay', () => tester.tap('btnBuyUnlock'))
  expect([tester.sees('btnBuyUnlock'), GlobalValue.userInfo.boxList, GlobalValue.userInfo.smoney]).toEqual([false, {}, left])
  await tester.tap('btnBack')
  await tester.until(() => !ModuleMgr.moduleIsOpen('Box'))
})

it('of two ready boxes that are tapped at once it opens one, so that no rewards go by unseen', async () => {
  updateUser(player, { boxList: { 1: { id: 2, pos: 1, cd: 0, cTime: 1 }, 2: { id: 2, pos: 2, cd: 0, cTime: 2 } } }, game)
  // The screen takes no taps while the lobby's notices are loaded.
  await tester.wait(100)
  await tester.tap('btnBox')
  await tester.until(() => tester.sees('btnBack'))
  game.faults.add({ at: 'WispwoldArea.boxHandler.openBox', delay: 2000 })
  for (const slot of [0, 1]) await tapSlot(slot)
  await tester.until(() => tester.sees('btnJump'))
  await tester.wait(400)
  expect(Object.keys(player.userInfo.boxList)).toEqual(['2'])
  await tester.tap('comBg')
  await takeRewards(tester)
  updateUser(player, { boxList: {} }, game)
  await tester.tap('btnBack')
  await tester.until(() => !ModuleMgr.moduleIsOpen('Box'))
})

it('tickets that are being spent on one box do not count for the next', async () => {
  const waiting = (pos: number) => ({ id: 2, pos, cd: 10_800, cTime: 0 })
  updateUser(player, { boxList: { 1: waiting(1), 2: waiting(2) } }, game)
  takeItems(player, ItemId.BOX_TICKET, tickets(), game)
  addItem(player, ItemId.BOX_TICKET, 3, game)
  await tester.wait(500)
  await tester.tap('btnBox')
  await tester.until(() => tester.sees('btnBack'))
  const { smoney } = player.userInfo
  game.faults.add({ at: 'WispwoldArea.playerHandler.multiplePay', delay: 3000 })
  for (const slot of [0, 1]) {
    await tapSlot(slot)
    await tester.tap('btnBuyUnlock')
    await tester.tap('宝箱界面/btnClose')
    await tester.until(() => !tester.sees('btnBuyUnlock'))
  }
  await tester.wait(8000)
  expect(smoney - player.userInfo.smoney).toBe(0)
})

it('the notice of full slots remembers its tick, leads to the upgrade, and lets the player go on', async () => {
  const cb = vi.fn()
  ModuleMgr.disposeModule('Box')
  ShareADConfig.inst.getTypeData(2)!.dayLimit = 1
  updateUser(player, { dayShareAd: { 2: { cnt: 0 } }, boxList: { 1: { id: 1, pos: 1, cd: 3600, cTime: 0 } } }, game)
  await tester.wait(100)
  ModuleMgr.openModule('Box', true, { type: 1, cb })
  await tester.tap('btnNoPrompt')
  expect(Number(ports.storage.getItem(`boxLimitNoPrompt${player.userID}`))).toBeCloseTo(ports.clock.wall(), -3)
  await tester.tap('btnOpen')
  await tester.reads('铜钱 150~300')
  expect(tester.textOf('btnUnlock')).toBe('60分钟')
  await tester.tap('宝箱升级/btnClose')
  await tester.until(() => !tester.sees('btnUnlock'))
  await tester.tap('btnContinue')
  expect([cb.mock.calls.length, ModuleMgr.moduleIsOpen('Box')]).toEqual([1, false])
})

it('says so when the box is not there', async () => {
  ModuleMgr.openModule('Box', true, { pos: 3 })
  await tester.reads('箱子3不存在')
  expect(ModuleMgr.moduleIsOpen('Box')).toBe(false)
})

it('a beginner can close the window of each box but one that is ready', async () => {
  vi.spyOn(GlobalValue.userInfo, 'isNewPlayer').mockReturnValue(true)
  const unlocking = { id: 2, pos: 1, cd: 10_800, time: game.seconds + 10_800, cTime: 0 }
  updateUser(player, { boxList: { 1: unlocking, 2: { id: 2, pos: 2, cd: 10_800, cTime: 1 }, 3: { id: 2, pos: 3, cd: 0, cTime: 2 } } }, game)
  await tester.wait(100)
  for (const pos of [1, 2, 3]) {
    ModuleMgr.openModule('Box', true, { pos })
    await tester.tap('btnClose')
    await tester.wait(500)
    expect(ModuleMgr.moduleIsOpen('Box')).toBe(pos === 3)
  }
})

it.each([
  [3540, '59分钟'],
  [3541, '1小时'],
  [7199, '2小时'],
])('%i seconds read %s', (seconds, text) => expect(waitText(seconds)).toBe(text))
