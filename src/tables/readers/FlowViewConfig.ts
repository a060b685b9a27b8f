import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** An animated decoration. For each `FlowViewInMode` it has a column with its place and scale, `{ x, y, s }`, by `RoleType`. */
export class FlowViewTypeData extends rowOf<'flowView'>() {}

export class FlowViewConfig extends BaseConfig<FlowViewTypeData> {
  declare static readonly inst: FlowViewConfig
  protected readonly typeDataClass = FlowViewTypeData
}

registerTable('flowView', FlowViewConfig)
