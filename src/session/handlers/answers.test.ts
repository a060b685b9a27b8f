/** What the local server does for a player, seen in the client's models. */
import { expect, it, vi } from 'vitest'
import { sendPayTestNotice } from '#app/channels/sdk/simulation'
import { watchPlayer } from '#app/player/testing'
import { SDK_TYPE } from '#common/Config'
import { ActivityId, CustomizeType, GameModeID, ItemId, ItemQuality } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { earnedEntries } from '#content/tables/customizations'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { give } from '#server/belongings'
import { recordsOf } from '#server/PlayerActivity'
import { renewStock } from '#server/shop/stock'
import { rowOf, rows } from '#server/tables'
import { ShopConfig } from '#tables/readers/ShopConfig'

const { ask, opened, heard, toasts, player, server, tester } = await watchPlayer()
const { itemProxy, roleProxy } = MVCMgr
const user = GlobalValue.userInfo
const area = async (route: string, body?: object) => (await ask(`WispwoldArea.${route}`, body)).code
const buy = (shopID: number, priceType: string, more?: object) => area('shopHandler.buy', { shopID, priceType, batchNum: 1, ...more })

it('a purchase costs the price and shows the received items', async () => {
  expect(await buy(50_011, 'smoney', { batchNum: 2 })).toBe(0)
  expect([user.smoney, itemProxy.getItemTotalAmount(ItemId.EXP_CARD2)]).toEqual([940, 2])
  expect(opened()[0]).toMatchObject(['ItemGain', true, { data: { itemList: [{ id: ItemId.EXP_CARD2, amount: 2 }] } }])
})

it('a coupon reduces the price of a role, which can be used at once', async () => {
  give(player, { itemList: [{ id: 131, amount: 1 }] }, server.game)
  await tester.until(() => itemProxy.getItemTotalAmount(131) > 0)
  const couponsRid = itemProxy.getFirstItemByItemId(131)?.rid
  const used = { roleID: 103, skinID: 10301 }
  expect(await area('playerHandler.setUseRole', used)).toBe(1)
  expect(await buy(103, 'smoney', { couponsRid })).toBe(0)
  expect([user.smoney, itemProxy.getItemTotalAmount(131), roleProxy.hasRole(103)]).toEqual([560, 0, true])
  expect(await area('playerHandler.setUseRole', used)).toBe(0)
  expect([user.lastRoleId, user.lastHumanId, user.lastGhostId?.roleID]).toEqual([used, used, 301])
})

it('a refused purchase costs nothing, and only too little money has code 1', async () => {
  const money = () => [user.money, user.smoney, user.emoney]
  for (let i = 0; i < 3; i++) await buy(50_012, 'money')
  const before = money()
  const codes = [
    await buy(10102, 'emoney'),
    await buy(101, 'smoney'),
    await buy(50_012, 'money'),
    await buy(50_011, 'money'),
    await buy(50_011, 'smoney', { batchNum: -1 }),
    await buy(104, 'smoney', { couponsRid: itemProxy.itemList[0].rid }),
  ]
  expect([codes, money(), ShopConfig.inst.canBuyLimitItem(50_012)]).toEqual([[1, 2, 2, 2, 2, 2], before, false])
})

it('an order is delivered once, pushed or fetched', async () => {
  const order = async () => (await ask('WispwoldArea.shopHandler.RMBbuy', { productID: 5 })).data
  const data = await order()
  const sendGoods = (buyID: number) => area('shopHandler.iosSendGoods', { buyID })
  // An iPhone that hears a refusal tells its player that the purchase has failed.
  expect([await sendGoods(data.buyID), await sendGoods(data.buyID), await sendGoods(data.buyID + 1), user.emoney]).toEqual([0, 0, 1, 430])
  expect(heard()).toContainEqual(['PAY_SUCC', { data }])
  await order()
  expect(await ask('WispwoldArea.shopHandler.showPaySucBonus')).toEqual({ code: 0 })
  expect(heard()).toContainEqual(['PAY_SUCC', { data: expect.objectContaining({ productID: 5, price: 30 }) }])
  expect([await area('shopHandler.showPaySucBonus'), user.emoney, user.noble?.level]).toEqual([1, 760, 4])
  expect([await area('shopHandler.RMBbuy', { productID: 3, sellType: 2 }), user.emoney]).toEqual([1, 760])

  expect([await buy(10102, 'emoney'), roleProxy.getSkinInfo(10102)?.forever]).toEqual([0, 1])
})

it('if the page was closed before the delivery, the order is delivered at the next login', async () => {
  const { emoney } = user
  await area('shopHandler.RMBbuy', { productID: 3 })
  server.game.emit(player, { type: 'login', count: 1 })
  expect([await area('shopHandler.showPaySucBonus'), user.emoney - emoney]).toEqual([1, 60])
})

