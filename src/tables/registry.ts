import type { BaseConfig, TableSource } from '#tables/BaseConfig'

interface ReaderClass {
  // biome-ignore lint/suspicious/noExplicitAny: rows of any class
  getInstance(): BaseConfig<any>
  init(source: TableSource): void
}

/** Table name to its reader, as the readers' files register them. */
export const readers = new Map<string, ReaderClass>()

/** Every file in `readers/` calls this for its table. */
export function registerTable(name: string, reader: ReaderClass): void {
  readers.set(name, reader)
}

/**
 * The reader of a table that is known by name only, or whose import would close a circle:
 * `tableReader<ItemConfig>('item')` with `import type`.
 */
// biome-ignore lint/suspicious/noExplicitAny: rows of any class
export function tableReader<Reader extends BaseConfig<any>>(name: string): Reader {
  const reader = readers.get(name)
  if (!reader) throw new Error(`no reader is registered for table "${name}"`)
  return reader.getInstance() as Reader
}
