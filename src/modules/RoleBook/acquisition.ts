/** How the player can get a role or a skin, and how much he saves by coupons. */

import type { ItemInfo } from '#models/vo/ItemInfo'
import { listOf } from '#tables/listOf'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { WITH_ACTIVITY } from '#tables/readers/ShopConfig'

/** Pages of the bar's "ctrlState". The others are 1 + the `onlyShow` of the goods. */
export enum AcquisitionPage {
  OWNED = 0,
  FOR_SALE = 1,
  UNOBTAINABLE = 2,
  BY_ACTIVITY = 4,
  NOT_STARTED = 9,
  TRIAL_CARD = 10,
}

type Goods = Pick<ShopTypeData, 'onlyShow' | 'actEndShow' | 'misc'>
type Activity = Pick<ActivityTypeData, 'actNoOpen' | 'isExpired' | 'isDisplay'>

export interface Offer {
  goods: Goods | null
  /** The activity that the goods name. */
  activity: Activity | null
  /** The role itself, not one of its other skins. */
  isRole: boolean
  isOwnedForEver: boolean
  hasTrialCard: boolean
}

export function acquisitionPage({ goods, activity, isRole, isOwnedForEver, hasTrialCard }: Offer): number {
  if (!goods) return AcquisitionPage.UNOBTAINABLE
  if (isOwnedForEver) return AcquisitionPage.OWNED
  if (isRole && hasTrialCard) return AcquisitionPage.TRIAL_CARD
  const ownPage = 1 + goods.onlyShow
  if (goods.onlyShow !== WITH_ACTIVITY || !goods.misc) return ownPage
  if (!goods.misc.activityID) return isRole ? ownPage : AcquisitionPage.UNOBTAINABLE
  if (activity?.actNoOpen) return AcquisitionPage.NOT_STARTED
  return !activity || activity.isExpired || !activity.isDisplay ? 1 + goods.actEndShow : ownPage
}

type Coupon = Pick<ItemInfo, 'id' | 'couponsPrice'>
type PricedGoods = Pick<ShopTypeData, 'showPrice' | 'coupons' | 'couponsMixList' | 'getMaxCnt'>

/** The best single coupon and then those that may be combined, up to the price. `held`: the unexpired entries of the bag, in the table's order. */
export function calculateMaxCoupon(goods: PricedGoods, held: readonly Coupon[]): number {
  const isSingle = ({ id }: Coupon) => listOf(goods.coupons).includes(id)
  const singles = held.filter((coupon) => isSingle(coupon) && coupon === held.find(({ id }) => id === coupon.id))
  let sum = Math.max(0, ...singles.map((coupon) => coupon.couponsPrice))
  const taken = new Map<number, number>()
  for (const { id, couponsPrice } of held.filter((coupon) => !isSingle(coupon) && goods.couponsMixList.includes(coupon.id))) {
    const count = taken.get(id) ?? 0
    if (count >= goods.getMaxCnt(id)) continue
    taken.set(id, count + 1)
    sum += couponsPrice
  }
  return Math.min(sum, goods.showPrice)
}
