/*
 * Builds small tables as bytes or text, reads them with `BCV` and `CSV`, and checks the records,
 * then the conversion of single cells and brace literals. The byte helpers compose a binary table
 * in order: head, key flag, key names, index entries, records. Cutting or repeating these pieces
 * gives the damaged and ambiguous tables.
 */
import { expect, test } from 'vitest'
import { ByteArray } from '#platform/util/ByteArray'
import { BCV } from '#tables/BCV'
import { CSV } from '#tables/CSV'
import { cellReader } from '#tables/cells'
import { LuaObjUtil } from '#tables/LuaObjUtil'
import type { ColumnType } from '#tables/tableColumns'

/**
 * Low byte first. Values must stay below 65536, since `Uint8Array.from` would silently cut a
 * larger high byte.
 */
const int16 = (value: number) => [value & 255, value >> 8]
/**
 * The length counts UTF-8 bytes, not characters: `灯笼a` has 3 + 3 + 1 = 7.
 */
const text = (value: string) => [...int16(Buffer.byteLength(value)), ...Buffer.from(value)]
/**
 * The position takes four bytes and counts from the first record, not from the start of the table.
 */
const entry = (key: string, position: number) => [...text(key), position & 255, position >> 8, 0, 0]

/** Two columns; the records are 12 and 11 bytes long. */
const head = (count: number) => [...int16(count), ...int16(2), ...text('id'), ...text('名'), ...text('int'), ...text('string')]
/**
 * The first record takes 3 + 9 = 12 bytes, hence position 12 in the entries for the second.
 */
const records = [...text('3'), ...text('灯笼a'), ...text('12'), ...text('')]
const open = (bytes: number[]) => new BCV(new ByteArray(Uint8Array.from(bytes)))

test('a binary table finds records by key, and a later entry wins', () => {
  const table = open([...head(2), 0xff, ...text('id'), ...entry('3', 0), ...entry('12', 12), ...records])
  expect([table.keyPropName, table.getType('名'), table.getType('x')]).toEqual(['id', 'string', undefined])
  expect(table.getItem('12')).toEqual({ id: '12', 名: '' })
  expect(table.getItem('3')).toEqual({ id: '3', 名: '灯笼a' })
  // Keys are compared as text, so `012` doesn't find `12`.
  expect(table.getItem('012')).toBeUndefined()
  expect([...table.getRecords()].map((record) => record.id)).toEqual(['3', '12'])

  const repeated = open([...head(2), 1, ...text('id,type'), ...entry('3&1', 0), ...entry('3&1', 12), ...records])
  expect(repeated.keyPropName).toEqual(['id', 'type'])
  // Both entries share one hash chain, which is walked from the latest entry back, so position 12
  // is met first.
  expect(repeated.getItem('3&1')?.id).toBe('12')
})

test('a binary table without key still has its records, and a damaged one never reads past its end', () => {
  const bytes = [...head(2), 0, ...records]
  expect(open(bytes).getItem('3')).toBeUndefined()
  expect([...open(bytes).getRecords()].length).toBe(2)
  expect([...open([...head(0), 0]).getRecords()]).toEqual([])
  const headLength = bytes.length - records.length
  // The constructor itself must throw here, so `open` runs inside the callback.
  for (let length = 0; length < headLength; length++) expect(() => open(bytes.slice(0, length)), `${length} bytes`).toThrow(RangeError)
  for (let length = headLength; length < bytes.length; length++) {
    // A cut among the records doesn't throw: a record counts only when complete. The first needs
    // 12 bytes, and the full length isn't tried, so the second never appears.
    expect([...open(bytes.slice(0, length)).getRecords()].length, `${length} bytes`).toBe(length < headLength + 12 ? 0 : 1)
  }
})

function decode(source: string): CSV {
  const table = new CSV('id')
  table.resolveHeaderType = true
  table.data = source
  table.decode()
  return table
}

test('a text table is split as its enclosure characters say', () => {
  const rows = ['#note', 'int,string,string', '"{key:[id,a]}",,', 'id,a,b', '', '1, x ,"a, b "', '#2,no,no', '3,x"y"z', '4,"two', ' lines",,extra']
  const table = decode(rows.join('\n'))
  expect([table.Header, table.getType('id'), table.getType('b')]).toEqual([['id', 'a', 'b'], 'int', 'string'])
  // A quoted part replaces the text around it, a line break inside quotes vanishes, and the cell
  // beyond the header is dropped. `toEqual` would also accept a record that lacks `b` altogether.
  expect(table.getRecords()).toEqual([
    { id: '1', a: 'x', b: 'a, b ' },
    { id: '3', a: 'y', b: undefined },
    { id: '4', a: 'two lines', b: '' },
  ])
  expect(decode('int\r\n{key:[id]}\r\nid\r\n7\r\n').getRecords()).toEqual([{ id: '7' }])
  for (const broken of ['', 'int', 'int\n{key:[id]}', 'int\n{key:[id]}\nid\n']) expect(decode(broken).getRecords()).toBeUndefined()
})

