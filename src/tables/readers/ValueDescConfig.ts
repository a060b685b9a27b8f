import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A kind of bonus that equipment gives. It has two variants with caps and units of their own. */
export class ValueDescTypeData extends rowOf<'valueDesc'>() {
  unit = ''
  unit1 = ''
  /** 1: adds to a base value that the role screen shows itself. */
  isAffectBase = 0
  /** 1: changes cooldowns. */
  isAffectCD = 0
}

export class ValueDescConfig extends BaseConfig<ValueDescTypeData> {
  declare static readonly inst: ValueDescConfig
  protected readonly typeDataClass = ValueDescTypeData
}

registerTable('valueDesc', ValueDescConfig)
