/*
 * Looks up rows of the content tables, by key or by a condition. Lookups by key go through an
 * index that is built once for each table, on its first use, while the searches by condition walk
 * the whole table every time.
 */
import { rows } from '#server/tables'
import type { TableName, TableRow } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'

/** A sample row leaves out the columns that it doesn't need. */
export type Row<Name extends TableName> = Partial<TableRow<Name>> & { id: number }

const indexes = new Map<TableName, Map<unknown, unknown>>()

/** The row with that key. */
export function rowOf<Name extends TableName>(table: Name, key: number | undefined): Row<Name> | undefined {
  let index = indexes.get(table)
  if (!index) {
    const column = tableColumns[table].key as keyof TableRow<Name>
    // Of rows that share a key, the last one wins. The index is kept from then on, so a row added
    // to the table later isn't found by key.
    index = new Map(rows(table).map((row) => [row[column], row]))
    indexes.set(table, index)
  }
  return index.get(key) as Row<Name> | undefined
}

export function findRow<Name extends TableName>(table: Name, fits: (row: Row<Name>) => unknown): Row<Name> | undefined {
  return rowsWhere(table, fits)[0]
}

export function rowsWhere<Name extends TableName>(table: Name, fits: (row: Row<Name>) => unknown): Row<Name>[] {
  return (rows(table) as Row<Name>[]).filter(fits)
}

/** A number of the table of common constants. */
export function constant(name: string): number {
  const value = rows('comm').find(({ id }) => id === name)?.value
  if (typeof value !== 'number') throw new Error(`There is no constant ${name}.`)
  return value
}
