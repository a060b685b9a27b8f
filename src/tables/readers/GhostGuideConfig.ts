import { BaseGuideConfig, GhostGuideTypeData } from '#tables/BaseGuideConfig'
import { registerTable } from '#tables/registry'

/** The ghost's tutorial for players who began as a human. */
export class GhostGuideConfig extends BaseGuideConfig<GhostGuideTypeData> {
  declare static readonly inst: GhostGuideConfig
  protected readonly typeDataClass = GhostGuideTypeData
}

registerTable('guideGhost', GhostGuideConfig)
