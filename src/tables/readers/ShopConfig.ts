import { MoneyName, RoleType, ShopPageType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { isBelowLimit } from '#tables/buyLimit'
import { derived, groupBy } from '#tables/derived'
import { settingsOf } from '#tables/getters'
import { listOf } from '#tables/listOf'
import type { ActivityConfig } from '#tables/readers/ActivityConfig'
import type { Price } from '#tables/readers/ItemConfig'
import { registerTable, tableReader } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

type Currency = keyof typeof MoneyName

/** The `type` of skins; roles have their `RoleType`. */
const SKIN = 11
/** The `onlyShow` of goods that are sold while an activity runs. */
export const WITH_ACTIVITY = 3
const NO_COUPON_LIMIT = 9999

const misc = settingsOf('misc')
const bonus = settingsOf('bonus')

/** Goods for the game's own currencies. */
export class ShopTypeData extends rowOf<'shop'>() {
  /** What the behaviour log calls it. */
  id!: number
  /** Variants of one offer share it; it is the id of one of them. */
  subID!: number
  pageType!: ShopPageType
  price!: Price | null
  showCurrencyType!: Currency
  /** Coupons of which one may be used. */
  coupons!: number[] | null
  /** Coupons that may pay a part together, and how many of each. */
  couponsMix!: { id: number; max: number }[] | null
  /** 0: on sale. One less than its `ShopOnlyShow`. */
  onlyShow = 0
  actEndShow = 0

  @misc.value() readonly dbUrl!: string | undefined
  @misc.value(0) readonly currencyLevel!: number
  @misc.value() readonly roleID!: number | undefined
  @misc.value() readonly roleType!: RoleType | undefined
  @misc.value() private readonly activityID!: number | undefined
  @bonus.list() readonly roleList!: { id: number; day?: number }[] | undefined
  @bonus.list() readonly skinList!: { id: number; day?: number }[] | undefined

  get showPrice(): number {
    return Number(this.price?.[this.showCurrencyType]) || 0
  }

  get priceUnit(): string {
    return (this.price && MoneyName[this.showCurrencyType]) || ''
  }

  get couponsMixList(): number[] {
    return [...new Set(listOf(this.couponsMix).map(({ id }) => id))]
  }

  getMaxCnt(couponId: number): number {
    return listOf(this.couponsMix).find(({ id }) => id === couponId)?.max ?? NO_COUPON_LIMIT
  }

  /** Also true for goods that have no activity. */
  get isActivityEnd(): boolean {
    const { activity } = this
    return !activity || activity.isExpired || !activity.isDisplay
  }

  get isActivityNoOpen(): boolean {
    return !!this.activity?.actNoOpen
  }

  private get activity() {
    return this.onlyShow === WITH_ACTIVITY && this.activityID ? tableReader<ActivityConfig>('activity').getTypeData(this.activityID) : null
  }
}

export class ShopConfig extends BaseConfig<ShopTypeData> {
  declare static readonly inst: ShopConfig
  protected readonly typeDataClass = ShopTypeData

  private readonly index = derived((rows: readonly ShopTypeData[]) => {
    const ids = [...new Set(rows.map((row) => row.subID || row.shopID))]
    const offers = ids.map((id) => this.getTypeData(id)).filter((row) => row !== null)
    const variants = rows.filter((row) => row.subID).sort((a, b) => a.showPrice - b.showPrice)
    const pages = groupBy(offers, (row) => row.pageType)
    return { ids, pages, groups: groupBy(variants, (row) => row.subID), figures: groupBy(pages.get(ShopPageType.ROLE) ?? [], (row) => row.type) }
  })

  /** Puts the variants of each offer together; the first look-up does it by itself. */
  orderSubID() {
    return this.index(this.dicList)
  }

  /** The ids of all offers. */
  get goodsIDList(): readonly number[] {
    return this.orderSubID().ids
  }

  /** The cheapest first. */
  getGoodsBySubID(subID: number): readonly ShopTypeData[] {
    return this.orderSubID().groups.get(subID) ?? []
  }

  getItemsByPageType(pageType: ShopPageType): readonly ShopTypeData[] {
    return this.orderSubID().pages.get(pageType) ?? []
  }

  get allSaleHuman(): readonly ShopTypeData[] {
    return this.orderSubID().figures.get(RoleType.HUMAN) ?? []
  }

  get allSaleGhost(): readonly ShopTypeData[] {
    return this.orderSubID().figures.get(RoleType.GHOST) ?? []
  }

  get allSaleSkin(): readonly ShopTypeData[] {
    return this.orderSubID().figures.get(SKIN) ?? []
  }

  canBuyLimitItem(shopID: number): boolean {
    GlobalValue.userInfo.shopLimit ??= {}
    return isBelowLimit(this.getTypeData(shopID), shopID, GlobalValue.userInfo.shopLimit)
  }
}

registerTable('shop', ShopConfig)
