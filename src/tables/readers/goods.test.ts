/*
 * Checks the readers of what players buy, open and win: shop goods, boxes, items, gifts, prizes
 * and the pass. Many answers depend on more than the rows, so the tests also set the clock with
 * `setClock`, the player's record with `signIn`, or the activity through a spy on its reader.
 * Getters such as those of the seasons are worked out when asked, which lets a test move the clock
 * between two reads.
 */
import { expect, test, vi } from 'vitest'
import { ItemId, ItemSubType, ItemType, ShopPageType, ShopRecommendType } from '#common/define/Enums'
import { ServerTime } from '#common/ServerTime'
import { BagFullTipConfig } from '#tables/readers/BagFullTipConfig'
import { BoxConfig } from '#tables/readers/BoxConfig'
import { DropConfig } from '#tables/readers/DropConfig'
import { GiftConfig } from '#tables/readers/GiftConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { leaveMessageGiftConfig } from '#tables/readers/leaveMessageGiftConfig'
import { PassCheckExchangeConfig } from '#tables/readers/PassCheckExchangeConfig'
import { PassCheckLevel1Config } from '#tables/readers/PassCheckLevel1Config'
import { PassCheckSeasonConfig } from '#tables/readers/PassCheckSeasonConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { ShopRecommendConfig } from '#tables/readers/ShopRecommendConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { StoreConfig } from '#tables/readers/StoreConfig'
import { TreasureConfig } from '#tables/readers/TreasureConfig'
import { treasureLuckyWeightConfig } from '#tables/readers/treasureLuckyWeightConfig'
import { tableReader } from '#tables/registry'
import { fill, idsOf, setClock, signIn } from '#tables/testing'
import { EquipConfig } from '#tables/unopened/EquipConfig'

vi.spyOn(console, 'error').mockImplementation(() => {})

const shopIds = (rows: readonly ShopTypeData[]) => rows.map((row) => row.shopID)

test('variants of an offer are listed once, and offered cheapest first', () => {
  const variant = (shopID: number, money: number) => ({ shopID, subID: 500, pageType: ShopPageType.ITEM, price: { money }, showCurrencyType: 'money' })
  const figure = (shopID: number, type: number) => ({ shopID, type, pageType: ShopPageType.ROLE })
  fill('shop', [variant(501, 90), variant(500, 10), figure(7, 1), variant(502, 10), figure(8, 2), figure(9, 11)])
  const shop = ShopConfig.inst
  // The three variants share `subID` 500 and appear as the one whose own id is 500, though 501
  // comes first in the rows.
  expect(shop.goodsIDList).toEqual([500, 7, 8, 9])
  const lists = [shop.getGoodsBySubID(500), shop.getItemsByPageType(ShopPageType.ITEM), shop.allSaleHuman, shop.allSaleGhost, shop.allSaleSkin]
  // 500 and 502 both cost 10 and precede 501 at 90. Goods of the role page are split by `type`: 1
  // for humans, 2 for ghosts, 11 for skins.
  expect(lists.map(shopIds)).toEqual([[500, 502, 501], [500], [7], [8], [9]])
})

test('prices and coupons of goods', () => {
  const couponsMix = [
    { id: 5, max: 2 },
    { id: 6, max: 1 },
    { id: 5, max: 3 },
  ]
  fill('shop', [
    { shopID: 1, price: { money: 1, smoney: 30 }, showCurrencyType: 'smoney', couponsMix },
    { shopID: 2, showCurrencyType: 'money' },
  ])
  // `showCurrencyType` chooses the price, here 30 and not 1. Coupon 5 is listed once, and its
  // maximum is that of its first entry, 2. Goods without coupons answer 9999.
  expect(ShopConfig.inst.dicList.map((row) => [row.showPrice, row.priceUnit, row.couponsMixList, row.getMaxCnt(5)])).toEqual([
    [30, '青玉', [5, 6], 2],
    [0, '', [], 9999],
  ])
})

test('limited goods can be bought until the count of their period is reached', () => {
  fill(
    'shop',
    [1, 2, 3].map((shopID) => ({ shopID, limitType: shopID < 3 ? 1 : 0, limitTimes: 3 })),
  )
  fill('shopRMB', [{ id: 1, limitType: 1, limitTimes: 3 }])
  // Counts are kept by `limitType`, then by id. Goods 1 have used 3 of 3 and goods 2 only 2 of 3;
  // type 0 sets no limit, so the 9 for goods 3 doesn't matter. Goods 4 have no row and can't be
  // bought.
  signIn({ shopLimit: { 0: { 3: 9 }, 1: { 1: 3, 2: 2 } } })
  expect([1, 2, 3, 4].map((id) => ShopConfig.inst.canBuyLimitItem(id))).toEqual([false, true, true, false])
  // The 3 purchases recorded for shop goods 1 must not count against the `shopRMB` row with the
  // same id and limit type.
  expect(ShopRMBConfig.inst.canBuyLimitItem(1)).toBe(true)
})

