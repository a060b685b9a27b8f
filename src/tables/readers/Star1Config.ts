/*
 * Registers the reader of `star_1`; its rows and lookups come unchanged from the base classes that
 * `Star2Config` also extends.
 */
import { BaseStarConfig, BaseStarTypeData } from '#tables/BaseStarConfig'
import { registerTable } from '#tables/registry'

export class Star1TypeData extends BaseStarTypeData {}

/** Grades of the ranked mode. */
export class Star1Config extends BaseStarConfig<Star1TypeData> {
  declare static readonly inst: Star1Config
  protected readonly typeDataClass = Star1TypeData
}

registerTable('star_1', Star1Config)
