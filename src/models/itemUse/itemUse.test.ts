/*
 * Uses one item at a time as a player would and checks what follows: the module opened, the
 * toasts, the requests sent and the questions on the screen. `use` prepares the table row, the
 * server's answer and the bag before the item is used, and `costs` picks out the requests that
 * consume something. Tables of cases cover the plain outcomes; the tests below them cover outcomes
 * that depend on what the player owns, has reached or answers to a question.
 */
import { describe, expect, it, vi } from 'vitest'
import { settled, watchPlayer } from '#app/player/testing'
import { GameModeID, ItemId, ItemSubType, QuanType, RoleType, StorePage } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import items from '#content/tables/rows/item'
import { MVCMgr } from '#framework/MVCMgr'
import { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { setTables } from '#models/testing'
import { RoleConfig } from '#tables/readers/RoleConfig'

/**
 * `user` below is the live record that the item code reads, so a test sets the player's state by
 * writing to it.
 */
const { answerAll, sent, opened, toasts, tester } = await watchPlayer()
const bag = MVCMgr.itemProxy
const user = GlobalValue.userInfo
const { Dao, Other, Quan, RolePiece, Customize } = ItemSubType

/** Uses an entry of that row, which is added to the sample's when it has more than an id. */
async function use(row: number | Record<string, unknown>, amount = 1, code = 0) {
  // A bare number names a row of the sample table. An object is a row of its own with id 99999,
  // unless it brings an id, as the cases with `ItemId.GUI_SHU_3` do.
  const { id, ...columns } = typeof row === 'number' ? { id: row } : { id: 99_999, ...row }
  // The new row replaces one of the same id and isn't merged with it, so such cases have to state
  // `subType` themselves.
  if (typeof row !== 'number') setTables({ item: [...items.rows.filter((one) => one.id !== id), { id, name: '它', ...columns }] })
  // Set before the item is used, because using it may send a request at once. Code 0 is success
  // and 1 a refusal.
  answerAll({ code })
  bag.init([{ rid: 'r', id, amount }])
  await bag.useItem(bag.itemList[0])
}

/**
 * Keeps the bodies of the consuming requests and drops their routes, so that a test can compare
 * amounts directly.
 */
const costs = () => sent().flatMap(([route, body]) => (route.endsWith('costItem') ? [body] : []))

async function press(button: string) {
  await tester.tap(button)
  await settled()
  // Waits until the question has gone, so that the next one isn't mistaken for it.
  await tester.until(() => !tester.sees('cancelBtn'))
}

it.each<[row: number | Record<string, unknown>, module: string, showLoading: boolean, params?: object]>([
  [4001, 'RoleEquip', true, { gotoPage: RoleType.HUMAN }],
  [{ subType: Dao, owner: 301 }, 'RoleEquip', true, { gotoPage: RoleType.GHOST, owner: 301 }],
  [{ subType: ItemSubType.ShuJudgeUpgradeCard }, 'EquipTips', true, { itemInfo: { rid: 'r' }, type: 3 }],
  [ItemId.RENAME_CARD, 'UserRename', false, { itemRid: 'r' }],
  [ItemId.EXP_CARD3, 'ExpCard', false, undefined],
  [ItemId.BOX_TICKET, 'Box', false, { type: 2 }],
  [ItemId.PASS_CHECK_EXP_CARD, 'ItemUse', false, { rid: 'r' }],
  [ItemId.PASS_CHECK_QUAN, 'UiPassCheck', false, { type: 5 }],
  [{ id: ItemId.GUI_SHU_3, subType: Other }, 'ExpBookBlessBag', false, { roleType: RoleType.GHOST, type: 1 }],
  [{ id: ItemId.GJ_TICKET5, subType: Other }, 'BuyGiftBag', false, { type: 5, shopID: 50_003, subID: 50_003 }],
  [{ id: ItemId.DS_TICKET1, subType: Other }, 'Store', true, { gotoPage: StorePage.Item, gotoShopId: 30_001 }],
  [{ subType: Other, exData: { titleId: 1 } }, 'TitleSetting', false, { upgradeTitleId: 1 }],
  [7106, 'Customize', false, { type: 6, id: 7060 }],
  [132, 'Store', false, { gotoPage: StorePage.Recommend, moneyType: 'emoney' }],
  [139, 'Store', false, { gotoPage: StorePage.Money }],
  [ItemId.TAOWA_KEY, 'ActivityCenter', true, { gotoPage: 23 }],
])('%j opens %s', async (row, ...opening) => {
  // Five of each, so an item that may be used in batches opens the screen for the amount, as the
  // pass experience card does.
  await use(row, 5)
  // `toMatchObject` lets a case name just the parameters that matter, such as the `rid` of the
  // item handed over. The empty list says that opening a screen consumes nothing.
  expect([opened(), costs()]).toMatchObject([[opening], []])
})

it.each<[row: number | Record<string, unknown>, words: string[], cost: boolean]>([
  [ItemId.MONEY, [], false],
  [6001, [], false],
  [801, ['该道具需在比赛内使用'], false],
  [811, ['该诡具需在比赛内使用'], false],
  [ItemId.TRAINING_GYM_TICKET, [expect.stringMatching(/^请努力提升段位至.+开启训练馆哦$/)], false],
  [{ subType: Quan, clientArg: { quanType: QuanType.EXCLUSIVE_ROLE_QUAN, roleID: 101 } }, ['你已拥有该角色，无需购买'], false],
  [{ subType: RolePiece, useArg: { roleID: 104, amount: 50 } }, ['碎片不足，无法合成'], false],
  [ItemId.DOUBLE_EXP_COUNT, ['成功使用双倍经验卡(3胜)'], true],
  [ItemId.PASS_CHECK_EXP_CARD, [], true],
  [120, [], true],
])('%j says %j', async (row, words, cost) => {
  // With a single item there is no amount to ask for, so the pass experience card that opened a
  // screen above is consumed at once here.
  await use(row)
  expect([toasts(), costs(), opened()]).toEqual([words, cost ? [{ rid: 'r', amount: 1 }] : [], []])
})

it.each([ItemId.DOUBLE_EXP_TIME, 6102, 7060])('nothing is said of %i when the server refuses it', async (id) => {
  // The request goes out once, but words of success have to wait for the server's consent.
  await use(id, 1, 1)
  expect([costs().length, toasts(), tester.sees('sureBtn')]).toEqual([1, [], false])
})

it('what the player has reached decides', async () => {
  // 100 is the level from which the card is refused, and it is refused before anything is sent.
  user.passCheck.level = 100
  await use(ItemId.PASS_CHECK_EXP_CARD)
  expect([toasts(), sent()]).toEqual([['通行证等级已达上限，不需使用哦'], []])
  // With these stars the ticket that gave a toast in the table above sends the request to open the
  // gym.
  user.updateModeData({ mode: GameModeID.free, updateData: { ghostStar: 15 } })
  await use(ItemId.TRAINING_GYM_TICKET, 1, 1)
  expect(sent()).toEqual([['WispwoldArea.trainingCampHandler.openTrainingCamp', {}]])
})

it.each([
  [101, { gotoPage: StorePage.Human }],
  [103, { gotoPage: StorePage.Recommend, moneyType: 'smoney' }],
])("the sample's role coupon knows whether the player owns the recommended role %i", async (roleID, params) => {
  // Makes this role the one recommendation, so that its ownership alone decides which page opens.
  setTables({ shopRecommend: [{ id: 1, goodType: 1, order: 1, shopID: RoleConfig.inst.getTypeData(roleID)?.shopId }] })
  await use(131)
  expect(opened()).toEqual([['Store', false, params]])
})

it('a coupon opens the shop’s recommendations if it is valid for one that the player doesn’t own', async () => {
  const goods = (shopID: number, more?: object) => ({ shopID, type: 1, showCurrencyType: 'smoney', ...more })
  // Each of the first four fails one condition: 101 is owned, 103 is only for show, 104 has
  // another currency and 10302 is of a skin's type. 105 meets them all.
  const shop = [goods(101), goods(103, { onlyShow: 1 }), goods(104, { showCurrencyType: 'emoney' }), goods(10302, { type: 11 }), goods(105)]
  // With four offered nothing fits and the page of roles opens; the fifth brings the
  // recommendations.
  for (const offered of [4, 5]) {
    setTables({ shop, shopRecommend: shop.slice(0, offered).map(({ shopID }) => ({ id: shopID, goodType: 1, order: 1, shopID })) })
    await use({ subType: Quan, couponsPrice: { smoney: 10 }, clientArg: { quanType: QuanType.COMM_ROLE_QUAN } })
  }
  expect(opened().map(([, , params]) => params)).toEqual([{ gotoPage: StorePage.Human }, { gotoPage: StorePage.Recommend, moneyType: 'smoney' }])
})

it('a gift needs somebody to follow, or enough strangers to choose from', async () => {
  await use({ subType: ItemSubType.Gift }, 1, 1)
  for (const count of [9, 10]) {
    answerAll({ code: 0, data: Array.from({ length: count }, (_, userID) => ({ userID })) })
    // Uses the same bag entry again without `use`, which would set the answers back to a bare
    // code.
    await bag.useItem(bag.itemList[0])
  }
  // Of the three uses two open the screen and one ends in the toast.
  expect([opened(), toasts()]).toEqual([Array(2).fill(['Recommend', true, { itemId: 99_999 }]), ['当前没有关注的人，无法赠送礼物']])
})

describe('questions', () => {
  // Cancelling isn't the same as closing here: the cancel button uses one bag, while closing sends
  // nothing. Using all of them names the item's id instead of `rid`.
  it.each([
    ['sureBtn', [{ id: 120, amount: 3 }]],
    ['cancelBtn', [{ rid: 'r', amount: 1 }]],
    ['btnClose', []],
  ])('money bags: %s', async (button, cost) => {
    await use(120, 3)
    await tester.reads('你当前拥有3个铜钱福袋')
    expect([tester.textOf('sureBtn'), tester.textOf('cancelBtn')]).toEqual(['全部使用', '使用1个'])
    await press(button)
    expect(costs()).toEqual(cost)
  })

  it('after using a decoration or a customization, the player can open its screen', async () => {
    await use(6202)
    await tester.reads('成功激活聊天气泡。')
    await press('sureBtn')
    await use(6501)
    await tester.reads('成功激活流景。')
    await press('sureBtn')
    await use(7060)
    await tester.reads('重生特效:凤还巢\n使用成功,可前往定制-重生特效页面查看详情')
    await press('sureBtn')
    // The three uses are checked together, in the order in which their questions were accepted.
    expect(opened()).toEqual([
      ['PersonalSet', false, { type: 'Decorate_ChatBubble' }],
      ['PersonalSet', false, { type: 'Decorate_Flow' }],
      ['Customize', true, { type: 6, id: 7060 }],
    ])
  })

  it('a customization that would add nothing isn’t used, and its material is exchanged for money', async () => {
    // Ends one day after the item's own date below, so using the item would add nothing.
    user.haveCustomize = { 6: { 7060: { endTime: Date.UTC(2040, 0, 1) / 1000 } } }
    await use({ subType: Customize, exData: { customizeList: [{ customizeType: 6, id: 7060, date: '2039~12~31' }] } })
    await tester.reads('不需使用，已自动清除')
    await tester.tap('sureBtn')
    // This alert is waited for by its sure button, since `press` watches the cancel button.
    await tester.until(() => !tester.sees('sureBtn'))
    // Owned for ever from here on: the next item does nothing at all, and the material after it is
    // exchanged.
    user.haveCustomize[6][7060].forever = 1
    await use(7060)
    // Catches the values for the placeholders of the table's text.
    const fill = vi.spyOn(MyAlertWindow.prototype, 'setContentVars')
    await use(7106, 4)
    await tester.reads('你已拥有该外观')
    expect(fill).toHaveBeenCalledWith({ materialName: '凤还巢碎片', materialNum: '4', exchangeMoney: '40' })
    await press('sureBtn')
    // One request in all remains, so neither of the two items was consumed.
    expect(sent().filter(([route]) => /item|customize/.test(route))).toEqual([
      ['WispwoldArea.customizeHandler.exchange', { customizeType: 6, customizeID: 7060, rid: 'r' }],
    ])
  })

  it('material for a title at its top level is exchanged for money', async () => {
    // Level 12 is this title's top level. Three pieces at 50 each make the 150 in the question.
    user.titles = { 1: { ...user.titles?.[1], lv: 12 } } as never
    await use(6011, 3)
    await tester.reads('称号已满级，是否将材料兑换为150铜钱？')
    await press('sureBtn')
    expect(sent()).toEqual([['WispwoldArea.titleHandler.exchange', { id: 1, rid: 'r' }]])
  })

  it('an item for the next battles explains what it does there', async () => {
    await use(ItemId.SCREEN_EYE)
    await tester.reads('你将能获取队友发现的玄关位置')
    // Without a cancel button it is a message and no question; the item has been consumed already.
    expect([costs().length, tester.sees('cancelBtn')]).toEqual([1, false])
  })

  // The role takes 50 pieces. A spare piece is worth 3, and a missing one costs 2.
  const pieces = (roleID: number) => ({ subType: RolePiece, exchangeSmoney: 3, useArg: { roleID, amount: 50, make: { smoney: 1 }, pro: 2 } })

  it('enough pieces are combined into the role; pieces of an owned role are exchanged for money', async () => {
    // 60 pieces are enough, so 50 are consumed without a question. The 7 of the owned role below
    // are worth 7 * 3 = 21.
    await use(pieces(104), 60)
    await use(pieces(101), 7)
    await tester.reads('你已拥有金铃\n剩余碎片可兑换成21青玉，是否兑换？')
    await press('sureBtn')
    expect([costs(), toasts()]).toEqual([[50, 7].map((amount) => ({ rid: 'r', amount })), ['兑换成功']])
  })

  it.each([
    [40, [{ rid: 'r', amount: 30 }]],
    [39, []],
  ])('missing pieces cost 40, with %i to spend', async (smoney, cost) => {
    // 30 of 50 pieces leave 20 to pay at 2 each, so 40 is just enough and 39 is one short.
    user.smoney = smoney
    await use(pieces(104), 30)
    await tester.reads('是否花费40青玉补足剩余的碎片？')
    await tester.tap('sureBtn')
    // Waits for the words to go and not for the button, because with 39 another window with a sure
    // button follows.
    await tester.until(() => !tester.words().includes('补足'))
    expect([costs(), tester.sees('sureBtn')]).toEqual([cost, cost.length === 0])
  })
})
