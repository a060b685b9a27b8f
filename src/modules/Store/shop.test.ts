import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { Config } from '#common/Config'
import { ActivityModuleType, ItemId, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_SECONDS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import { enterAsShopper } from '#modules/Store/testing'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { give } from '#server/belongings'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { orderFigures } from '#widgets/features/shop/figures/figureGoods'
import type { StoreOpenParams } from '#widgets/features/shop/StoreDefine'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'

const { tester, ports, server, serverLog, player, untilGone, held, answer, setUser, takeAll, queueIsFree } = await enterAsShopper()
const user = GlobalValue.userInfo
const { faults } = server.game
/** Waits for a figure of that price. */
const costs = (price: number) => tester.until(() => tester.words('priceCom').split('\n').includes(String(price)))
const BUY = 'WispwoldArea.shopHandler.buy'

/** Opens the shop anew, as another screen would. */
async function open(params: StoreOpenParams, sight: string): Promise<void> {
  ModuleMgr.closeModule(UIDefine.Store)
  ModuleMgr.openModule(UIDefine.Store, false, params)
  await tester.until(() => tester.sees(sight))
  await tester.wait(100)
}

it('who taps again because the server is slow pays for one gift bag', async () => {
  const asked = vi.spyOn(server.game, 'answer')
  faults.add({ at: BUY, delay: 4000 })
  ModuleMgr.openModule(UIDefine.BuyGiftBag, false, { type: 5, shopID: 50_003, subID: 50_003 })
  await tester.tap('btnBuyOne')
  await tester.wait(1100)
  await tester.tap('btnBuyOne')
  do await takeRewards(tester)
  while (ModuleMgr.moduleIsOpen(UIDefine.ItemGain))
  ModuleMgr.closeModule(UIDefine.BuyGiftBag)
  await tester.wait(500)
  expect(asked.mock.calls.filter(([, route]) => route === BUY)).toHaveLength(1)
})

it('who opens the bag anew on a slow line buys one, also on a phone with little memory', async () => {
  Config.useModuleCache = false
  onTestFinished(() => {
    Config.useModuleCache = true
  })
  const asked = vi.spyOn(server.game, 'answer').mockClear()
  faults.add({ at: BUY, delay: 1500 })
  for (const _ of [1, 2]) {
    ModuleMgr.openModule(UIDefine.BuyGiftBag, false, { type: 5, shopID: 50_003, subID: 50_003 })
    await tester.tap('btnBuyOne')
    ModuleMgr.closeModule(UIDefine.BuyGiftBag)
    await tester.wait(500)
  }
  do await takeRewards(tester)
  while (ModuleMgr.moduleIsOpen(UIDefine.ItemGain))
  await tester.wait(500)
  expect(asked.mock.calls.filter(([, route]) => route === BUY)).toHaveLength(1)
})

describe('the tabs', () => {
  it('open from the lobby; after fast changes the last one is shown', async () => {
    await tester.tap('btnShop')
    await tester.until(() => tester.sees('moduleBox/MainUI'))
    for (const gotoPage of [1, 8, 9, 4, 3, 6]) {
      ModuleMgr.openModule(UIDefine.Store, false, { gotoPage })
      await tester.wait(20)
    }
    await tester.until(() => tester.sees('moduleBox/goods60011'))
    await tester.wait(1000)
    const modules = ['StoreRolePanel', 'StoreGoodsPanel', 'StoreTreasurePanel', 'StoreEmoneyPanel', 'StoreMoneyPanel']
    expect([modules.filter((id) => ModuleMgr.moduleIsOpen(id)), tester.count('goodsList'), tester.words().includes('货架整理中')]).toEqual([
      ['StoreMoneyPanel'],
      1,
      false,
    ])

    await tester.tap('MainWindow/btnClose')
    await tester.until(() => tester.sees('btnStartGame'))
    expect(ModuleMgr.moduleIsOpen('StoreMoneyPanel')).toBe(false)
  })

  it('do not open for a recharge while payments with real money are switched off', () => {
    const isOn = vi.spyOn(FunctionSwitchConfig.inst, 'enableShopRMB', 'get').mockReturnValue(false)
    ModuleMgr.openModule(UIDefine.Store, false, { gotoPage: StorePage.EMoney })
    expect(ModuleMgr.moduleIsOpen(UIDefine.Store)).toBe(false)
    isOn.mockRestore()
  })

  it('open again after their modules were disposed; the goods that the caller names are bought once', async () => {
    for (const id of [UIDefine.Store, UIDefine.StoreGoodsPanel]) ModuleMgr.disposeModule(id)
    await open({ autoBuyShopId: 20_004 }, 'sureBtn')
    expect(tester.textOf('nameTxt')).toBe('改名卡')
    await answer('canleBtn')
    await tester.tap('tab2')
    await tester.until(() => tester.sees('goods308'))
    expect(tester.sees('sureBtn')).toBe(false)
  })

  it('greet with the voice of the recommended role, each time that the player comes', async () => {
    for (let visit = 0; visit < 2; visit++) {
      ports.audio.log.length = 0
      await open({}, 'card112')
      await tester.until(() => ports.audio.log.some(({ clip }) => /^(?:greeting|cheer)$/.test(clip)))
    }
  })
})

describe('goods', () => {
  it('cost the shown price for the chosen number', async () => {
    const { smoney } = user
    await open({ gotoPage: StorePage.Item, gotoShopId: 50_011 }, 'goods50011')
    await tester.tap('goods50011')
    await tester.tap('addBtn')
    expect(tester.textOf('winCom/numTxt')).toBe('60')
    await tester.tap('sureBtn')
    expect([await takeRewards(tester), smoney - user.smoney]).toEqual([['中级经验书×2'], 60])
  })

  it('are shown as sold out at their limit, and cannot be bought then', async () => {
    await setUser({ shopLimit: { 1: { 50012: 2 } } })
    await open({ gotoPage: StorePage.Item, gotoShopId: 50_012 }, 'goods50012')
    expect(tester.words()).not.toContain('今日已售罄')
    await tester.tap('goods50012')
    await tester.tap('sureBtn')
    await takeRewards(tester)
    expect(tester.words()).toContain('今日已售罄')
    await tester.tap('goods50012')
    await tester.reads('今天购买次数已用完，请明天再来哦')
  })

  it('offer to get more money if there is too little; some callers show only a toast', async () => {
    await setUser({ smoney: 0 })
    StoreMgr.inst.buyItem(20_005, false)
    await answer('sureBtn')
    await tester.reads('青玉不足')
    expect(tester.sees('cancelBtn')).toBe(false)
    StoreMgr.inst.buyItem(20_005)
    await tester.tap('sureBtn')
    await tester.tap('AlertManager/sureBtn')
    await tester.until(() => tester.sees('goods60011'))
    await setUser({ smoney: 20_000 })
  })

  it('in a gift bag are bought once even by a double tap; a ticket can replace the price', async () => {
    await takeAll(ItemId.DJ_TICKET5)
    await open({ gotoPage: StorePage.Item, gotoShopId: 50_001 }, 'goods50001')
    await tester.tap('goods50001')
    await tester.reads('疾行药水')
    const { money } = user
    faults.add({ at: BUY, delay: 3000 })
    await tester.tap('btnBuySome')
    await tester.tap('btnBuySome')
    const drawn = (await takeRewards(tester)).reduce((sum, line) => sum + Number(line.split('×')[1]), 0)
    expect([drawn, money - user.money]).toEqual([5, 800])

    give(player, { itemList: [{ id: ItemId.DJ_TICKET5, amount: 1 }] }, server.game)
    await tester.reads('兑换5份')
    await tester.wait(1000)
    await tester.tap('btnBuySome')
    await takeRewards(tester)
    expect([money - user.money, held(ItemId.DJ_TICKET5)]).toEqual([800, 0])
    await answer('GifBagWindow5/btnClose')
  })

  it('a bag of skills shows its price only if the player has no ticket', async () => {
    await takeAll(ItemId.DS_TICKET1)
    await takeAll(ItemId.DS_TICKET5)
    give(player, { itemList: [{ id: ItemId.DS_TICKET5, amount: 1 }] }, server.game)
    const { money } = user
    StoreMgr.inst.buyItem(30_001)
    await tester.reads('用券一张')
    expect([tester.textOf('btnBuyOne/title'), tester.sees('btnBuySome/title')]).toEqual(['500', false])
    await tester.tap('btnBuySome')
    await takeRewards(tester)
    expect([user.money, tester.textOf('btnBuySome/title')]).toEqual([money, '2000'])
    await answer('GifBagWindow4/btnClose')
  })

  it.each([
    [401_010, 3, 'btnBuySome/txtPrice', '120'],
    [31_001, 4, 'btnBuySome', '2000'],
  ])('bag %i shows its contents and prices', async (shopID, type, place, price) => {
    StoreMgr.inst.buyItem(shopID)
    await tester.until(() => tester.sees(`GifBagWindow${type}/EquipsListItem`))
    expect(tester.textOf(place)).toBe(price)
    await answer(`GifBagWindow${type}/btnClose`)
  })
})

describe('currency', () => {
  it('can be exchanged; chosen coupons reduce the price and are used up', async () => {
    const [{ emoney, smoney }, coupons] = [{ ...user }, held(139)]
    await open({ gotoPage: 5 as StorePage }, 'goods60001')
    await tester.tap('goods60012')
    await tester.until(() => tester.textOf('txtPay') === '40')
    await tester.tap('btnSure')
    await tester.reads('确认花费40朱玉购买630青玉？')
    await tester.tap('sureBtn')
    await takeRewards(tester)
    expect([emoney - user.emoney, user.smoney - smoney, coupons - held(139)]).toEqual([40, 630, 2])

    ModuleMgr.getOpenedModule(UIDefine.Store)?.mainWin?.getChildRecursive<FuiList>('lstBtnPage').scrollPane?.scrollToBottom()
    await tester.tap('tab5')
    await untilGone('goods60001')
    await tester.tap('goods60012')
    await tester.tap('btnNoUse')
    await tester.tap('btnSure')
    await tester.reads('确认花费60朱玉')
    await answer('cancelBtn')

    await setUser({ emoney: 59 })
    await tester.tap('goods60012')
    await tester.tap('btnNoUse')
    await tester.tap('btnSure')
    await tester.reads('朱玉不足，是否前往获取？')
    await answer('cancelBtn')
    await setUser({ emoney })
  })

  it('is bought once by a double tap, and is delivered even if the connection was lost', async () => {
    const { emoney } = user
    await open({ gotoPage: StorePage.EMoney }, 'product5')
    expect([tester.textOf('labLevel'), tester.textOf('labEmoney')]).toEqual(['3', '300'])
    await tester.tap('product5')
    await tester.tap('product5')
    expect(await takeRewards(tester)).toEqual(['朱玉×330'])
    expect([user.emoney - emoney, tester.textOf('labLevel')]).toEqual([330, '4'])
    const { noble } = user
    for (const [changes, line] of [
      [{ level: 10, hisLevel: 10 }, '已是最高等级的贵族'],
      [{ level: 2 }, '任意充值即可恢复到贵族\n4'],
    ] as const) {
      await setUser({ noble: { ...noble, ...changes } })
      expect(tester.words()).toContain(line)
    }
    await setUser({ noble })

    await tester.wait(3000)
    faults.add({ at: 'WispwoldArea.shopHandler.RMBbuy', reply: { code: 1, errMsg: '充值维护中' } })
    await tester.tap('product3')
    await tester.reads('充值维护中')
    await tester.wait(3000)
    faults.add({ at: 'WispwoldArea.shopHandler.RMBbuy', silent: true })
    await tester.tap('product3')
    await tester.reads('网络异常')
    faults.add({ at: 'WispwoldArea.shopHandler.RMBbuy', drop: true })
    await tester.tap('product3')
    // This server also delivers the order whose answer hasn't come.
    expect([await takeRewards(tester), await takeRewards(tester), user.emoney - emoney]).toEqual([['朱玉×60'], ['朱玉×60'], 450])
  })

  it('a bought season card opens its rewards', async () => {
    const opened = vi.spyOn(ActivityMgr, 'openActivity').mockReturnValue()
    await open({ gotoPage: StorePage.EMoney }, 'emoneyMouth')
    await tester.wait(3000)
    await tester.tap('emoneyMouth')
    await takeRewards(tester)
    await setUser({ seasonCard: server.game.seconds + 60 })
    await tester.reads('前往领取')
    await tester.tap('emoneyMouth')
    expect(opened.mock.calls.filter(([id]) => id === 16).length).toBeGreaterThanOrEqual(2)
    opened.mockRestore()
  })
})

describe('the refreshing shop', () => {
  const stock = () => player.userInfo.shopBF

  it('gives free goods after a tap, sells the others once, and refuses if the stock has changed behind the dialog', async () => {
    await open({ gotoPage: StorePage.BinFen }, 'stock5')
    await tester.wait(1000)
    expect(tester.textOf('txtRefreshTime')).toMatch(/^\d\d:\d\d:\d\d$/)
    await tester.tap('stock0')
    await takeRewards(tester)
    await tester.tap('stock0')
    await tester.reads('已购买，快去看看其他好东西吧~')

    // For 48 in place of 60, with just that in hand.
    stock().goods[1] = { shopID: 2, rate: 80, num: 1 }
    const { smoney } = user
    await setUser({ shopBF: stock(), smoney: 48 })
    await tester.tap('stock1')
    await tester.tap('sureBtn')
    expect([await takeRewards(tester), user.smoney]).toEqual([['中级经验书×2'], 0])
    expect(tester.words('stock1')).toContain('已购买')
    await setUser({ smoney })

    await tester.tap('stock2')
    stock().goods[2].rate = 90
    await setUser({ shopBF: stock() })
    await answer('sureBtn')
    await tester.reads('购买失败，商品列表刷新了哦~')

    const { money, emoney } = user
    await setUser({ money: 0, smoney: 0, emoney: 0 })
    for (const purchase of [['stock2', 'winCom/sureBtn'], ['btnRefresh1']]) {
      for (const button of purchase) await tester.tap(button)
      await tester.reads('不足，是否前往获取？')
      await answer('cancelBtn')
    }
    await setUser({ money, smoney, emoney })
  })

  it('does not show goods that are missing in the tables', async () => {
    const before = stock()
    const goods = before.goods.map((one: object, pos: number) => (pos === 1 ? { ...one, shopID: 987_654 } : pos === 3 ? { ...one, itemID: 987_654 } : one))
    await setUser({ shopBF: { ...before, goods } })
    await untilGone('stock1')
    expect([0, 1, 2, 3, 4].filter((pos) => tester.sees(`stock${pos}`))).toEqual([0, 2, 4])
    expect(serverLog.splice(0)).toHaveLength(2)
    await setUser({ shopBF: before })
    await tester.until(() => tester.sees('stock1'))
  })

  it('can be refreshed for money, with a question that can be switched off; old stock is refreshed automatically', async () => {
    const { emoney } = user
    await tester.tap('btnRefresh1')
    await tester.reads('是否消耗10朱玉进行刷新？')
    await setUser({ shopBF: { ...stock(), freshTime: stock().freshTime + 1 } })
    await tester.tap('sureBtn')
    await tester.reads('没有扣费')
    await tester.until(() => !tester.sees('sureBtn'))
    await tester.tap('btnRefresh1')
    await tester.tap('selectedBox')
    await tester.tap('sureBtn')
    await tester.reads('刷新成功，快看看有什么好东西吧')
    await tester.tap('btnRefresh1')
    await tester.wait(2000)
    expect([emoney - user.emoney, tester.textOf('txtRefreshCount'), tester.sees('stock0')]).toEqual([10, '4', true])
    await tester.tap('btnRefresh1')
    await tester.until(() => emoney - user.emoney === 20)

    await tester.wait(2000)
    await setUser({ shopBF: { ...stock(), freshTime: server.game.seconds - DAY_SECONDS } })
    await tester.until(() => stock().freshTime >= server.game.seconds - 5)
  })

  it('shows where to earn jingcui if there is too little', async () => {
    const opened = vi.spyOn(ActivityMgr, 'openActivity').mockReturnValue()
    await takeAll(ItemId.JING_CUI)
    await tester.tap('btnRefresh2')
    await tester.reads('精粹不足，无法刷新商城。')
    await tester.tap('sureBtn')
    await answer('btnGo2')
    expect(opened).toHaveBeenCalledWith(16, { moduleType: ActivityModuleType.DISCOUNT_CENTER })
    await tester.tap('moneyBox/jingcui')
    await tester.reads('获取精粹')
    await answer('btnGo2')
    opened.mockRestore()
    await queueIsFree()
  })
})

describe('roles and skins', () => {
  it('are recommended in a round list, which starts with figures for the currency that the caller names', async () => {
    await open({ gotoPage: StorePage.Recommend, moneyType: 'smoney' }, 'card111')
    await costs(680)
    await tester.tap('card112')
    await costs(388)
    await tester.tap('card10102')
    await costs(288)
    await tester.tap('card112')
    await costs(388)
  })

  it('turn by whole cards even if they were stopped on the way, and not any longer once their tab has closed', async () => {
    const list = ModuleMgr.getOpenedModule(UIDefine.StoreRecommendPanel)!.mainWin!.getChildRecursive<FuiList>('roleList')
    const pitch = list.getChildAt(0)!.width + list.columnGap
    list.scrollPane!.posX += 20
    await tester.tap('card10102')
    await costs(288)
    const turned = list.scrollPane!.posX / pitch
    expect(turned).toBeCloseTo(Math.round(turned))

    await tester.tap('card112')
    await tester.tap('tab8')
    ports.audio.log.length = 0
    await tester.wait(1500)
    expect(ports.audio.log.filter(({ clip }) => /^(?:greeting|cheer)$/.test(clip))).toEqual([])
  })

  it('that are treasure prizes open the treasure page', async () => {
    await open({ gotoPage: StorePage.Skin, gotoShopId: 30102 }, 'goods30102')
    await tester.tap('goods30102/btnOwned')
    await tester.reads('灵石兑换')
  })

  it('a skin cannot be bought without its role, and a message says so', async () => {
    const [{ emoney }, coupons] = [{ ...user }, held(132)]
    await open({ gotoPage: StorePage.Skin, gotoShopId: 11102 }, 'goods11102')
    await tester.tap('goods11102/btnBuyRole')
    await tester.tap('btnSure')
    await answer('sureBtn')
    await tester.reads('请先获得该角色')
    expect([user.emoney, held(132)]).toEqual([emoney, coupons])
  })

  it('several coupons reduce the price of a skin', async () => {
    const { emoney } = user
    await tester.tap('goods10504/btnBuyRole')
    const toPay = 288 - 20 * Math.min(3, held(132))
    await tester.until(() => tester.textOf('txtPay') === String(toPay))
    await tester.tap('btnSure')
    await tester.until(() => tester.textOf('winCom/numTxt') === String(toPay))
    await tester.tap('sureBtn')
    await tester.reads('点击空白处继续')
    expect([emoney - user.emoney, toPay < 288, tester.sees('goods10504/btnBuyRole')]).toEqual([toPay, true, false])
    // Closes the cards of the skin and of its avatar, which cover the tab and take no taps while they appear.
    for (const card of ['点击空白处继续', '碧岩头像']) {
      await tester.reads(card)
      await tester.wait(3000)
      await tester.tap('tab3')
      await tester.until(() => !tester.words().includes(card))
    }
  })

  it('fill the page, however wide the window is', async () => {
    const list = ModuleMgr.getOpenedModule(UIDefine.StoreRolePanel)!.mainWin!.getChildRecursive<FuiList>('roleList')
    const rightEdge = (object: FuiObject) => object.localToGlobal(object.width, 0).x
    for (const [width, columns] of [
      [1560, 5],
      [1280, 4],
    ]) {
      ports.screen.resize(width, 720)
      await tester.wait(300)
      const cards = list.children.filter(({ y }) => y === 0)
      expect([cards.length, Math.round(rightEdge(list) - rightEdge(cards.at(-1)!))]).toEqual([columns, 4])
    }
  })

  it('that were asked for are in view at the first visit of a wide screen, as the curtain covers the stock of a high one', async () => {
    const pageOf = (module: string) => ModuleMgr.getOpenedModule(module)!.mainWin!
    const wanted = orderFigures(ShopConfig.inst.allSaleSkin).at(-1)!.goods.id
    for (const id of [UIDefine.StoreRolePanel, UIDefine.StoreBinfenPanel]) ModuleMgr.disposeModule(id)
    ports.screen.resize(1560, 720)
    await open({ gotoPage: StorePage.Skin, gotoShopId: wanted }, `goods${wanted}`)
    const list = pageOf(UIDefine.StoreRolePanel).getChildRecursive<FuiList>('roleList')
    const card = list.itemAt(list.selectedIndex)!
    const bottom = (object: FuiObject) => object.localToGlobal(0, object.height).y
    expect([card.name, bottom(card) <= bottom(list)]).toEqual([`goods${wanted}`, true])

    ports.screen.resize(1280, 960)
    await open({ gotoPage: StorePage.BinFen }, 'stock0')
    const curtain = pageOf(UIDefine.StoreBinfenPanel).getChildRecursive('comAni')
    expect(curtain.scaleY * 720).toBeCloseTo(curtain.height)
    ports.screen.resize(1280, 720)
    await tester.wait(300)
  })

  it('can be bought with a coupon, and are then listed as owned', async () => {
    const { smoney } = user
    await open({ gotoPage: StorePage.Human }, 'goods111')
    await tester.tap('goods111/btnBuyRole')
    await tester.tap('btnSure')
    await tester.until(() => tester.textOf('winCom/numTxt') === '580')
    await tester.tap('sureBtn')
    await tester.until(() => !!player.userInfo.roleData[111] && !tester.sees('goods111/btnBuyRole'))
    expect(smoney - player.userInfo.smoney).toBe(580)
  })
})
