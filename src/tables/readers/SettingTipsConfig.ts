/*
 * Registers the table of setting explanations; the row class only gives `id` a starting value, and
 * all look-ups come from `BaseConfig`.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The explanation of a setting. */
export class SettingTipsTypeData extends rowOf<'settingTip'>() {
  id = 0
}

export class SettingTipsConfig extends BaseConfig<SettingTipsTypeData> {
  declare static readonly inst: SettingTipsConfig
  protected readonly typeDataClass = SettingTipsTypeData
}

registerTable('settingTip', SettingTipsConfig)
