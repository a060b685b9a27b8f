import { inspect, isDeepStrictEqual } from 'node:util'
import { ContentError } from '#content/ui/kit/ContentError'
import { cellReader } from '#tables/cells'
import { LuaObjUtil } from '#tables/LuaObjUtil'
import type { ColumnType, TableColumns } from '#tables/tableColumns'
import type { Row } from './sample'
import { keyOf } from './sample'

interface Column {
  name: string
  type: ColumnType
  /** The type that the table's head names. */
  head: string
  keepsZeros: boolean
}

/** Columns for which row classes have another default than 0. */
const NEVER_EMPTY = new Set('useCnt enable loopTimes break duration height width collision needFoot showHalo roleShapeType topside calcOcclusion'.split(' '))

const LONGEST = 65_535

const write: Record<ColumnType, (value: unknown) => string> = {
  number: String,
  optional: String,
  string: (text) => String(text).replaceAll('\n', '\\n'),
  boolean: (flag) => (flag === true ? '1' : '0'),
  table: LuaObjUtil.toString,
  list: LuaObjUtil.toString,
  // The quotes are doubled, because readers take two for one.
  strings: (value) => JSON.stringify(value).replaceAll('"', '""'),
}

const LITERAL = ' (literals hold no blanks, quotes, commas, flags or empty lists inside: leave it out, or make this a "strings" column)'
const hints: Partial<Record<ColumnType, string>> = { string: ' (blanks at the end are lost)', table: LITERAL, list: LITERAL }

/**
 * The binary table that the client reads, as designers write theirs: zeros are left empty, and a column of digits is an "int" even
 * if it holds texts. `place` begins the messages about mistakes.
 */
export function writeTable(place: string, { key, repeats, ...types }: TableColumns, rows: readonly Row[]): Uint8Array {
  const columns = Object.entries(types).flatMap(([type, names]) => names.split(' ').map((name) => columnOf(name, type as ColumnType, rows, key)))
  const nameOf = (row: Row, i: number) => (key && keyOf(row, key) ? `row "${keyOf(row, key)}"` : `row ${i + 1}`)
  const records = rows.map((row, i) => writeRow(`${place}: ${nameOf(row, i)}`, columns, row))
  const head = [int16(rows.length), int16(columns.length), ...columns.map(({ name }) => text(name)), ...columns.map(({ head }) => text(head))]
  const index = key ? writeKeys(place, key, rows, records, repeats) : [Uint8Array.of(0)]
  return Buffer.concat([...head, ...index, ...records])
}

function columnOf(name: string, type: ColumnType, rows: readonly Row[], key: string | undefined): Column {
  const cells = rows.map((row) => row[name] ?? '')
  const isDigits = type === 'string' && cells.some((cell) => cell !== '') && cells.every((cell) => /^\d*$/.test(String(cell)))
  const head = isDigits ? 'int' : type === 'list' ? 'table' : type === 'optional' ? 'number' : type
  return { name, type, head, keepsZeros: type !== 'number' || name === key || NEVER_EMPTY.has(name) }
}

function writeRow(place: string, columns: readonly Column[], row: Row): Uint8Array {
  const unknown = Object.keys(row).find((name) => !columns.some((column) => column.name === name))
  if (unknown) throw new ContentError(`${place}: the table has no column "${unknown}"`)
  return Buffer.concat(columns.map((column) => text(writeCell(`${place}, column "${column.name}"`, column, row[column.name]))))
}

/** Writes the cell and reads it back as the client will, so that nothing is lost on the way. */
function writeCell(place: string, { type, head, keepsZeros }: Column, value: unknown): string {
  if (value === undefined || (value === 0 && !keepsZeros)) return ''
  const cell = write[type](value)
  if (Buffer.byteLength(cell) > LONGEST) throw new ContentError(`${place}: too long`)
  if (Number.isNaN(value) || !isDeepStrictEqual(cellReader(head, type)(cell), value))
    throw new ContentError(`${place}: a "${type}" cell cannot hold ${inspect(value)}${hints[type] ?? ''}`)
  return cell
}

/** The index by key: for each record its key, and where it begins. */
function writeKeys(place: string, key: string, rows: readonly Row[], records: readonly Uint8Array[], repeats = false): Uint8Array[] {
  const seen = new Set<string>()
  let position = 0
  const entries = rows.map((row, i) => {
    const id = keyOf(row, key)
    if (id === '') throw new ContentError(`${place}: row ${i + 1} has no "${key}"`)
    if (seen.has(id) && !repeats) throw new ContentError(`${place}: row ${i + 1} repeats the ${key} "${id}"`)
    seen.add(id)
    const entry = Buffer.concat([text(id), Buffer.alloc(4)])
    entry.writeUInt32LE(position, entry.length - 4)
    position += records[i].length
    return entry
  })
  return [Uint8Array.of(1), text(key.replaceAll(' ', ',')), ...entries]
}

function int16(value: number): Uint8Array {
  return Uint8Array.of(value & 255, value >> 8)
}

function text(value: string): Uint8Array {
  const bytes = Buffer.from(value)
  return Buffer.concat([int16(bytes.length), bytes])
}
