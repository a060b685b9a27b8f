import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The cone of light before a role; its angle stands in the role's row. */
export class FanLightTypeData extends rowOf<'fanLight'>() {
  range = 0
  /** Radius of the lit circle around the role. */
  centerRange = 0
  intensity = 0
  /** Hex digits. */
  color = ''
  offsetBehind = 0
}

export class FanLightConfig extends BaseConfig<FanLightTypeData> {
  declare static readonly inst: FanLightConfig
  protected readonly typeDataClass = FanLightTypeData
}

registerTable('fanLight', FanLightConfig)
