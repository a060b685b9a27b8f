/*
 * Pins down the rules of the role book with small tables of input and expected result: the order
 * of the role list, the page of the button bar, the best coupon saving, the text and colour of an
 * attribute, and the gap between clicks. Each test calls the exported functions directly with
 * plain objects, so no window or game data is set up. The click test differs from the rest,
 * because its calls depend on what earlier ones left behind.
 */
import { expect, test } from 'vitest'
import type { Offer } from '#modules/RoleBook/acquisition'
import { acquisitionPage, calculateMaxCoupon } from '#modules/RoleBook/acquisition'
import { formatProp } from '#modules/RoleBook/propValues'
import { RoleBookDefine, RoleSkinBtnType } from '#modules/RoleBook/RoleBookDefine'
import { compareStandings } from '#modules/RoleBook/roleOrder'

test('lists the current role first, then owned ones by level, then those with trial cards', () => {
  const role = (id: number, level: number, flags = '') => ({
    id,
    level,
    isOwned: flags.includes('o'),
    isForEver: flags.includes('f'),
    isCurrent: flags.includes('c'),
    hasTrialCards: flags.includes('t'),
  })
  // Roles 3 and 4 tie on level 50, so the permanent one leads. Role 7 at level 0 precedes role 6
  // at level 40: without ownership a higher level doesn't lift a role.
  const ordered = [role(1, 1, 'ofc'), role(2, 60, 'o'), role(3, 50, 'of'), role(4, 50, 'o'), role(5, 0, 't'), role(7, 0), role(6, 40)]
  // Sorting is stable, so starting from the reverse exposes a comparator that wrongly returns 0
  // for a pair.
  expect([...ordered].reverse().sort(compareStandings)).toEqual(ordered)
})

const running = { actNoOpen: false, isExpired: false, isDisplay: true }
const withActivity = { onlyShow: 3, actEndShow: 6, misc: { activityID: 1 } }

test.each<[string, Partial<Offer>, number]>([
  ['for sale', {}, 1],
  ['without goods', { goods: null, isOwnedForEver: true }, 2],
  ['owned', { isOwnedForEver: true, hasTrialCard: true }, 0],
  ['a role with a trial card', { hasTrialCard: true }, 10],
  ['a skin of that role', { hasTrialCard: true, isRole: false }, 1],
  ['a role that names no activity', { goods: { ...withActivity, misc: {} } }, 4],
  ['a skin that names no activity', { goods: { ...withActivity, misc: {} }, isRole: false }, 2],
  ['while the activity runs', { goods: withActivity }, 4],
  ['before it', { goods: withActivity, activity: { ...running, actNoOpen: true } }, 9],
  ['after it', { goods: withActivity, activity: { ...running, isExpired: true } }, 7],
])('the page of the button bar: %s', (_name, offer, page) => {
  const goods = { onlyShow: 0, actEndShow: 0, misc: null }
  // The row's fields are spread last so that they override the defaults.
  expect(acquisitionPage({ goods, activity: running, isRole: true, isOwnedForEver: false, hasTrialCard: false, ...offer })).toBe(page)
})

// In the second row 50 + 3 × 20 gives 110, and the single coupon of 30 isn't added. The first row
// reaches the same 110 but is cut to the price of 100.
test.each([
  [100, 9, [30, 50], [20, 20, 20], 100],
  [200, 9, [30, 50], [20, 20, 20], 110],
  [60, 9, [80], [], 60],
  [100, 1, [], [20, 20], 20],
])('coupons on a price of %i, at most %i combined: singles %j and %j save %i', (showPrice, most, singles, mixed, saving) => {
  // Singles get the ids 0 and 1 from their index, which must match `coupons` below; id 9 marks the
  // combinable ones.
  const held = [...singles.map((couponsPrice, id) => ({ id, couponsPrice })), ...mixed.map((couponsPrice) => ({ id: 9, couponsPrice }))]
  expect(calculateMaxCoupon({ showPrice, coupons: [0, 1], couponsMixList: [9], getMaxCnt: () => most }, held)).toBe(saving)
})

// -6 loses its sign and is cut to the cap 5. 9.6 is shown as 10% but keeps the colour of a value
// below its cap.
test.each([
  [4.256, 5, '', '4.26', '#7EA8BF'],
  [-6, 5, '秒', '5', '#D5AD5C'],
  [0, 0, '', '0', '#7E8186'],
  [9.6, 10, '%', '10%', '#7EA8BF'],
])('an attribute of %d with the cap %d', (value, maxValue, unit, text, color) => {
  expect(formatProp({ value, maxValue, unit })).toEqual({ text, color })
})

test('accepts one click in a second, but clicks on the experience button and after it are always accepted', () => {
  const { typeBtnUp, typeBtnStory } = RoleSkinBtnType
  // Pairs of button and time in milliseconds. 5999 is ignored, being 999 after 5000, while 6400
  // passes because the click before it was on the experience button.
  const clicks = [typeBtnStory, 5000, typeBtnStory, 5999, typeBtnUp, 6000, typeBtnUp, 6200, typeBtnStory, 6400, typeBtnStory, 6600]
  const ignored = [0, 2, 4, 6, 8, 10].map((i) => RoleBookDefine.checkGapTime(clicks[i], clicks[i + 1]))
  expect(ignored).toEqual([false, true, false, false, false, true])
})
