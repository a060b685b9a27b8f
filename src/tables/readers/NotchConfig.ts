import { commonHooks } from '#common/commonHooks'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The notch of a phone model that doesn't report it. */
export class NotchTypeData extends rowOf<'notch'>() {}

export class NotchConfig extends BaseConfig<NotchTypeData> {
  declare static readonly inst: NotchConfig
  protected readonly typeDataClass = NotchTypeData
}

/** Also asked before the tables are there, when the screen is resized during the start. Most models have no row. */
commonHooks.notchHeight = (model) => (NotchConfig.inst.isSetDataSource && NotchConfig.inst.getTypeData(model, false)?.height) || 0

registerTable('notch', NotchConfig)
