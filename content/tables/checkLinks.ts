/*
 * Walks the rows of the samples and throws a ContentError at the first id or name that leads
 * nowhere. Within a row, the links declared by its sample come first, then the names that its
 * cells hold. Both look ids up in key sets, which are built on first use and kept for the whole
 * run.
 */
import { ContentError } from '#content/ui/kit/ContentError'
import type { TableName } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'
import { namesIn } from './cellNames'
import type { Sample } from './sample'
import { keyOf } from './sample'

/** Everything that a row names has to exist; 0 names nothing. */
export function checkLinks(samples: ReadonlyMap<TableName, Sample>): void {
  const keys = new Map<string, Set<string>>()
  const keysOf = (table: string) => {
    let known = keys.get(table)
    if (!known) {
      known = new Set(samples.get(table as TableName)?.rows.map((row) => keyOf(row, tableColumns[table as TableName].key)))
      keys.set(table, known)
    }
    return known
  }
  for (const { table, rows, links } of samples.values()) {
    for (const row of rows) {
      const refuse = (what: string) => {
        throw new ContentError(`content/tables/rows/${table}.ts: row "${keyOf(row, tableColumns[table].key)}"${what}, which does not exist`)
      }
      for (const [target, idsOf] of Object.entries(links)) {
        const missing = idsOf(row).find((id) => id && !keysOf(target).has(String(id)))
        if (missing) refuse(` names ${target} "${missing}"`)
      }
      // The default applies where isKnown is undefined, that is for kinds named after a table. A
      // table without a sample has an empty key set, so it refuses every name.
      for (const { column, kind, name, isKnown = keysOf(kind).has(name) } of namesIn(table, row)) {
        if (!isKnown) refuse(`, column "${column}", names ${kind} "${name}"`)
      }
    }
  }
}
