/*
 * Splits the `shopRecommend` rows by `goodType` into two lists, one for roles and skins together
 * and one for items. Both getters pass `dicList` to a function made by `derived`, and `inOrder`
 * does the selecting and sorting.
 */
import { ShopRecommendType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { derived } from '#tables/derived'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

type Rows = readonly ShopRecommendTypeData[]

/** Goods on the shop's first page. */
export class ShopRecommendTypeData extends rowOf<'shopRecommend'>() {
  goodType!: ShopRecommendType
}

export class ShopRecommendConfig extends BaseConfig<ShopRecommendTypeData> {
  declare static readonly inst: ShopRecommendConfig
  protected readonly typeDataClass = ShopRecommendTypeData

  private readonly figures = derived((rows: Rows) => inOrder(rows, ShopRecommendType.ROLE, ShopRecommendType.SKIN))
  private readonly items = derived((rows: Rows) => inOrder(rows, ShopRecommendType.ITEM))

  /** Roles and skins. */
  get roleDataList(): Rows {
    return this.figures(this.dicList)
  }

  get itemDataList(): Rows {
    return this.items(this.dicList)
  }
}

function inOrder(rows: Rows, ...types: ShopRecommendType[]): Rows {
  // `filter` makes a new array, so `sort` does not reorder the table's own list. Lower `order`
  // comes first.
  return rows.filter((row) => types.includes(row.goodType)).sort((a, b) => a.order - b.order)
}

registerTable('shopRecommend', ShopRecommendConfig)
