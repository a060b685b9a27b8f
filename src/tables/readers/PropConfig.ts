import type { RoleType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { derived } from '#tables/derived'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A property of roles that the role book shows as a bar. */
export class PropTypeData extends rowOf<'prop'>() {
  /** The column of the role table with its base value. */
  name!: string
  /** Value descriptions whose bonuses add to it. */
  affectValueDesc: number[] | null = []
  /** For whom it is shown. */
  showType: RoleType[] | null = []
  /** The value at which the bar is full. */
  max = 0
}

export class PropConfig extends BaseConfig<PropTypeData> {
  declare static readonly inst: PropConfig
  protected readonly typeDataClass = PropTypeData

  private readonly shown = derived((rows: readonly PropTypeData[]) => rows.filter((row) => !!row.showType?.length))

  getAllShowProp(): readonly PropTypeData[] {
    return this.shown(this.dicList)
  }

  getAllShowPropByRoleType(roleType: RoleType): PropTypeData[] {
    return this.dicList.filter((row) => listOf(row.showType).includes(roleType))
  }
}

registerTable('prop', PropConfig)
