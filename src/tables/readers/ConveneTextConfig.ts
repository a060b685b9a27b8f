/*
 * Binds the rows of the table `conveneText`, each marked with a `RoleType`, to a reader that adds
 * no lookups of its own to those of `BaseConfig`.
 */
import type { RoleType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A ready-made text to call teammates with. */
export class ConveneTextTypeData extends rowOf<'conveneText'>() {
  type!: RoleType
}

export class ConveneTextConfig extends BaseConfig<ConveneTextTypeData> {
  declare static readonly inst: ConveneTextConfig
  protected readonly typeDataClass = ConveneTextTypeData
}

registerTable('conveneText', ConveneTextConfig)
