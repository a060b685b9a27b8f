import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A state that the commentary names; of several the one with the highest `weight`. */
export class GymSpStateTypeData extends rowOf<'gymSpState'>() {
  id = 0
}

export class GymSpState extends BaseConfig<GymSpStateTypeData> {
  declare static readonly inst: GymSpState
  protected readonly typeDataClass = GymSpStateTypeData
}

registerTable('gymSpState', GymSpState)
