/*
 * Lists what is bought with real money. `product` gives each the common columns, and `more` adds
 * what the purchase brings. The recharge packs take ids from `firstRecharge` on: six prices fill 3
 * to 8, and a seventh would collide with `oneYuan` at 9.
 */
import { ItemId } from '#common/define/Enums'
import { sample } from '../sample'

const PER_YUAN = 10

/** The screens name these ids. */
export const PRODUCTS = { monthCard: 1, weekCard: 2, firstRecharge: 3, oneYuan: 9, pass: 10, weekend: 11, grandPass: 12, seasonCard: 13 } as const

/** The prices of the recharge packs, whose products begin with `firstRecharge`. */
export const RECHARGES = [6, 18, 30, 98, 328, 648]
const DAILY = 1

const SEASON_FLOW_ITEM = 608_002
/**
 * Typed as plain numbers so that `includes` accepts any product id, not just these three.
 */
const NOT_FOR_VOUCHERS: readonly number[] = [PRODUCTS.oneYuan, PRODUCTS.weekend, PRODUCTS.grandPass]

/**
 * For other products the voucher amount equals the full price; the listed ones lack both columns.
 */
const forVouchers = (id: number, price: number) => (NOT_FOR_VOUCHERS.includes(id) ? {} : { isDiYongJin: 1, diYongJin: price })
const product = (id: number, name: string, price: number, more: object = {}) => ({
  id,
  name,
  price,
  iosProductId: `product${id}`,
  ...forVouchers(id, price),
  ...more,
})
/** After the purchase of a card the player is asked whether to look at his decorations, so each card brings one. */
const fireflies = (day: number) => ({ frameList: [{ id: 501, day }] })
/**
 * Comes wrapped in `extra_bonus`, ready to spread. The week card unwraps it to merge it with the
 * fireflies, since a second `extra_bonus` would replace the first.
 */
const one = (id: ItemId, amount = 1) => ({ extra_bonus: { itemList: [{ id, amount }] } })

/**
 * The pack at 6 gives 60 and an extra of 0, because `i && price` is 0 for the first; the pack at
 * 18 gives 180 and 18 extra.
 */
export default sample('shopRMB', [
  product(PRODUCTS.monthCard, '月卡', 30, { emoney: 300, extra_bonus: fireflies(30) }),
  product(PRODUCTS.weekCard, '周卡', 12, { emoney: 120, extra_bonus: { ...one(ItemId.DOUBLE_EXP_COUNT).extra_bonus, ...fireflies(7) } }),
  ...RECHARGES.map((price, i) => product(PRODUCTS.firstRecharge + i, `${price * PER_YUAN}朱玉`, price, { emoney: price * PER_YUAN, extra_emoney: i && price })),
  product(PRODUCTS.oneYuan, '一元礼包', 1, { emoney: 10, limitType: DAILY, limitTimes: 1, ...one(ItemId.EXP_CARD2, 2) }),
  product(PRODUCTS.pass, '进阶通行证', 68, one(ItemId.ORDINARY_ADV_PASS_CHECK)),
  product(PRODUCTS.weekend, '周末礼包', 6, { emoney: 60 }),
  product(PRODUCTS.grandPass, '豪华通行证', 88, one(ItemId.EXP_ADV_PASS_CHECK)),
  product(PRODUCTS.seasonCard, '季卡', 88, {
    emoney: 880,
    extra_bonus: { itemList: [ItemId.SCREEN_EYE, SEASON_FLOW_ITEM].map((id) => ({ id, amount: 1 })) },
  }),
])
