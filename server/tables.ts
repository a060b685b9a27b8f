import type { TableName, TableRow } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'

type KeyColumn<Name extends TableName> = (typeof tableColumns)[Name] extends { key: infer Key extends keyof TableRow<Name> } ? Key : never

/** A sample row leaves out the columns that it doesn't need, but never its key. */
export type Row<Name extends TableName> = Partial<TableRow<Name>> & Pick<TableRow<Name>, KeyColumn<Name>>

const files = import.meta.glob<{ default: { table: string; rows: readonly object[] } }>('../content/tables/rows/*.ts', { eager: true })
const indexes = new Map<TableName, Map<unknown, unknown>>()

/** The rows that the client gets are also the rules of the server: prices, roles, rewards. */
export function rows<Name extends TableName>(table: Name): readonly Row<Name>[] {
  return (files[`../content/tables/rows/${table}.ts`]?.default.rows ?? []) as readonly Row<Name>[]
}

/** The row with that key: its `id` in most tables, and in the others the column that `tableColumns` names. */
export function rowOf<Name extends TableName>(table: Name, key: TableRow<Name>[KeyColumn<Name>] | undefined): Row<Name> | undefined {
  let index = indexes.get(table)
  if (!index) {
    const column = tableColumns[table].key as keyof Row<Name>
    index = new Map(rows(table).map((row) => [row[column], row]))
    indexes.set(table, index)
  }
  return index.get(key) as Row<Name> | undefined
}

/** A number of the table of common constants. */
export function constant(name: string): number {
  const value = rowOf('comm', name)?.value
  if (typeof value !== 'number') throw new Error(`There is no constant ${name}.`)
  return value
}
