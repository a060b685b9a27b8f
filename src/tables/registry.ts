import type { AnyReader, TableSource } from '#tables/BaseConfig'
import type { TableColumns, TableName } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'

interface ReaderClass {
  getInstance(): AnyReader
  init(source: TableSource): void
  columns: TableColumns
}

/** Table name to its reader, as the readers' files register them. */
export const readers = new Map<string, ReaderClass>()

/** Every file in `readers/` calls this for its table. */
export function registerTable(name: TableName, reader: ReaderClass): void {
  readers.set(name, reader)
  reader.columns = tableColumns[name]
}

/**
 * The reader of a table that is known by name only, or whose import would close a circle:
 * `tableReader<ItemConfig>('item')` with `import type`.
 */
export function tableReader<Reader extends AnyReader>(name: string): Reader {
  const reader = readers.get(name)
  if (!reader) throw new Error(`no reader is registered for table "${name}"`)
  return reader.getInstance() as Reader
}
