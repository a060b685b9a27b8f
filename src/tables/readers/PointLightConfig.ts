import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A round light that a role or an effect carries. */
export class PointLightTypeData extends rowOf<'pointLight'>() {
  range = 0
  intensity = 0
  /** Hex digits. */
  color = ''
  /** 0: if it belongs to an effect, it is off at first. */
  enable = 1

  clone(): PointLightTypeData {
    return Object.assign(new PointLightTypeData(), this)
  }
}

export class PointLightConfig extends BaseConfig<PointLightTypeData> {
  declare static readonly inst: PointLightConfig
  protected readonly typeDataClass = PointLightTypeData
}

registerTable('pointLight', PointLightConfig)
