import { ContentError } from '#content/ui/kit/ContentError'
import type { TableName } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'
import type { Row, Sample } from './sample'

/** Every id that a row names in another table has to exist there; 0 names nothing. */
export function checkLinks(samples: ReadonlyMap<TableName, Sample>): void {
  const keys = new Map<TableName, Set<string>>()
  const keysOf = (table: TableName) => {
    let known = keys.get(table)
    if (!known) {
      known = new Set(samples.get(table)?.rows.map((row) => keyOf(table, row)))
      keys.set(table, known)
    }
    return known
  }
  for (const { table, rows, links } of samples.values()) {
    for (const [target, idsOf] of Object.entries(links) as [TableName, (row: Row) => readonly unknown[]][]) {
      for (const row of rows) {
        const missing = idsOf(row).find((id) => id && !keysOf(target).has(String(id)))
        if (missing) throw new ContentError(`content/tables/rows/${table}.ts: row "${keyOf(table, row)}" names ${target} "${missing}", which does not exist`)
      }
    }
  }
}

function keyOf(table: TableName, row: Row): string {
  const { key } = tableColumns[table]
  return key
    .split(' ')
    .map((name) => row[name] ?? '')
    .join('&')
}
