import type { TableName, TableRow } from '#tables/tableColumns'

class Row {}

/** For row classes: `class ItemTypeData extends rowOf<'item'>()` has the columns of the table as fields. */
export function rowOf<Name extends TableName>(): new () => TableRow<Name> {
  return Row as new () => TableRow<Name>
}
