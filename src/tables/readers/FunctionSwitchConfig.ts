/*
 * Tells whether parts of the client are on, by looking up a row of `functionSwitch` under a fixed
 * name.
 */
import { Config } from '#common/Config'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

export class FunctionSwitchTypeData extends rowOf<'functionSwitch'>() {}

/** Parts of the client that the tables switch off for everybody. */
export class FunctionSwitchConfig extends BaseConfig<FunctionSwitchTypeData> {
  declare static readonly inst: FunctionSwitchConfig
  protected readonly typeDataClass = FunctionSwitchTypeData

  get enableCustomize(): boolean {
    return this.isOn('WispwoldCustomize')
  }

  get enableShopRMB(): boolean {
    // The row alone does not decide: while `Config.iosGameReview` is set, this stays off whatever
    // the table says.
    return this.isOn('WispwoldShopRMB') && !Config.iosGameReview
  }

  get enabledTreasure(): boolean {
    return this.isOn('WispwoldTreasure')
  }

  private isOn(id: string): boolean {
    // Only the number 1 means on; a missing row compares as undefined and so counts as off.
    return this.getTypeData(id)?.value === 1
  }
}

registerTable('functionSwitch', FunctionSwitchConfig)
