/*
 * Builds the shop's tabs from the `store` rows that `isOffered` accepts, in ascending `orderId`.
 * Two of the pages also depend on switches in `FunctionSwitchConfig`.
 */
import { StorePage } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { derived } from '#tables/derived'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The button of a page of the shop; `id` is its `StorePage`. */
export class StoreTypeData extends rowOf<'store'>() {
  orderId = 0
  isShield = 0
  extraParams!: { shopRmbList?: number[] } | null
}

export class StoreConfig extends BaseConfig<StoreTypeData> {
  declare static readonly inst: StoreConfig
  protected readonly typeDataClass = StoreTypeData

  private readonly tabs = derived((rows: readonly StoreTypeData[]) => rows.filter(isOffered).sort((a, b) => a.orderId - b.orderId))

  getBtnTabList(): readonly StoreTypeData[] {
    return this.tabs(this.dicList)
  }
}

function isOffered({ id, isShield }: StoreTypeData): boolean {
  // Any value but 0 hides the page, whatever the switches say.
  if (isShield) return false
  if (id === StorePage.EMoney) return FunctionSwitchConfig.inst.enableShopRMB
  // For a page other than `Treasure` the first half is already true, so it is offered without
  // asking a switch.
  return id !== StorePage.Treasure || FunctionSwitchConfig.inst.enabledTreasure
}

registerTable('store', StoreConfig)