test.each([
  [0, { isExpired: false, isDisplay: true, actNoOpen: true }, [true, false]],
  [3, { isExpired: false, isDisplay: true, actNoOpen: false }, [false, false]],
  [3, { isExpired: false, isDisplay: false, actNoOpen: true }, [true, true]],
  [3, { isExpired: true, isDisplay: true, actNoOpen: false }, [true, false]],
])('goods with onlyShow %i and the activity %j', (onlyShow, activity, expected) => {
  vi.spyOn(tableReader('activity'), 'getTypeData').mockReturnValue(activity)
  fill('shop', [{ shopID: 1, onlyShow, misc: { activityID: 9 } }])
  const [goods] = ShopConfig.inst.dicList
  // With `onlyShow` 3, the activity is over once it is expired or not displayed, and
  // `isActivityNoOpen` follows `actNoOpen`. With 0 neither does: the first case expects true and
  // false for a displayed activity.
  expect([goods.isActivityEnd, goods.isActivityNoOpen]).toEqual(expected)
})

test('pages of the shop, and what it recommends', () => {
  fill('functionSwitch', [
    { id: 'WispwoldShopRMB', value: 0 },
    { id: 'WispwoldTreasure', value: 1 },
  ])
  fill('store', [{ id: 1, orderId: 2 }, { id: 2, isShield: 1 }, { id: 4 }, { id: 9, orderId: 1 }, { id: 3, orderId: 2 }])
  // Page 9 comes first by its `orderId`; 1 and 3 share 2 and stay in order of id. `isShield`
  // removes page 2.
  expect(idsOf(StoreConfig.inst.getBtnTabList())).toEqual([9, 1, 3])
  const { ROLE, SKIN, ITEM } = ShopRecommendType
  fill('shopRecommend', [
    { id: 1, goodType: ROLE, order: 2 },
    { id: 2, goodType: ITEM, order: 1 },
    { id: 3, goodType: SKIN, order: 1 },
  ])
  // Roles and skins share one list, sorted by `order`, so skin 3 precedes role 1.
  expect([ShopRecommendConfig.inst.roleDataList, ShopRecommendConfig.inst.itemDataList].map(idsOf)).toEqual([[3, 1], [2]])
})

test('boxes are priced by their wait, which runs on the true time', () => {
  fill('box', [
    { id: 1, cd: 3600 },
    { id: 2, cd: 3601 },
  ])
  fill('item', [{ id: ItemId.BOX_TICKET, clientArg: { reduceTime: 1800 } }])
  fill('multiplePay', [{ id: 1, cost_arg: { args: { script: ['t', 'return t / 4'] } } }])
  setClock('2030~1~1')
  // Differs from the clock set above, so a wait measured by the wrong one would give other prices.
  // It is in milliseconds, while `cd` and `time` are in seconds.
  vi.spyOn(ServerTime.instance, 'getTimeStamp').mockReturnValue(1_000_500)
  const boxes = [{ id: 1 }, { id: 2, time: 0 }, { id: 1, time: 1091 }]
  // A ticket covers 1800 seconds and a started one counts in full: 3600 needs 2, 3601 needs 3.
  // Without a `time`, or with 0, the whole wait is charged. The last box has 90 whole seconds
  // left, thus 1 ticket or 90 / 4 = 22.5.
  expect(boxes.map((box) => [BoxConfig.getUnlockTicket(box), BoxConfig.getUnlockSmoney(box)])).toEqual([
    [2, 900],
    [3, 900.25],
    [1, 22.5],
  ])
  // The second argument shortens the wait: (3600 − 600) / 4 = 750.
  expect(BoxConfig.getUnlockSmoney({ id: 1 }, 600)).toBe(750)
})