test('a text table can be edited and written back', () => {
  expect(() => decode('int\nid\n1').export()).toThrow('CSV.editable')
  // The flag is static and shared by all tables, so it is put back at once. The table stays
  // editable afterwards.
  CSV.editable = true
  const table = decode('int,string\n{key:[id]}\nid,a\n1,x\n2,y\n3,x')
  CSV.editable = false
  table.modify('id', '2', 'a', 'z')
  table.addItem({ id: 4, a: 'w' })
  expect([table.deleteItem('1'), table.deleteItem('1')]).toEqual([['1', 'x'], null])
  expect(table.export()).toBe('"int","string"\n"{key:[id]}"\n"id","a"\n2,"z"\n3,"x"\n4,"w"')
  // Search, sort and dump still see the rows as they were read: the deleted row 1 is found, and
  // row 2 shows `y`, not `z`. The edits appear in the export.
  expect(table.search(['x', 3])).toEqual([
    ['1', 'x'],
    ['3', 'x'],
  ])
  table.sort('a', 'DESC')
  expect(table.dump().split('\r').slice(0, 4)).toEqual(['data:Array -> [', '\t[0]:Array -> [', '\t\t[0]:String -> 2', '\t\t[1]:String -> y'])
})

test('cells become values by the type of their column', () => {
  const cases: [type: string, cell: string, value: unknown][] = [
    ['int', '12abc', 12],
    ['int', 'abc', Number.NaN],
    ['number', ' 1e3', 1000],
    ['float', '', undefined],
    ['boolean', '1', true],
    ['boolean', ' 1.0', true],
    ['boolean', 'true', true],
    ['boolean', 'TRUE', false],
    ['boolean', '', false],
    ['string', 'a\\nb  ', 'a\nb'],
    ['string', '', ''],
    ['nonsense', ' 7', ' 7'],
    ['constructor', '7', '7'],
    ['table', '', null],
    ['strings', ' ', undefined],
    ['strings', `"it\\'s"`, "it's"],
    ['strings', '[""a"",""b""]', ['a', 'b']],
    ['strings', `{a: 'it\\'s "b"', $1: [true, null, -1.5e2], "c:d": {}}`, { a: `it's "b"`, $1: [true, null, -150], 'c:d': {} }],
  ]
  // The type and cell stand on both sides so that a failure names its case.
  for (const [type, cell, value] of cases) expect([type, cell, cellReader(type)(cell)]).toEqual([type, cell, value])
  // What rows promise counts for more than what a designer calls the column.
  const kept: [promised: ColumnType, type: string, cell: string, value: unknown][] = [
    ['string', 'int', '101', '101'],
    ['string', 'int', '', ''],
    ['number', 'string', '007', 7],
    ['number', 'string', '', undefined],
    ['number', 'string', 'x7', 'x7'],
    ['number', 'boolean', 'true', 1],
    ['boolean', 'int', '1', true],
    ['list', 'table', '{}', []],
    ['list', 'table', '', null],
    ['table', 'table', '{}', {}],
    ['strings', 'string', '0', 0],
    ['strings', 'string', '1.10', '1.10'],
    ['strings', 'string', '', undefined],
  ]
  // `1.10` stays a text because Number gives 1.1, which is written differently; `0` survives the
  // round trip and becomes a number.
  for (const [promised, type, cell, value] of kept) expect([promised, type, cell, cellReader(type, promised)(cell)]).toEqual([promised, type, cell, value])
  // Only quoted texts and keys are rewritten before `JSON.parse`, so bare words and calls fail
  // there.
  for (const cell of ['abc', '[1,', '{a:alert(1)}', '1 2']) expect(() => cellReader('strings')(cell), cell).toThrow()
})

test('table literals', () => {
  const cases: [literal: string, value: unknown][] = [
    ['{1,2,3}', [1, 2, 3]],
    [
      '{{id=1,num=2},{id=3,num=4}}',
      [
        { id: 1, num: 2 },
        { id: 3, num: 4 },
      ],
    ],
    ['{a={1,2},b={}}', { a: [1, 2], b: {} }],
    ["{name='two words'}", { name: 'twowords' }],
    ['{[1]=10,["a"]=20}', { 1: 10, a: 20 }],
    ['{-1,2.5,1e3,0x10,007,-0x10,1e,true,abc}', [-1, 2.5, 1000, 16, 7, '-0x10', '1e', 'true', 'abc']],
    ['{{1},{1}}', [[1], [1]]],
    ['{a=,b=2}', { a: 'b', 2: null }],
    ['{x=1}{y=2}', { y: 2 }],
    ['{{1}}{2}', [[1]]],
    ['{1,2}abc', [1, 2]],
    ['{1,{2}', [2]],
    ['{1,2', null],
    ['5', null],
  ]
  // In `{a=,b=2}` the missing value leaves no token, so the parts a, b, 2 pair up as a with b and
  // 2 with null. In `{1,{2}` only the inner group closes, so it is the result.
  for (const [literal, value] of cases) expect([literal, LuaObjUtil.parse(literal)]).toEqual([literal, value])
  // `true` has no literal: in a list it leaves an empty place after the comma, whereas a record
  // drops the whole member, as with `d`.
  expect(LuaObjUtil.toString({ a: [1, 'b', true], c: {}, d: null, e: 1e21 })).toBe("{a={1,'b',},c={},e=1e+21}")
})
