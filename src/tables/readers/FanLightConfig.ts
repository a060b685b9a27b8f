import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The cone of light in front of a role. Its angle is a column of the role. */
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
