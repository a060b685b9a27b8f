/*
 * Drives the single-window store through a real login to the lobby and checks what appears on
 * screen, what the player then holds and whether popups are released. `open` builds a new store
 * for each test, but the login, the player's data and the mocked random number are shared by all
 * of them. Purchases and draws of one test therefore still count in the next, so the order of the
 * tests matters.
 */
import { afterAll, expect, it, vi } from 'vitest'
import { ItemId, RoleType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { takeRewards } from '#modules/ItemGain/testing'
import { enterAsShopper } from '#modules/Store/testing'
import type { UiPropMap } from '#modules/Store/unopened/panel/UiPropMap'
import type { UiRecommendPanel } from '#modules/Store/unopened/panel/UiRecommendPanel'
import { UiRoleListItemStore } from '#modules/Store/unopened/panel/UiRoleListItemStore'
import { UiRoleStorePanel } from '#modules/Store/unopened/panel/UiRoleStorePanel'
import { storeBus } from '#modules/Store/unopened/storeBus'
import { UiStoreWindow } from '#modules/Store/unopened/UiStoreWindow'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SkillConfig } from '#tables/readers/SkillConfig'
import type { StoreOpenParams } from '#widgets/features/shop/StoreDefine'
import { StoreDefine, StoreEvent } from '#widgets/features/shop/StoreDefine'
import { selectPage } from '#widgets/selectPage'

const { tester, untilGone, held, answer, setUser, queueIsFree } = await enterAsShopper()
const user = GlobalValue.userInfo

// The last prize of the pool, which has no screen of its own.
const random = vi.spyOn(Math, 'random').mockReturnValue(0.99)
afterAll(() => random.mockRestore())

/** Nothing opens it, so the test does, in place of the shop with tabs. */
async function open(params: StoreOpenParams): Promise<UiStoreWindow> {
  // Several tests end with the store still open, so the old module is disposed before another is
  // opened. The regular window has to be up before `mainWin` can be hidden, and the cast at the
  // end relies on the new window having taken its place. `params` reach `onStartUp`, which stores
  // them for the `onOpen` that is called when the window is ready.
  ModuleMgr.disposeModule(UIDefine.Store)
  ModuleMgr.openModule(UIDefine.Store, false, { gotoPage: StorePage.Money })
  await tester.until(() => tester.sees('moduleBox/goodsList'))
  const store = ModuleMgr.getOpenedModule(UIDefine.Store)!
  store.mainWin!.hide()
  store.openModuleWindow(UiStoreWindow, 'SingleWindow', { startArgs: [params], ready: (window) => window.onOpen() })
  await tester.until(() => tester.sees('leftTab'))
  return store.mainWin as UiStoreWindow
}

it('opens every page, by its tab or by an event', async () => {
  await open({ moneyType: 'smoney' })
  // Without a page in the params `onOpen` falls back to the recommendations, where `moneyType`
  // picks the price 680.
  await tester.until(() => tester.words('priceCom').includes('680'))
  for (const [tab, sight] of Object.entries({
    btnHuman: 'goods111',
    btnGhost: 'goods308',
    btnSkin: 'goods10102',
    btnItem: 'goods50001',
    btnBinfen: 'stock5',
  })) {
    await tester.tap(tab)
    await tester.until(() => tester.sees(`panelLoader/${sight}`))
  }
  // These pages are reached over the store bus instead of by a tap. Object keys are strings, so
  // "4" is turned back into the number 4 that `gotoPage` takes.
  for (const [page, sight] of Object.entries({ 4: 'emoney648', 5: 'goods60011', 6: 'goods60001', 9: 'prize1' })) {
    storeBus().dispatchEvent(StoreEvent.GOTO_PAGE, Number(page))
    await tester.until(() => tester.sees(`panelLoader/${sight}`))
  }
  await answer('SingleWindow/btnClose')
  expect(ModuleMgr.moduleIsOpen(UIDefine.Store)).toBe(false)
})

it('a currency that is named before the recommendations are listed chooses the figure then', async () => {
  const window = await open({ gotoPage: StorePage.Money })
  const panel = window.addChild(window.createObject<UiRecommendPanel>('RecommendPanel')!)
  // The order is deliberate: the choice is made while the list is still empty and has to be
  // remembered until `initView` has filled it. That call isn't awaited, so the fixed wait gives it
  // time to finish.
  panel.selectRole('smoney')
  void panel.initView()
  await tester.wait(400)
  expect(panel.getChild<FuiComponent>('priceCom').getChild('txtPrice').text).toBe('680')
})

