import { BaseGuideConfig, GuideTypeData } from '#tables/BaseGuideConfig'
import { registerTable } from '#tables/registry'

/** The human's tutorial for players who begin with it. */
export class GuideConfig extends BaseGuideConfig {
  declare static readonly inst: GuideConfig
  protected readonly typeDataClass = GuideTypeData
}

registerTable('guide', GuideConfig)
