/*
 * Checks CouponChoice with made-up coupons whose ids are sorted by `choose` into sole ones, ones
 * that can be combined and, for FOREIGN, neither. The constructor already makes the first choice,
 * so the table compares that result directly, while the last test goes on to call toggle.
 */
import { expect, it } from 'vitest'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { CouponChoice } from '#modules/SelectCoupons/CouponChoice'

const [SMALL, LARGE, STACKING, ONCE, FOREIGN] = [1, 2, 3, 4, 5]
const VALUES = { [SMALL]: 10, [LARGE]: 30, [STACKING]: 20, [ONCE]: 5, [FOREIGN]: 99 }

/**
 * The cast is needed because the record carries just the fields that CouponChoice reads.
 */
const coupon = (id: number, expried = false) => ({ id, expried, couponsPrice: VALUES[id] }) as ItemInfo
const held = (id: number, count = 1) => Array.from({ length: count }, () => coupon(id))

/**
 * Each rest argument is the list of one kind, since CouponChoice takes the id of the first record
 * for the whole list.
 */
function choose(showPrice: number, ...kinds: ItemInfo[][]): CouponChoice {
  return new CouponChoice({ showPrice, coupons: [SMALL, LARGE], couponsMixList: [STACKING, ONCE], getMaxCnt: (id) => (id === ONCE ? 1 : 9999) }, kinds)
}
const chosen = ({ selected, couponsShopPrice }: CouponChoice) => [selected.map(({ itemInfo }) => itemInfo.id), couponsShopPrice]

// For the second case, three coupons of 20 exceed the price of 50, so 0 is left and the fourth is
// refused.
it.each([
  ['the best sole coupon', choose(50, held(SMALL), held(LARGE)), [LARGE], 20],
  ['several that can be combined, until the price is covered', choose(50, held(STACKING, 4)), [STACKING, STACKING, STACKING], 0],
  ['others that can be combined with the sole one', choose(50, held(STACKING, 2), held(LARGE)), [LARGE, STACKING], 0],
  ['no more of a kind than can be combined', choose(50, held(ONCE, 2)), [ONCE], 45],
  ['only a sole one for free goods', choose(0, held(SMALL), held(STACKING)), [SMALL], 0],
])('at first chooses %s', (_what, choice, ids, left) => {
  expect(chosen(choice)).toEqual([ids, left])
})

it('lists a stack of sole coupons as one line, and expired and unsuitable coupons separately', () => {
  // FOREIGN stays one line of 2, because a kind that doesn't suit the goods isn't split by expiry.
  const { usable, unusable } = choose(50, [...held(SMALL, 3), coupon(SMALL, true)], [coupon(STACKING, true), ...held(STACKING, 2)], held(FOREIGN, 2))
  const lines = [usable, unusable].map((list) => list.map(({ itemInfo, couponsCnt }) => `${itemInfo.id}×${couponsCnt}`))
  expect(lines).toEqual([
    ['1×3', '3×1', '3×1'],
    ['1×1', '3×1', '5×2'],
  ])
})

it('replaces a sole coupon by another, and refuses too many of a kind and any after the price is covered', () => {
  // LARGE and the first ONCE are chosen at first, which leaves 50 - 30 - 5 = 15 to pay. SMALL then
  // replaces LARGE and goes behind ONCE, leaving 35.
  const choice = choose(50, held(SMALL), held(LARGE), held(ONCE, 2))
  const [small, , , secondOnce] = choice.usable
  expect(choice.toggle(secondOnce)).toBe('该优惠券可同时使用数量已达上限')
  choice.toggle(small)
  expect(chosen(choice)).toEqual([[ONCE, SMALL], 35])

  // LARGE alone covers 30, so even the swap for SMALL is refused.
  const covered = choose(30, held(SMALL), held(LARGE))
  expect([covered.toggle(covered.usable[0]), chosen(covered)]).toEqual(['已达到最大优惠额度', [[LARGE], 0]])
})
