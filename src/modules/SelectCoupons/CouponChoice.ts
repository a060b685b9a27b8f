import type { ItemInfo } from '#models/vo/ItemInfo'
import { listOf } from '#tables/listOf'
import type { ShopTypeData } from '#tables/readers/ShopConfig'

export type CouponGoods = Pick<ShopTypeData, 'coupons' | 'couponsMixList' | 'getMaxCnt' | 'showPrice'>

/** One line of a list: a coupon, or a stack of which only the first can be used. */
export interface SelectCouponInfo {
  itemInfo: ItemInfo
  couponsCnt: number
  couponsPrice: number
  /** Only one coupon of this kind can be used; others can be combined. */
  isSole: boolean
}

/** The player's coupons for one purchase, and which of them are chosen. */
export class CouponChoice {
  readonly usable: SelectCouponInfo[] = []
  readonly unusable: SelectCouponInfo[] = []
  /** In the order in which they were chosen. */
  selected: SelectCouponInfo[] = []

  /** `held`: the bag's records, a list for each kind of coupon. */
  constructor(
    private readonly goods: CouponGoods,
    held: readonly (readonly ItemInfo[])[],
  ) {
    for (const records of held) if (records.length > 0) this.addKind(records)
    this.calculateMaxCoupon()
  }

  private addKind(records: readonly ItemInfo[]): void {
    const [{ id }] = records
    const isSole = listOf(this.goods.coupons).includes(id)
    const lineOf = (stack: readonly ItemInfo[]) => ({ itemInfo: stack[0], couponsCnt: stack.length, couponsPrice: stack[0].couponsPrice, isSole })
    if (!isSole && !this.goods.couponsMixList.includes(id)) {
      this.unusable.push(lineOf(records))
      return
    }
    const valid = records.filter((record) => !record.expried)
    this.unusable.push(...records.filter((record) => record.expried).map((record) => lineOf([record])))
    if (!isSole) this.usable.push(...valid.map((record) => lineOf([record])))
    else if (valid.length > 0) this.usable.push(lineOf(valid))
  }

  /** Chooses the best sole coupon, then others until the price is covered. */
  private calculateMaxCoupon(): void {
    const soles = this.usable.filter(({ isSole }) => isSole)
    this.selected = soles.sort((a, b) => b.couponsPrice - a.couponsPrice).slice(0, 1)
    for (const line of this.usable) if (!line.isSole) this.toggle(line)
  }

  private get total(): number {
    return this.selected.reduce((sum, line) => sum + line.couponsPrice, 0)
  }

  /** What is left to pay. */
  get couponsShopPrice(): number {
    return Math.max(0, this.goods.showPrice - this.total)
  }

  /** Chooses a line or gives it up. Returns the reason if it can't be chosen. */
  toggle(line: SelectCouponInfo): string | undefined {
    const { selected } = this
    const { id } = line.itemInfo
    if (selected.includes(line)) this.selected = selected.filter((one) => one !== line)
    else if (this.couponsShopPrice === 0) return '已达到最大优惠额度'
    else if (line.isSole) this.selected = [...selected.filter(({ isSole }) => !isSole), line]
    else if (selected.filter(({ itemInfo }) => itemInfo.id === id).length >= this.goods.getMaxCnt(id)) return '该优惠券可同时使用数量已达上限'
    else selected.push(line)
    return undefined
  }
}