it('an order through a partner’s SDK is delivered once its payment is reported, and one whose payment was cancelled never', async () => {
  const logIn = (sdkType: SDK_TYPE) => server.game.emit(player, { type: 'login', count: 1, sdkType })
  // Who cancels may order again what is sold only once.
  const order = async () => (await ask('WispwoldArea.shopHandler.RMBbuy', { productID: 9 })).data
  logIn(SDK_TYPE.LUMOBOX)
  await order()
  const data = await order()
  expect(await area('shopHandler.showPaySucBonus')).toBe(1)
  heard()
  for (let i = 0; i < 2; i++) sendPayTestNotice('', '1', `9_${data.buyID}`)
  await tester.until(() => toasts().length === 2)
  logIn(SDK_TYPE.CHE_SHI)
  expect(await area('shopHandler.showPaySucBonus')).toBe(1)
  expect(heard().filter(([name]) => name === 'PAY_SUCC')).toEqual([['PAY_SUCC', { data }]])
})

it('each payment can be claimed back in vouchers, which bring goods but count as no payment', async () => {
  const vouchers = () => itemProxy.getItemTotalAmount(ItemId.RMB_TICKET)
  const claim = () => area('activityHandler.doActivity', { activityID: 24, oper: 'getReward' })
  expect([await claim(), await claim()]).toEqual([0, 1])
  const before = vouchers()
  await area('shopHandler.RMBbuy', { productID: 3 })
  await area('shopHandler.showPaySucBonus')
  expect([await claim(), vouchers() - before]).toEqual([0, 12])

  const { exp } = user.noble!
  expect([await area('shopHandler.RMBbuy', { productID: 3, sellType: 2 }), vouchers() - before, user.noble?.exp]).toEqual([0, 6, exp])
  expect([await claim(), recordsOf(player)[1].value * 10]).toEqual([1, exp])
})

it('stacked coupons count together towards their limit', async () => {
  give(player, { itemList: [{ id: 139, amount: 3 }] }, server.game)
  await tester.until(() => itemProxy.getItemTotalAmount(139) === 3)
  const { emoney } = user
  const all = itemProxy.getItemListByItemId(139).map(({ rid }) => ({ rid, amount: 1 }))
  const buyWith = (couponsMixArr: object[]) => buy(60_012, 'emoney', { couponsMixArr })
  expect([await buyWith(all), await buyWith([all[0], all[0]]), await buyWith(all.slice(1)), emoney - user.emoney]).toEqual([2, 2, 0, 40])
})

it('for tasks gifts count by their number, and a purchase once', async () => {
  const { passCheck } = player.userInfo
  const tasks = passCheck.weekTask[passCheck.week]
  Object.assign(tasks, { 2: { num: 0 }, 5: { num: 0 } })
  passCheck.weekTaskFinishCnt = {}
  give(player, { smoney: 999 }, server.game)
  expect(await area('giftHandler.sendGift', { giftID: 1, receiveUserID: '9001', num: 7 })).toBe(0)
  expect([passCheck.challengeTask[2], tasks[5], passCheck.weekTaskFinishCnt[5]]).toEqual([{ num: 7 }, { num: 1 }, 2])
  expect([await buy(50_011, 'smoney', { batchNum: 2 }), tasks[2]]).toEqual([0, { num: 1 }])
})

it('after requests about flags, looks, feedback and shares, the server sends the changed fields', async () => {
  await area('playerHandler.setFrontDayIndex', { index: 2, value: 1 })
  expect([0, 1].map(GlobalDefine.getFrontDayFlag)).toEqual([false, true])

  const use = (customizeType: CustomizeType, customizeID: number) => area('customizeHandler.useCustomize', { customizeType, customizeID, roleID: 101 })
  expect([await use(CustomizeType.reviveFx, 7060), await use(CustomizeType.reviveFx, 1), await use(CustomizeType.moveFx, 1)]).toEqual([1, 0, 0])
  expect([user.useCustomize, roleProxy.getRoleInfo(101)?.useCustomize]).toEqual([{ [CustomizeType.reviveFx]: 1 }, { [CustomizeType.moveFx]: 1 }])

  await area('feedBackHandler.commHandler')
  const { smoney } = user
  const share = () => area('shareADHandler.watchShare', { id: 5 })
  expect([await share(), await share(), user.smoney - smoney, user.dayShareAd, user.feedBack]).toEqual([0, 1, 0, { 5: { cnt: 1 } }, { dayCnt: 1 }])
})

