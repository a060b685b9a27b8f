import { BaseLinesConfig } from '#tables/BaseLinesConfig'
import { rowOf } from '#tables/rowOf'

export class leaveMessageFemaleConfigTypeData extends rowOf<'leaveMessageDefault'>() {}

/** Messages to women who get a gift for a first win. There is no table of them. */
export class leaveMessageFemaleConfig extends BaseLinesConfig<leaveMessageFemaleConfigTypeData> {
  declare static readonly inst: leaveMessageFemaleConfig
  protected readonly typeDataClass = leaveMessageFemaleConfigTypeData
}
