import { BaseGuideConfig, GuideTypeData } from '#tables/BaseGuideConfig'
import { registerTable } from '#tables/registry'

/** The ghost's tutorial for players who began as a human. */
export class GhostGuideConfig extends BaseGuideConfig {
  declare static readonly inst: GhostGuideConfig
  protected readonly typeDataClass = GuideTypeData
}

registerTable('guideGhost', GhostGuideConfig)