test('a full bag always has a text', () => {
  const rows = [
    { id: 1, text: 'any' },
    { id: 2, text: 'first', bonusTypes: [6, 7] },
    { id: 3, text: 'second', bonusTypes: [7] },
  ]
  fill('bagFullTip', rows)
  // Type 7 is in two rows and the first wins; type 8 is in none, so the row without `bonusTypes`
  // answers.
  expect([7, 8].map((type) => BagFullTipConfig.inst.getTipTextByBonusType(type))).toEqual(['first', 'any'])
  fill('bagFullTip', rows.slice(1))
  // With that general row gone too, a text built into the reader remains.
  expect(BagFullTipConfig.inst.getTipTextByBonusType(8)).toBe('背包已满')
})

test.each([
  [{ subType: 3, level: 2 }, { itemName: '2级道术-灯' }],
  [
    { subType: 4, level: 1, type: 2, divDesc: { descList: [{ id: 1, value: 8 }] } },
    { itemName: '1级诡术-灯', guiAndShuJudge: true, daoAndShuFive: false, equipValue: 8 },
  ],
  [{ subType: 1 }, { itemName: '灯', radius: 0, priceUnit: '', showCurrencyType: '', precePriceName: undefined, isMoveBreak: false }],
  [{ couponsPrice: { emoney: 2, smoney: 30 } }, { showCouponsPrice: 30, priceType: 'smoney', priceUnit: '青玉' }],
  [{ couponsPrice: { stone: 2 } }, { showCouponsPrice: 0, priceType: 'stone', showCurrencyType: 'money' }],
  [
    { useArg: { make: { money: 5 } }, requireArg: { radius: 60 } },
    { precePriceName: '铜钱', radius: 50 },
  ],
  [{ interruptTypes: [9] }, { isMoveBreak: false, isCastSkillBreak: true }],
  [{ interruptTypes: {} }, { isMoveBreak: false }],
  [{ misc: { vanishDate: '2024~03~1~12' } }, { expired: true, expiredTimeStr: '2024.03.1' }],
  [{ misc: { vanishDate: '2024~3~1~12~0~1' } }, { expired: false }],
  [{ id: ItemId.TAOWA_KEY }, { expired: true }],
])('an item with %j', (columns, getters) => {
  // An end at exactly this hour counts as expired, while `12~0~1`, one second later, doesn't.
  // `expiredTimeStr` keeps the digits as written, hence `03` beside `1`.
  setClock('2024~3~1~12')
  // Makes `TAOWA_KEY` expired although it has no `vanishDate`; the item that vanishes a second
  // later shows that others don't depend on it.
  vi.spyOn(tableReader('activity'), 'getTypeData').mockReturnValue({ isExpired: true })
  fill('item', [{ id: 1, name: '灯', ...columns }])
  expect(ItemConfig.inst.dicList[0]).toMatchObject(getters)
})

test('lists of items', () => {
  fill('item', [
    { id: 1, type: ItemType.EQUIP, subType: ItemSubType.Dao, subID: 1 },
    { id: 2, type: ItemType.EQUIP, subType: ItemSubType.Gui, subID: 1 },
    { id: 3, subType: ItemSubType.Quan },
    { id: 4, subType: ItemSubType.RoleExperienceCard, clientArg: { roleID: 101 } },
  ])
  fill('drop', [
    {
      dropID: 1,
      dropItems: [
        [3, 1, 1],
        [1, 1, 1],
      ],
    },
    {
      dropID: 2,
      dropItems: [
        [1, 1, 1],
        [2, 1, 1],
      ],
    },
  ])
  const items = ItemConfig.inst
  const lists = [
    items.getAllEquips(),
    EquipConfig.getEquipListByType(ItemSubType.Gui),
    items.couponsList,
    items.getTykListByRoleId(101),
    items.getTykListByRoleId(102),
  ]
  expect(lists.map(idsOf)).toEqual([[1, 2], [2], [3], [4], []])
  // Items 1 and 2 share `subID` 1, through which item 2 leads to item 1.
  expect(items.getItemLevel0(2)?.id).toBe(1)
  // The first number of each entry is the item. Drop 9 has no row and is skipped, and item 1,
  // found in both drops, is listed once where it first occurs.
  expect(idsOf(DropConfig.inst.getItemsByIDList([1, 9, 2]))).toEqual([3, 1, 2])
})

test('gifts are found by either id, also as text', () => {
  fill('gift', [
    { giftID: 1, itemID: 11, musicID: 5 },
    { giftID: 2, itemID: 12, musicID: 0 },
  ])
  const gifts = GiftConfig.inst
  // Ids given as text find their rows too; an unknown id gives null, and a `musicID` of 0 is left
  // out of the list.
  expect([gifts.getDataByGiftId('2')?.itemID, gifts.getDataByItemId('11')?.giftID, gifts.getDataByGiftId(3), gifts.musicIdList]).toEqual([12, 1, null, [5]])
})

