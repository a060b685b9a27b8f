/*
 * Checks the shop's rules with worked values: rank and page of roles and skins, carousel, stock
 * times, weekly countdown and bar, draw odds, banner and weekly boxes. Rules that read tables or
 * the user's record get these filled in at the start of their test.
 */
import { expect, it } from 'vitest'
import { GlobalValue } from '#common/GlobalValue'
import { UserInfo } from '#models/vo/UserInfo'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import type { TreasureTypeData } from '#tables/readers/TreasureConfig'
import { fill } from '#tables/testing'
import { refreshesAround } from '#widgets/features/shop/binfen/stock'
import { cardScale, stepTowards } from '#widgets/features/shop/figures/Carousel'
import { figureOf, getRoleOrderID, salePage } from '#widgets/features/shop/figures/figureGoods'
import { oddsOf, TimeUnit, timeToNewWeek, weekBarWidth, weeklyBoxState } from '#widgets/features/shop/treasure/treasureRules'
import { placeOfOwnWin } from '#widgets/features/shop/treasure/WinBanner'

/**
 * By default the activity counts as ended, so rows of a running or coming one must say so
 * themselves.
 */
const goods = (fields: object) => ({ onlyShow: 0, actEndShow: 0, isActivityEnd: true, ...fields }) as ShopTypeData
const activity = { onlyShow: 3, misc: { activityID: 30 } }

it.each<[string, object, rank: number | undefined, asRole: number, asSkin: number]>([
  ['for emoney', { price: { emoney: 1, smoney: 1 } }, 1.1, 1, 1],
  ['for smoney', { price: { smoney: 1 } }, 1.2, 1, 1],
  ['for money', { price: { money: 1 } }, undefined, 1, 1],
  ['obtained elsewhere', { onlyShow: 5 }, 2, 6, 6],
  ['of a running activity', { ...activity, isActivityEnd: false }, 3.3, 4, 4],
  ['of an activity to come', { ...activity, isActivityEnd: false, isActivityNoOpen: true }, 6, 4, 9],
  ['gone with their activity', { ...activity, actEndShow: 7 }, 7, 8, 8],
  ['on sale since their activity', { ...activity, price: { smoney: 1 } }, 1.2, 1, 1],
  ['without a price since their activity', activity, 5.3, 1, 1],
  ['of no named activity', { onlyShow: 3, misc: {}, actEndShow: 1, price: {} }, 4, 4, 2],
])('roles and skins %s have their rank and their page', (_what, fields, rank, asRole, asSkin) => {
  const row = goods(fields)
  expect([getRoleOrderID(row, false), salePage(row, false), salePage(row, false, true)]).toEqual([rank, asRole, asSkin])
  // With the flag set, every row ranks 8 and goes to page 0, whatever its price or activity.
  expect([getRoleOrderID(row, true), salePage(row, true)]).toEqual([8, 0])
})

it('goods whose role or skin the tables lack are left out, and the others stay', () => {
  fill('role', [
    { id: 1, skinList: [11] },
    { id: 2, skinList: [404] },
  ])
  fill('skin', [
    { id: 11, roleID: 1 },
    { id: 31, roleID: 404 },
  ])
  // The first row is complete. The others fail in turn on a role whose skin is missing, a skin
  // whose role is missing, and a skin that is missing itself.
  const rows = [{ roleList: [{ id: 1 }] }, { roleList: [{ id: 2 }] }, { skinList: [{ id: 31 }] }, { skinList: [{ id: 404 }] }]
  expect(rows.map((row) => figureOf(row as ShopTypeData)?.skin.id)).toEqual([11, undefined, undefined, undefined])
})

it('the carousel grows its cards towards the middle and turns the short way round', () => {
  // The scale falls evenly from 1.1 in the middle to 0.8 at distance 100, so 50 gives 0.95; beyond
  // that it stays at 0.8.
  expect([0, 50, 100, 101].map((distance) => cardScale(distance, 100, 0.8))).toEqual([1.1, 0.95, 0.8, 0.8])
  // A first place one below the second gives -1, one above it 1. In a ring of 5, 0 follows 4, so 0
  // and 4 give 1 just as 3 and 2 do.
  expect([stepTowards(1, 2, 5), stepTowards(3, 2, 5), stepTowards(0, 4, 5), stepTowards(4, 0, 5), stepTowards(0, 1, 5)]).toEqual([-1, 1, 1, -1, -1])
})

