import type { BuyCounts } from '#models/vo/userRecords'

interface LimitedGoods {
  /** The period that purchases are counted in; none: no limit. */
  limitType: number
  limitTimes: number
}

/** Goods without a row cannot be bought. */
export function isBelowLimit(goods: LimitedGoods | null, id: number, counts: BuyCounts): boolean {
  if (!goods) return false
  return !goods.limitType || (counts[goods.limitType]?.[id] ?? 0) < goods.limitTimes
}
