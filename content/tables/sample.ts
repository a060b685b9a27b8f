import type { TableName, TableRow } from '#tables/tableColumns'

export type Row = Record<string, unknown>

/** Ids that a row names in other tables: they have to exist there. */
export type Links<R> = { [Table in TableName]?: (row: R) => readonly (number | string | undefined)[] }

export interface Sample {
  table: TableName
  rows: readonly Row[]
  links: Links<Row>
}

/** As the table's index has it: "" if the row lacks it. */
export function keyOf(row: Row, key: string): string {
  return key
    .split(' ')
    .map((name) => row[name] ?? '')
    .join('&')
}

/** Rows of one table: columns that a row leaves out are empty. */
export function sample<Name extends TableName>(table: Name, rows: readonly Partial<TableRow<Name>>[], links: Links<Partial<TableRow<Name>>> = {}): Sample {
  return { table, rows, links: links as Links<Row> }
}
