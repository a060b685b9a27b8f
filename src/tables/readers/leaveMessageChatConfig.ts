import { BaseLinesConfig } from '#tables/BaseLinesConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A line of thanks for the gift for a first win. */
export class leaveMessageChatConfigTypeData extends rowOf<'leaveMessageChat'>() {}

export class leaveMessageChatConfig extends BaseLinesConfig<leaveMessageChatConfigTypeData> {
  declare static readonly inst: leaveMessageChatConfig
  protected readonly typeDataClass = leaveMessageChatConfigTypeData
}

registerTable('leaveMessageChat', leaveMessageChatConfig)
