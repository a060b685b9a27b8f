/*
 * Declares the rows of `smallMapTag` and registers their reader, which adds no lookups to those of
 * `BaseConfig`. `denseFog` is taken from the `misc` settings, with false as its default.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { ScriptRef } from '#tables/ScriptRef'

const misc = settingsOf('misc')

/** A mark on the minimap. */
export class SmallMapTagTypeData extends rowOf<'smallMapTag'>() {
  /**
   * Can be null, so check it before use.
   */
  clickScript!: ScriptRef | null

  /** The minimap's fog opens around it. */
  @misc.value(false) readonly denseFog!: number | false
}

export class SmallMapTagConfig extends BaseConfig<SmallMapTagTypeData> {
  declare static readonly inst: SmallMapTagConfig
  protected readonly typeDataClass = SmallMapTagTypeData
}

registerTable('smallMapTag', SmallMapTagConfig)
