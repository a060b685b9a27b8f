import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Goods of the shop with random offers. The row "config" has `refreshTime`, `refreshAmount` and `daySpcCnt` in `misc`. */
export class ShopBFTypeData extends rowOf<'shopBF'>() {}

export class ShopBFConfig extends BaseConfig<ShopBFTypeData> {
  declare static readonly inst: ShopBFConfig
  protected readonly typeDataClass = ShopBFTypeData
}

registerTable('shopBF', ShopBFConfig)