test('gifts for a first win are drawn by weight, each once', () => {
  fill('item', [{ id: 1 }, { id: 2 }, { id: 3 }])
  fill(
    'leaveMessageGift',
    [1, 0, 3].map((weight, i) => ({ id: i + 1, itemID: i + 1, weight })),
  )
  const firstDrawn = [0, 1, 2, 3].map((lot) => {
    // The weights 1, 0 and 3 make four lots: lot 0 is gift 1, lots 1 to 3 are gift 3. Adding a
    // half aims at the middle of a lot, so a rounding error can't tip the draw into its neighbour.
    vi.spyOn(Math, 'random').mockReturnValueOnce((lot + 0.5) / 100_000_000)
    return leaveMessageGiftConfig.inst.getRandomGifts(1)[0].id
  })
  expect(firstDrawn).toEqual([1, 3, 3, 3])
  // Six are asked for, but only two have a weight and none is drawn twice. The order is random,
  // hence the sorting.
  expect(idsOf(leaveMessageGiftConfig.inst.getRandomGifts(6))?.sort()).toEqual([1, 3])
})

test('prizes are in the pool from their start until their end', () => {
  fill('treasure', [
    { id: 1, index: 2, startTime: '2024/7/1 10:00:00', endTime: '2024/8/1' },
    { id: 2, index: 1, startTime: '2024-06-01', endTime: '2024-07-01 10:00' },
    { id: 3, index: 1, startTime: '2024~6~1', endTime: '2024-07-01T10:00:01' },
  ])
  setClock('2024~7~1~10')
  // Prize 1 starts at this very second and is in; prize 2 ends at it and is out; prize 3 has one
  // second left. The result is sorted by `index`, and the dates come in several notations.
  expect(idsOf(TreasureConfig.inst.getList())).toEqual([3, 1])
  fill('treasureLuckyWeight', [
    { id: 1, luckyValueRange: [0, 10] },
    { id: 2, luckyValueRange: [10, 20] },
  ])
  // Both ends of a range belong to it, so 10 fits both rows and the first is taken.
  expect([10, 20, 21].map((luck) => treasureLuckyWeightConfig.inst.getDataByLucky(luck)?.id)).toEqual([1, 2, undefined])
})

test('a season of the pass includes its last second', () => {
  const endTime = '2024~09~30~23~59~59'
  fill('pass_check_season', [
    { id: 1, startTime: '2024~07~01~0~0~0', endTime },
    { id: 2, startTime: '2024~7~1', endTime },
  ])
  const seasons = PassCheckSeasonConfig.inst
  setClock(endTime, 999)
  // The clock is 999 ms past the written end and season 1 is still open. Season 2, whose start has
  // no time of day, isn't open, nor is 3, which has no row.
  expect([1, 2, 3].map((id) => seasons.checkIsOpenSeason(id))).toEqual([true, false, false])
  setClock(endTime, 1000)
  expect([seasons.checkIsOpenSeason(1), seasons.getTypeData(1)?.seasonTime]).toEqual([false, '2024.7.1-2024.9.30'])
})

test('rewards and goods of the pass', () => {
  signIn({ passCheck: { level: 3, adv: 0, getLeReward: (level: number) => Number(level === 1), exchangeLimit: { 1: 2, 2: 2, 3: 1 } } })
  fill('pass_check_level_1', [{ level: 4 }, { level: 2, advance: true, scale: 0 }, { level: 1 }, { level: 3, scale: 80 }])
  // Level 1 was already collected, 2 needs the advanced pass, 3 is reached and 4 isn't yet. A
  // scale of 80 means 0.8, while 0 or none means 1.
  expect(PassCheckLevel1Config.inst.dicList.map((row) => [row.level, row.canGetReward, row.scale])).toEqual([
    [1, false, 1],
    [2, false, 1],
    [3, true, 0.8],
    [4, false, 1],
  ])
  fill(
    'pass_check_exchange',
    [2, 0, 2].map((exchangeLimitAmount, i) => ({ id: i + 1, exchangeLimitAmount })),
  )
  // 1 marks goods that are used up, 2 of 2. A limit of 0 is no limit, and the third has 1 of 2
  // exchanged.
  expect(PassCheckExchangeConfig.inst.dicList.map((row) => row.limitOrderId)).toEqual([1, 0, 0])
})
