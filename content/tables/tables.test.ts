import { expect, test } from 'vitest'
import { openZip } from '#platform/net/zip'
import { ConfigInit } from '#tables/ConfigInit'
import { readers, tableReader } from '#tables/registry'
import type { TableName } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'
import { checkLinks } from './checkLinks'
import content from './content'
import type { Sample } from './sample'
import { sample } from './sample'
import { writeTable } from './writeTable'

test('the message about a mistake in sample rows names file, row and column', () => {
  const columns = { key: 'id', number: 'id', string: 'name', table: 'misc' }
  const cases: [row: object, message: string][] = [
    [{ id: 2, price: 3 }, 'x.ts: row 2: the table has no column "price"'],
    [{ id: '2' }, `x.ts: row 2, column "id": a "number" cell cannot hold '2'`],
    [{ id: 2, name: 'a ' }, `x.ts: row 2, column "name": a "string" cell cannot hold 'a '`],
    [{ id: 2, misc: { text: 'two words' } }, `x.ts: row 2, column "misc": a "table" cell cannot hold { text: 'two words' }`],
    [{ id: 2, name: '灯'.repeat(30_000) }, 'x.ts: row 2, column "name": too long'],
    [{ name: 'b' }, 'x.ts: row 2 has no "id"'],
    [{ id: 1 }, 'x.ts: row 2 repeats the id "1"'],
  ]
  for (const [row, message] of cases) expect(() => writeTable('x.ts', columns, [{ id: 1 }, row as Record<string, unknown>])).toThrow(message)
})

test('ids that rows name in other tables have to exist there', () => {
  const skins = sample(
    'skin',
    [
      { id: 11, roleID: 1 },
      { id: 12, roleID: 2 },
    ],
    { role: (row) => [row.roleID] },
  )
  const check = (...samples: Sample[]) => checkLinks(new Map(samples.map((one): [TableName, Sample] => [one.table, one])))
  check(skins, sample('role', [{ id: 1 }, { id: 2 }]))
  expect(() => check(skins, sample('role', [{ id: 1 }]))).toThrow('rows/skin.ts: row "12" names role "2", which does not exist')
})

/** Columns whose values a row class converts. */
const REWORKED = new Set(['scale'])

test('the archive holds every table, and every reader takes its own', async () => {
  const [asset] = (await content.units()[0].make()).assets
  const entries = await openZip((asset.bytes as Uint8Array).subarray(12))
  expect(entries.map(({ name }) => name).sort()).toEqual(
    Object.keys(tableColumns)
      .map((name) => `${name}.data`)
      .sort(),
  )
  for (const { name, read } of entries) ConfigInit.inst.getParser(name.slice(0, -5))?.(await read())
  for (const [name, reader] of readers) expect([name, Array.isArray(reader.getInstance().dicList)]).toEqual([name, true])

  // Nothing is lost where a zero is left empty, or where texts stand in a column of digits.
  const samples = Object.values(import.meta.glob<{ default: Sample }>('./rows/*.ts', { eager: true }))
  for (const { table, rows } of samples.map((file) => file.default)) {
    const scalars = (row: object) => Object.entries(row).filter(([column, value]) => value !== undefined && typeof value !== 'object' && !REWORKED.has(column))
    const read = tableReader(table).dicList
    const changed = rows.flatMap((row, i) => scalars(row).filter(([column, value]) => read[i][column] !== value))
    expect([table, changed]).toEqual([table, []])
  }
})
