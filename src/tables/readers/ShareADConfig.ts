import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** What watching an advertisement or sharing brings. */
export class ShareADTypeData extends rowOf<'shareAD'>() {
  /** 0: it is off. */
  dayLimit!: number
  /** `disTime`: seconds off a box's wait. */
  args!: { disTime?: number; bonus?: object } | null
}

export class ShareADConfig extends BaseConfig<ShareADTypeData> {
  declare static readonly inst: ShareADConfig
  protected readonly typeDataClass = ShareADTypeData
}

registerTable('shareAD', ShareADConfig)
