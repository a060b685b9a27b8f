import { BaseGuideConfig, GhostGuideTypeData } from '#tables/BaseGuideConfig'
import { registerTable } from '#tables/registry'

/** The ghost's tutorial for players who begin with it. */
export class GhostGuide2Config extends BaseGuideConfig<GhostGuideTypeData> {
  declare static readonly inst: GhostGuide2Config
  protected readonly typeDataClass = GhostGuideTypeData
}

registerTable('guideGhost2', GhostGuide2Config)
