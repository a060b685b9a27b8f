/*
 * Takes each table named in `tableColumns` through its reader, so that columns and readers can't
 * drift apart unnoticed. One test builds a full row from the column types and compares it after
 * reading; the last two hand raw text to a parser, to see what becomes of absent columns and empty
 * cells.
 */
import { expect, test } from 'vitest'
import { ConfigInit } from '#tables/ConfigInit'
import { tableReader } from '#tables/registry'
import type { ColumnType, TableColumns, TableName } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'
import { fill } from '#tables/testing'

const tables = Object.keys(tableColumns) as TableName[]

/**
 * The samples contain what could upset a text format: a line break, a comma, quotes and a negative
 * number.
 */
const cells: Record<ColumnType, unknown> = {
  number: 2.5,
  optional: 0,
  string: '灯\n火',
  boolean: true,
  table: { list: [1, 'a'], more: { x: -2 } },
  list: [1, 'a', { x: -2 }],
  strings: [{ text: 'two, "words"' }],
}

/** Values that differ from the table because the row class converts them. */
const reworked: Partial<Record<TableName, object>> = {
  skin: { casualAniData: undefined },
  pass_check_level: { scale: 0.025 },
  pass_check_level_1: { scale: 0.025 },
}

test('each of the 153 tables has a reader of its own', () => {
  expect([...ConfigInit.inst.parserMap.keys()].sort()).toEqual([...tables].sort())
  // A reader shared by two tables would make the set smaller than 153.
  expect(new Set(tables.map((table) => tableReader(table))).size).toBe(153)
})

test.each(tables)('the reader of %s finds a row by its key and has all its columns', (table) => {
  const { key, repeats, ...types }: TableColumns = tableColumns[table]
  const row = Object.fromEntries(Object.entries(types).flatMap(([type, names]) => names.split(' ').map((name) => [name, cells[type as ColumnType]])))
  const keys = key?.split(' ') ?? []
  // Keys are looked up as text, so they get simple values in place of the samples 2.5 and '灯\n火'.
  for (const name of keys) row[name] = typeof row[name] === 'number' ? 7 : 'seven'
  fill(table, [row])
  const reader = tableReader(table)
  const found = reader.getTypeData(keys.map((name) => String(row[name])))
  expect(Object.fromEntries(Object.keys(row).map((name) => [name, found[name]]))).toEqual({ ...row, ...reworked[table] })
  expect(reader.dicList).toEqual([found])
})

test('columns that a table lacks count as empty', () => {
  const open = tables.flatMap((table) => {
    const { key = 'id', repeats, optional, strings, ...types }: TableColumns = tableColumns[table]
    const keys = key.split(' ')
    const line = (cell: string) => keys.map(() => cell).join(',')
    // Writes the smallest table: types, key, names and one row, with key columns only. An array
    // inside a template is joined with commas, so two keys become two columns.
    ConfigInit.inst.getParser(table)?.(`${line('int')}\n"{key:[${keys}]}"\n${keys}\n${line('7')}\n`)
    const [row] = tableReader(table).dicList
    const names = Object.values(types).flatMap((list) => list.split(' '))
    return names.filter((name) => row[name] === undefined).map((name) => `${table}.${name}`)
  })
  // It is taken apart when it is read.
  expect(open).toEqual(['skin.casualAniData'])
})

test('an empty number is 0, but not in the key, nor where 0 means something else', () => {
  ConfigInit.inst.getParser('battleTipAnim')?.('int,int,int,int\n{key:[id]}\nid,pos,humanPriority,ghostPriority\n1,,0,\n,,2,2\n')
  const tips = tableReader('battleTipAnim')
  // An empty `pos` reads as 0, but an empty `ghostPriority` stays `undefined`, distinct from a
  // written 0. The row without a key remains in `dicList` and is missing from `dic`.
  expect(tips.dicList.map(({ id, pos, humanPriority, ghostPriority }) => [id, pos, humanPriority, ghostPriority])).toEqual([
    [1, 0, 0, undefined],
    [undefined, 0, 2, 2],
  ])
  expect(Object.keys(tips.dic)).toEqual(['1'])
})
