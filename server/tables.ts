import type { TableName, TableRow } from '#tables/tableColumns'

/** The rows that the client gets are also the rules of the server: prices, roles, rewards. */
const files = import.meta.glob<{ default: { table: string; rows: readonly object[] } }>('../content/tables/rows/*.ts', { eager: true })

export function rows<Name extends TableName>(table: Name): readonly Partial<TableRow<Name>>[] {
  return files[`../content/tables/rows/${table}.ts`]?.default.rows ?? []
}
