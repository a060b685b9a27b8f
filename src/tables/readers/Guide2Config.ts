import { BaseGuideConfig, GuideTypeData } from '#tables/BaseGuideConfig'
import { registerTable } from '#tables/registry'

/** The human's tutorial for players who began as the ghost. */
export class Guide2Config extends BaseGuideConfig {
  declare static readonly inst: Guide2Config
  protected readonly typeDataClass = GuideTypeData
}

registerTable('guide2', Guide2Config)
