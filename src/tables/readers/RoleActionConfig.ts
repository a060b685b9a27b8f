import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** An animation of role skeletons. */
export class RoleActionTypeData extends rowOf<'roleAction'>() {
  /** -1: for ever. */
  loopTimes = -1
  /** 1: ends when the role changes its skin. */
  break = 1
}

export class RoleActionConfig extends BaseConfig<RoleActionTypeData> {
  declare static readonly inst: RoleActionConfig
  protected readonly typeDataClass = RoleActionTypeData
}

registerTable('roleAction', RoleActionConfig)
