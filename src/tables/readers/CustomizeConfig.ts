/*
 * Leads from a kind of customization to the row of one entry of that kind. The table `customize`
 * names another table for the `CustomizeType`, and the static lookup then asks that table's
 * reader, found by name in the registry, for the entry.
 */
import { CustomizeType, CustomizeUseSubType, CustomizeUseType } from '#common/define/Enums'
import type { TableKey } from '#tables/BaseConfig'
import { BaseConfig } from '#tables/BaseConfig'
import type { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { registerTable, tableReader } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const USE: Readonly<Record<CustomizeUseType, string>> = {
  [CustomizeUseType.PLAYER]: '玩家',
  [CustomizeUseType.ROLE]: '角色',
}

const SUB_USE: Readonly<Record<CustomizeUseSubType, string>> = {
  [CustomizeUseSubType.COMM]: '通用',
  [CustomizeUseSubType.ITEM]: '道具',
  [CustomizeUseSubType.POS]: '位置',
  [CustomizeUseSubType.ROLE_TYPE]: '角色类型',
}

/** A kind of customizations; `id` is its `CustomizeType`. */
export class CustomizeTypeData extends rowOf<'customize'>() {
  useType!: CustomizeUseType
  useSubType!: CustomizeUseSubType
  /** The table of its entries. */
  tableName!: string

  /** For testers. */
  get useTypeStr(): string {
    // `PLAYER` with `ITEM` gives "玩家-道具".
    return `${USE[this.useType]}-${SUB_USE[this.useSubType]}`
  }
}

/** The names of `CustomizeType` are those of the tables. */
function isCustomizeTable(name: string): boolean {
  // A numeric enum also maps its values back to their names, so the type has to be checked:
  // "sticker" leads to a number and passes, while a name made of digits leads to a string or to
  // undefined and is refused.
  return typeof CustomizeType[name as keyof typeof CustomizeType] === 'number'
}

export class CustomizeConfig extends BaseConfig<CustomizeTypeData> {
  declare static readonly inst: CustomizeConfig
  protected readonly typeDataClass = CustomizeTypeData

  static getCustomizeTypeData(type: CustomizeType, id: TableKey): BaseCustomizeTypeData | null {
    const table = CustomizeConfig.inst.getTypeData(type)?.tableName ?? ''
    // A kind without a row, or with a table not named after a `CustomizeType`, gives null before
    // the registry is asked.
    return isCustomizeTable(table) ? tableReader<BaseConfig<BaseCustomizeTypeData>>(table).getTypeData(id) : null
  }
}

registerTable('customize', CustomizeConfig)