/** In January 2026; the 18th is a Sunday. */
const at = (day: number, hours: number, minutes = 0, seconds = 0) => new Date(2026, 0, day, hours, minutes, seconds)

// A refresh counts from its exact second on. Before the first one of a day the latest is
// yesterday's last, and after the last one the next is tomorrow's first.
it.each([
  [at(15, 11, 59, 30), at(14, 18), at(15, 12)],
  [at(15, 12), at(15, 12), at(15, 18)],
  [at(15, 18), at(15, 18), at(16, 12)],
])('at %s the stock is due since %s, and next at %s', (now, latest, next) => {
  expect(refreshesAround(now, ['12:00', '18:00'])).toEqual([latest.getTime(), next.getTime()])
})

it('the week is counted down in days, and on Sunday in ever smaller units', () => {
  // Amounts are rounded down: a second into Monday, nearly seven days remain and 6 are shown, and
  // 36 hours on Saturday noon give 1.
  const moments = [at(19, 0, 0, 1), at(17, 12), at(18, 10), at(18, 23, 10), at(18, 23, 59, 30)]
  expect(moments.map(timeToNewWeek).map(([amount, unit]) => amount + TimeUnit[unit])).toEqual(['6D', '1D', '14H', '50M', '30S'])
})

it('the weekly bar leaves room for its boxes', () => {
  // Even thirds of 100 would put 4 draws at 80 and 7 at 159.4 less 19.4, that is 140; the room for
  // the boxes shifts both. Past the last goal the bar stays at 300.
  expect([0, 4, 5, 7, 25].map((draws) => weekBarWidth(draws, [5, 10, 20], 300).toFixed(1))).toEqual(['0.0', '69.6', '100.0', '159.4', '300.0'])
})

it('stones weigh what the luck gives them, and nothing outside every band', () => {
  fill('treasureLuckyWeight', [
    { id: 1, luckyValueRange: [0, 30], weight: 6 },
    { id: 2, luckyValueRange: [31, 60], weight: 12 },
  ])
  const prizes = [{ weight: 1 }, { weight: 3 }, { isStone: true }] as Partial<TreasureTypeData>[] as TreasureTypeData[]
  // Luck 30 gives the stone weight 6 of 10 in all, and 31 gives it 12 of 16. At 61 no band fits,
  // so the other two share everything, 1 to 3.
  expect([30, 31, 61].map((luck) => oddsOf(prizes, luck).join(' '))).toEqual(['10.0% 30.0% 60.0%', '6.3% 18.8% 75.0%', '25.0% 75.0% 0.0%'])
  // Here the weights add up to 0, and the result must still be a number.
  expect(oddsOf(prizes.slice(2), 61)).toEqual(['0.0%'])
})

it('an own win is put a few lines ahead in the banner', () => {
  // Five ahead of 0 is 5, and five ahead of 7 wraps past 10 to 2. From 5 a plain remainder would
  // give 0, but 5 is expected.
  expect([placeOfOwnWin(0, 10), placeOfOwnWin(0, 3), placeOfOwnWin(5, 10), placeOfOwnWin(7, 10)]).toEqual([5, 2, 5, 2])
})

it('a weekly box that isn’t reached isn’t claimed either, also while the record holds the claims of the last week', () => {
  // Bits 0 and 2 mark the first and third box as claimed. With 5 draws the third, which needs 10,
  // must still come out as unreached.
  GlobalValue.userInfo = Object.assign(new UserInfo(), { treasure: { luckyValue: 0, weekTimes: 5, reward: 0b101 } })
  const boxes = [2, 5, 10].map((weekTimes, index) => ({ id: index + 1, weekTimes }))
  expect(boxes.map(weeklyBoxState)).toEqual(['claimed', 'claimable', 'unreached'])
})
