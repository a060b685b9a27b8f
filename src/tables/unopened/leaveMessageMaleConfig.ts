import { BaseLinesConfig } from '#tables/BaseLinesConfig'
import { rowOf } from '#tables/rowOf'

export class leaveMessageMaleConfigTypeData extends rowOf<'leaveMessageDefault'>() {}

/** Messages to men who get a gift for a first win. There is no table of them. */
export class leaveMessageMaleConfig extends BaseLinesConfig<leaveMessageMaleConfigTypeData> {
  declare static readonly inst: leaveMessageMaleConfig
  protected readonly typeDataClass = leaveMessageMaleConfigTypeData
}
