import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Makes the use of a skill depend on the state of another one. */
export class SkillConditionTypeData extends rowOf<'skillCondition'>() {
  /** The event that checks it. */
  conditionType!: string
  conditionArg!: { skills?: number[] } | null
}

export class SkillConditionConfig extends BaseConfig<SkillConditionTypeData> {
  declare static readonly inst: SkillConditionConfig
  protected readonly typeDataClass = SkillConditionTypeData
}

registerTable('skillCondition', SkillConditionConfig)
