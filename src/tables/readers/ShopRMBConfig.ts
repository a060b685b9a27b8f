/*
 * Reads the `shopRMB` table and tells whether a row can still be bought, by handing the row, its
 * id and the player's `rmbShopLimit` record to `isBelowLimit`.
 */
import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { isBelowLimit } from '#tables/buyLimit'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Goods for real money. */
export class ShopRMBTypeData extends rowOf<'shopRMB'>() {
  /** Yuan. */
  price!: number
  /** Hundredths; 0: none. */
  discount!: number
}

export class ShopRMBConfig extends BaseConfig<ShopRMBTypeData> {
  declare static readonly inst: ShopRMBConfig
  protected readonly typeDataClass = ShopRMBTypeData

  canBuyLimitItem(id: number): boolean {
    // A missing record is created on the shared user info, so this check can write to it.
    GlobalValue.userInfo.rmbShopLimit ??= {}
    return isBelowLimit(this.getTypeData(id), id, GlobalValue.userInfo.rmbShopLimit)
  }
}

registerTable('shopRMB', ShopRMBConfig)
