import { BaseLinesConfig } from '#tables/BaseLinesConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A message to send with the gift for a first win. */
export class leaveMessageDefaultConfigTypeData extends rowOf<'leaveMessageDefault'>() {}

export class leaveMessageDefaultConfig extends BaseLinesConfig<leaveMessageDefaultConfigTypeData> {
  declare static readonly inst: leaveMessageDefaultConfig
  protected readonly typeDataClass = leaveMessageDefaultConfigTypeData
}

registerTable('leaveMessageDefault', leaveMessageDefaultConfig)
