import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A line of the commentary on a training; "%s" stands for who and what. */
export class GymBrocastTextTypeData extends rowOf<'gymBrocastText'>() {
  id = 0
}

export class GymBrocastText extends BaseConfig<GymBrocastTextTypeData> {
  declare static readonly inst: GymBrocastText
  protected readonly typeDataClass = GymBrocastTextTypeData
}

registerTable('gymBrocastText', GymBrocastText)
