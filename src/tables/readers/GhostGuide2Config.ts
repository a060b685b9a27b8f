import { BaseGuideConfig, GuideTypeData } from '#tables/BaseGuideConfig'
import { registerTable } from '#tables/registry'

/** The ghost's tutorial for players who begin with it. */
export class GhostGuide2Config extends BaseGuideConfig {
  declare static readonly inst: GhostGuide2Config
  protected readonly typeDataClass = GuideTypeData
}

registerTable('guideGhost2', GhostGuide2Config)
