import { BaseConfig } from '#tables/BaseConfig'
import { leaveMessageGiftTypeData } from '#tables/readers/leaveMessageGiftConfig'

/** Gifts for a first win that everybody may be offered. There is no table of them. */
export class leaveMessageCommConfig extends BaseConfig<leaveMessageGiftTypeData> {
  declare static readonly inst: leaveMessageCommConfig
  protected readonly typeDataClass = leaveMessageGiftTypeData
}
