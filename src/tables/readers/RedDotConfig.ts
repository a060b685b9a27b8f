import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A kind of red dot; `id` is a `RedDotId`. */
export class RedDotTypeData extends rowOf<'redDot'>() {
  /** The dots of one area share its places, see `redDotLimit` of `CommConfig`. */
  areaType!: number
  /** The smaller, the earlier it gets a place. */
  priority!: number
}

export class RedDotConfig extends BaseConfig<RedDotTypeData> {
  declare static readonly inst: RedDotConfig
  protected readonly typeDataClass = RedDotTypeData
}

registerTable('redDot', RedDotConfig)