it('sells goods, and updates its panels after a purchase', async () => {
  // With this entry set beforehand, the single purchase below is enough to make the goods read as
  // sold out for today.
  await setUser({ shopLimit: { 1: { 50012: 2 } } })
  // `autoBuyShopId` selects the page of these goods and starts the purchase at once, so the test
  // only has to confirm the dialog.
  await open({ autoBuyShopId: 50_012, gotoShopId: 50_012 })
  await tester.until(() => tester.sees('goods50012'))
  await tester.tap('sureBtn')
  await takeRewards(tester)
  await tester.reads('今日已售罄')

  const { emoney } = user
  storeBus().dispatchEvent(StoreEvent.GOTO_PAGE, StorePage.Money)
  await tester.tap('panelLoader/goods60001')
  await tester.reads('确认花费10朱玉购买1000铜钱？')
  await tester.tap('sureBtn')
  await takeRewards(tester)
  storeBus().dispatchEvent(StoreEvent.GOTO_PAGE, StorePage.EMoney)
  await tester.tap('emoney6')
  await takeRewards(tester)
  // The exchange costs 10 and the balance still ends 50 higher, so the pack must have credited 60.
  // The 240 is an absolute amount and also depends on what the guest started with.
  expect([user.emoney - emoney, tester.textOf('labEmoney')]).toEqual([50, '240'])
})

it('draws treasures in its own windows, and releases the popup queue even if it closes during a draw', async () => {
  await open({ gotoPage: StorePage.Treasure, subPage: 2 })
  await tester.tap('btnOK')
  expect(await takeRewards(tester)).toContain('星币×10')
  await tester.tap('btnOpen2')
  await takeRewards(tester)
  await tester.reads('夺宝价格降低了')
  await untilGone('TreasureZheAni')
  // The notice about the lower price has to be gone first. By then no ticket is left, and the
  // button for the larger draw shows the reduced price of 36.
  expect([held(ItemId.TREASURE_TICKET), tester.textOf('btnOpen2')]).toEqual([0, '36'])

  for (const [button, window] of Object.entries({ btnHelp: 'TreasureHelp', btnShop: 'TreasureExchange', btnFL: 'TreasureReward' })) {
    await tester.tap(`panelLoader/${button}`)
    // `answer` returns only when the window has gone, so the next button of the panel isn't
    // covered.
    await answer(`${window}/btnClose`)
  }
  await tester.tap('btnOpen1')
  await tester.until(() => tester.sees('TreasureOpenBook'))
  // The store closes while the draw is still being shown. The reward must arrive all the same, and
  // `queueIsFree` then adds an entry of its own, which runs only if the draw has left nothing
  // blocking the queue.
  ModuleMgr.closeModule(UIDefine.Store)
  await takeRewards(tester)
  await queueIsFree()
})

it('the growing chart of attributes ends with the same picture as the one without animation', async () => {
  const window = await open({})
  const chart = window.addChild(window.createObject<UiPropMap>('PropMap')!)
  // Offsets are measured from (70, 70), the point where an attribute of 0 puts its corner.
  const corners = () => [0, 1, 2].map((i) => chart.getChild(`point${i}`)).map(({ x, y }) => [Math.round(x - 70), Math.round(y - 70)])
  selectPage(chart, 'ctrlTeam', RoleType.HUMAN)
  chart.drawPropMap([300, 0, 450], StoreDefine.humanPropMaxArr)
  const drawn = corners()
  // Adding 0 turns -0 into 0, which `toEqual` would otherwise tell apart. The value 300 puts its
  // corner 50 straight above the centre, and the value 0 stays on it.
  expect(drawn.flat().map((offset) => offset + 0)).toEqual([0, -50, 0, 0, -22, 13])
  chart.drawMapByLerp([300, 0, 450], StoreDefine.humanPropMaxArr)
  // After 200 ms the corners must still be moving, and after 600 ms in total they must have
  // arrived, so a change to the animation's length has to stay between the two.
  await tester.wait(200)
  expect(corners()).not.toEqual(drawn)
  await tester.wait(400)
  expect(corners()).toEqual(drawn)
})

it('the panel with skills lists owned roles last, and stops a film when another skill is chosen', async () => {
  const window = await open({})
  // The classes are bound to their items before `createObject` builds the panel and its rows from
  // them.
  FuiUtil.setExtension(UIDefine.Store, 'RolePanel', UiRoleStorePanel)
  FuiUtil.setExtension(UIDefine.Store, 'RoleListItem', UiRoleListItemStore)
  const panel = window.addChild(window.createObject<UiRoleStorePanel>('RolePanel')!)
  // Looks the player up afresh on each call, because it is expected to appear with the film and to
  // vanish again.
  const player = () => panel.getChild('skillMovieBox').node.getComponent(VideoPlayer)
  // Only a few skills in the tables have a film.
  for (const skill of SkillConfig.inst.dicList) skill.movieName = 'flash'
  panel.initView('human')
  await tester.until(() => tester.sees('RolePanel/goods111/btnBuyRole'))
  const firstSkill = tester.textOf('txtSkillDesc')
  // The tip about a new reward was postponed by the dialogs of the purchases.
  await untilGone('newRewardTipCom')
  await tester.tap('btnPlayMovie')
  await tester.until(() => !!player()?.source)
  await tester.tap('skillList/SkillIconItem')
  // The missing player shows that the film was stopped, and the changed description shows that the
  // tap really chose another skill.
  expect([player(), tester.textOf('txtSkillDesc') === firstSkill]).toEqual([null, false])
})
