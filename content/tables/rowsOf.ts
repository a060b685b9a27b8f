import type { TableName, TableRow } from '#tables/tableColumns'
import type { Sample } from './sample'

const files = import.meta.glob<{ default: Sample }>('./rows/*.ts', { eager: true })

/** For pictures that are drawn for whatever a table names. */
export function rowsOf<Name extends TableName>(table: Name): readonly TableRow<Name>[] {
  return (files[`./rows/${table}.ts`]?.default.rows ?? []) as TableRow<Name>[]
}
