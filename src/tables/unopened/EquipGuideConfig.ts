import { BaseGuideConfig, GuideTypeData } from '#tables/BaseGuideConfig'

export class EquipGuideTypeData extends GuideTypeData {}

/** The steps of a tutorial about equipment, which has no table. */
export class EquipGuideConfig extends BaseGuideConfig {
  declare static readonly inst: EquipGuideConfig
  protected readonly typeDataClass = EquipGuideTypeData
}