it('the refreshing shop offers no pieces of looks that are owned for ever', async () => {
  const { haveCustomize } = player.userInfo
  for (const { id, type } of earnedEntries) haveCustomize[type] = { ...haveCustomize[type], [id]: { forever: 1 } }
  const pieces = earnedEntries.map(({ materialId }) => materialId)
  const offered = Array.from({ length: 20 }, () => {
    renewStock(player, true, server.game)
    return player.userInfo.shopBF.goods.map(({ shopID }: { shopID: number }) => rows('shopBF').find((row) => row.shopID === shopID)?.iconId)
  }).flat()
  expect(offered.filter((id) => pieces.includes(id))).toEqual([])
})

it('a reward that is owned already comes as essence, and so does a skin without its role, for which the pass waits', async () => {
  const essence = () => itemProxy.getItemTotalAmount(ItemId.JING_CUI)
  const before = essence()
  Object.assign(player.userInfo.passCheck, { vs: 2, level: 100, adv: 1 })
  const claimTop = () => area('passCheckHandler.getLevelReward', { level: 100 })
  expect([roleProxy.hasRole(108), await claimTop(), essence()]).toEqual([false, 1, before])
  expect(give(player, { skinList: [{ id: 10803, forever: 1 }] }, server.game)).toMatchObject({ skinList: [], itemList: [{ id: ItemId.JING_CUI }] })
  give(player, { roleList: [{ id: 108, forever: 1 }] }, server.game)
  expect([await claimTop(), roleProxy.getSkinInfo(10803)?.forever]).toEqual([0, 1])

  const between = essence()
  player.userInfo.advancedTest.finishTask = rows('ATTask').map(({ id }) => id)
  expect(await area('advancedTestHandler.getPassReward', { id: 1 })).toBe(0)
  expect(essence()).toBeGreaterThan(between)
})

it('at its last level the pass announces no experience', async () => {
  Object.assign(player.userInfo.passCheck, { level: 100, flag: 0 })
  const push = vi.spyOn(server.game, 'push')
  expect(await area('passCheckHandler.weekSign')).toBe(0)
  expect(push).toHaveBeenCalledWith(player, 'msgUpdatePassCheck', expect.objectContaining({ flag: 1, addExp: 0 }))
})

it('three props make one of another kind', async () => {
  const before = itemProxy.getItemTotalAmount(801)
  expect(await area('itemHandler.compoundItem', { itemList: [{ rid: itemProxy.getFirstItemByItemId(801)?.rid, amount: 3 }] })).toBe(0)
  expect([itemProxy.getItemTotalAmount(801), itemProxy.getItemTotalAmount(804)]).toEqual([before - 3, 1])
})

it('the advanced pack has a piece for each of the four increases that its page names', async () => {
  give(player, { emoney: 128 }, server.game)
  expect(await area('activityHandler.doActivity', { activityID: 22, oper: 'buy', buyID: 1 })).toBe(0)
  expect([4002, 4012, 4022, 4032].map((id) => itemProxy.getItemTotalAmount(id))).toEqual([1, 1, 1, 1])
})

it('what is precious or worth money in the shop can’t be sold, everything else can', async () => {
  const kept = [ItemId.STONE, ItemId.STAR, ItemId.RMB_TICKET, ItemId.TREASURE_TICKET, 131, 608_002]
  give(player, { itemList: kept.map((id) => ({ id, amount: 1 })) }, server.game)
  const refused = []
  for (const { rid, id } of [...player.userInfo.packData]) if (await area('itemHandler.sellItem', { rid, amount: 1 })) refused.push(id)
  expect(refused).toEqual(expect.arrayContaining(kept))
  expect(refused.filter((id) => Number(rowOf('item', id)?.quality) < ItemQuality.Purple && !rowOf('item', id)?.couponsPrice)).toEqual([])
})

it('a season’s skin waits for its role', async () => {
  const claim = () => area('activityHandler.doActivity', { activityID: ActivityId.SeasonSkin, oper: 'getReward' })
  const before = itemProxy.getItemTotalAmount(ItemId.JING_CUI)
  recordsOf(player)[ActivityId.SeasonSkin] = { humanStar: 99, ghostStar: 99, winCnt: 10, flag: 0 }
  player.userInfo.modeData[GameModeID.free] = { humanStar: 99, ghostStar: 99 }
  delete player.userInfo.roleData[103]
  expect([await claim(), itemProxy.getItemTotalAmount(ItemId.JING_CUI)]).toEqual([1, before])
  give(player, { roleList: [{ id: 103 }] }, server.game)
  expect([await claim(), player.userInfo.roleData[103].skins[10302]?.forever]).toEqual([0, 1])
})
