/**
 * Every table of the game with its columns, by the type that the table's head gives them. The content build writes
 * tables from it, and row classes may take their columns from it. A column that the client never reads is not listed.
 */

export type ColumnType = 'number' | 'string' | 'boolean' | 'table' | 'strings'

export interface TableColumns extends Partial<Record<ColumnType, string>> {
  /** Without key: a plain list of rows. */
  key?: string
}

export const tableColumns = {
  behavior: { key: '__id', number: '__id type track' },
  comm: { key: 'id', string: 'id', strings: 'list value num' },
  commStr: { key: 'key', string: 'key text' },
} satisfies Record<string, TableColumns>

export type TableName = keyof typeof tableColumns

interface ValueOf {
  number: number
  string: string
  boolean: boolean
  // biome-ignore lint/suspicious/noExplicitAny: each column has a shape of its own
  table: any
  // biome-ignore lint/suspicious/noExplicitAny: each column has a shape of its own
  strings: any
}

type Names<List> = List extends `${infer First} ${infer Rest}` ? First | Names<Rest> : List
type NamesOf<Table, Type> = Type extends keyof Table ? Names<Table[Type]> & string : never

/** The columns of a table as fields. */
export type TableRow<Name extends TableName> = { [Type in ColumnType as NamesOf<(typeof tableColumns)[Name], Type>]: ValueOf[Type] }
