import type { TableName, TableRow } from '#tables/tableColumns'

class Row {}

/**
 * For row classes: `class ItemTypeData extends rowOf<'item'>()` has the columns of the table as fields. Those that the
 * class makes accessors of are left out by name: `rowOf<'item', 'level'>()`.
 */
export function rowOf<Name extends TableName, Without extends string = never>(): new () => Omit<TableRow<Name>, Without> {
  return Row as new () => Omit<TableRow<Name>, Without>
}
