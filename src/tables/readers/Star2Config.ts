import { BaseStarConfig, BaseStarTypeData } from '#tables/BaseStarConfig'
import { registerTable } from '#tables/registry'

export class Star2TypeData extends BaseStarTypeData {}

/** Levels of the free mode. */
export class Star2Config extends BaseStarConfig<Star2TypeData> {
  declare static readonly inst: Star2Config
  protected readonly typeDataClass = Star2TypeData

  /** Unlike grades, levels count their stars from 0. */
  override getCurDanStar(stars: number): number {
    return this.getLevelInfoByStar(stars)?.curDanStar ?? 0
  }
}

registerTable('star_2', Star2Config)
