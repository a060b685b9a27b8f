import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A step of the camera's flight that opens a battle. */
export class CutThroughAnimTypeData extends rowOf<'cutThroughAnim'>() {}

export class CutThroughAnimConfig extends BaseConfig<CutThroughAnimTypeData> {
  declare static readonly inst: CutThroughAnimConfig
  protected readonly typeDataClass = CutThroughAnimTypeData

  /** s; a step without a row takes none. */
  getTime(step: number): number {
    return this.getTypeData(step)?.time ?? 0
  }
}

registerTable('cutThroughAnim', CutThroughAnimConfig)
