/** How the texts in table cells become values, by the type that the table's head gives their column. */
import { LuaObjUtil } from '#tables/LuaObjUtil'
import type { ColumnType } from '#tables/tableColumns'

/** undefined leaves the field as the row class has it. Throws when the cell cannot be read. */
export type CellReader = (cell: string) => unknown

const QUOTED_OR_KEY = /"(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'|[\w$]+(?=\s*:)/gs

/** Reads JSON whose keys may lack quotes and whose texts may have single ones. */
function parseDataLiteral(text: string): unknown {
  return JSON.parse(text.replace(QUOTED_OR_KEY, quote))
}

function quote(token: string): string {
  if (token[0] !== "'" && token[0] !== '"') return `"${token}"`
  return `"${token.slice(1, -1).replace(/\\.|"/gs, (part) => (part === '"' ? '\\"' : part === "\\'" ? "'" : part))}"`
}

function number(cell: string): number | undefined {
  return cell === '' ? undefined : Number.parseFloat(cell)
}

function strings(cell: string): unknown {
  if (cell === '' || cell === ' ') return undefined
  // Text tables double the quotes in their cells.
  return parseDataLiteral(cell.replaceAll('""', '"'))
}

function text(cell: string): string {
  const text = withoutTrailingBlanks(cell)
  return text.includes('\\') ? text.replaceAll('\\n', '\n') : text
}

const readers: Record<string, CellReader> = {
  int: number,
  number,
  float: number,
  boolean: (cell) => cell === 'true' || Number(cell) === 1,
  table: LuaObjUtil.parse,
  ctable: LuaObjUtil.parse,
  strings,
}

/**
 * Tables differ in what they call a column: a text that holds only digits may be an "int", a flag a number. Rows keep to
 * `promised` whatever the head says, so that code can compare their values.
 */
export function cellReader(type: string | undefined, promised?: ColumnType): CellReader {
  const read = (type && Object.hasOwn(readers, type) && readers[type]) || text
  if (promised === 'list') return (cell) => asList(read(cell))
  if (read === LuaObjUtil.parse || read === strings) return read
  if (promised === 'string') return text
  if (promised === 'strings' && read === text) return scalar
  if (promised === 'boolean') return readers.boolean
  if ((promised === 'number' || promised === 'optional') && read !== number) return (cell) => asNumber(read(cell))
  return read
}

/** Literals know no empty list: "{}" is read as an empty record. */
function asList(value: unknown): unknown {
  return value && typeof value === 'object' && Object.keys(value).length === 0 ? [] : value
}

/** A column of mixed values may be called a text. Texts such as the version "1.10" stay as they are. */
function scalar(cell: string): unknown {
  const value = text(cell)
  if (value === '') return undefined
  return String(Number(value)) === value ? Number(value) : value
}

function asNumber(value: unknown): unknown {
  if (value === '') return undefined
  const number = Number(value)
  return Number.isNaN(number) ? value : number
}

export function withoutTrailingBlanks(text: string): string {
  return text.endsWith(' ') ? text.trimEnd() : text
}
