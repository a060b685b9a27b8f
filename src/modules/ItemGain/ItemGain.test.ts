/*
 * Runs the reward screen inside one lobby that all the tests share, so every test has to leave the
 * screen closed for the next one. Rewards are granted on the server side, and the tests then watch
 * what arrives on the client through the tester and ModuleMgr. The waits matter, because cards
 * turn over and the closing hint comes up on timers.
 */
import { afterAll, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { ItemType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import type { FuiList } from '#platform/ui/FuiList'
import { grant } from '#server/belongings'
import { rows } from '#server/tables'

const { tester, server, player, serverLog, errors, close } = await enterLobby()
afterAll(close)

it('ignores taps in its first second; a tap on a reward does not close it', async () => {
  grant(player, { money: 800, itemList: [{ id: 801, amount: 2 }] }, server.game)
  await tester.until(() => tester.sees('ItemGainUI/itemContainer'))
  const { children: cards } = ModuleMgr.getOpenedModule('ItemGain')!.mainWin!.getChildRecursive<FuiList>('itemList')
  const places = () => cards.map((card) => card.localToGlobal().x)
  const first = places()
  // This tap falls into the time when the window still ignores taps. If it closed the screen, the
  // hint awaited next would never come up.
  await tester.tap('ItemGainUI/bgCom')
  await tester.reads('点击空白处关闭')
  // The second reward has turned over meanwhile, and hasn't moved the first.
  expect(places()).toEqual(first)
  await tester.tap('ItemGainUI/itemContainer')
  await tester.wait(500)
  expect((await takeRewards(tester)).sort()).toEqual(['纱布×2', '铜钱×800'])
  expect(tester.sees('ItemGainUI')).toBe(false)
})

it('if the only reward is a gift, it can be sent at once', async () => {
  // The mock answers in place of the real call, so the gift isn't used up and only the argument is
  // checked.
  const used = vi.spyOn(MVCMgr.itemProxy, 'useItem').mockResolvedValue()
  grant(player, { itemList: [{ id: 101, amount: 1 }] }, server.game)
  await tester.reads('点击空白处关闭')
  await tester.tap('giveBtn')
  await tester.until(() => !ModuleMgr.moduleIsOpen('ItemGain'))
  expect(used.mock.calls).toMatchObject([[{ id: 101 }]])
})

it('further rewards stay away from a match that begins to load', async () => {
  const goods = rows('item').filter(({ type }) => type === ItemType.EQUIP)
  // One screen takes nine rewards, as the last test shows, so the tenth is still waiting when the
  // first screen closes.
  grant(player, { itemList: goods.slice(0, 10).map(({ id }) => ({ id, amount: 1 })) }, server.game)
  await tester.until(() => ModuleMgr.moduleIsOpen('ItemGain'))
  // The flag is up only while the module closes. The wait below gives a postponed second screen
  // time to appear, which would fail the test.
  GlobalValue.battleLoadFlag.add('BattleLoadModule')
  ModuleMgr.closeModule('ItemGain')
  GlobalValue.battleLoadFlag.clear()
  await tester.wait(500)
  expect([ModuleMgr.moduleIsOpen('ItemGain'), tester.sees('ItemGainUI')]).toEqual([false, false])
})

it('shows twenty rewards on three screens', async () => {
  ModuleMgr.disposeModule('ItemGain')
  const goods = rows('item').filter(({ type }) => type === ItemType.EQUIP)
  grant(player, { itemList: goods.slice(0, 20).map(({ id }) => ({ id, amount: 1 })) }, server.game)
  const screens = [await takeRewards(tester), await takeRewards(tester), await takeRewards(tester)]
  expect(screens.map((shown) => shown.length)).toEqual([9, 9, 2])
  expect([ModuleMgr.moduleIsOpen('ItemGain'), serverLog, errors]).toEqual([false, [], []])
})
