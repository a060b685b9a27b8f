/*
 * Tests the sample tables from single mistakes up to the finished archive. The first test feeds
 * bad rows to `writeTable`, the second feeds rows with dangling names to `checkLinks`. The last
 * one unpacks the real archive, hands its entries to the client's parsers and compares what the
 * readers hold with the sample rows.
 */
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
  const columns = { key: 'id', number: 'id price', string: 'name', table: 'misc' }
  // Each bad row is written after a good one with id 1. So a row that lacks an id or repeats one
  // is called by its place, row 2, and the others by their id. The long name has only 30,000
  // characters, but 90,000 bytes in UTF-8, and the limit of 65,535 counts bytes.
  const cases: [row: object, message: string][] = [
    [{ id: 2, cost: 3 }, 'x.ts: row "2": the table has no column "cost"'],
    [{ id: '2' }, `x.ts: row "2", column "id": a "number" cell cannot hold '2'`],
    [{ id: 2, price: Number.NaN }, `x.ts: row "2", column "price": a "number" cell cannot hold NaN`],
    [{ id: 2, name: 'a ' }, `x.ts: row "2", column "name": a "string" cell cannot hold 'a '`],
    [{ id: 2, misc: { text: 'two words' } }, `x.ts: row "2", column "misc": a "table" cell cannot hold { text: 'two words' }`],
    [{ id: 2, name: '灯'.repeat(30_000) }, 'x.ts: row "2", column "name": too long'],
    [{ name: 'b' }, 'x.ts: row 2 has no "id"'],
    [{ id: 1 }, 'x.ts: row 2 repeats the id "1"'],
  ]
  // `toThrow` looks for the text inside the message, so the hints that `writeTable` appends need
  // not be repeated.
  for (const [row, message] of cases) expect(() => writeTable('x.ts', columns, [{ id: 1 }, row as Record<string, unknown>])).toThrow(message)
})

test('what rows name has to exist', () => {
  const skins = sample(
    'skin',
    [
      { id: 11, roleID: 1 },
      { id: 12, roleID: 2 },
    ],
    { role: (row) => [row.roleID] },
  )
  // The map is keyed by table, so of two samples for the same table only the later would be
  // checked.
  const check = (...samples: Sample[]) => checkLinks(new Map(samples.map((one): [TableName, Sample] => [one.table, one])))
  // With both roles present this must not throw; the next line takes away role 2 and expects the
  // complaint.
  check(skins, sample('role', [{ id: 1 }, { id: 2 }]))
  expect(() => check(skins, sample('role', [{ id: 1 }]))).toThrow('rows/skin.ts: row "12" names role "2", which does not exist')

  // Used inside an array in `activityRuleArg`, to show that items are found deep in a cell as
  // well.
  const bonus = { itemList: [{ id: 5, amount: 1 }] }
  // Some dates have the right form but no such day, as 2026~2~29 in a year without a leap day;
  // others are real days in a notation that the column refuses, as 2026-2-28.
  const slips: [table: TableName, row: object, message: string][] = [
    ['activity', { displayRule: 'cfg_timeRang' }, 'column "displayRule", names displayRule "cfg_timeRang"'],
    ['activity', { displayRule: 'passes' }, 'names displayRule "passes"'],
    ['activity', { startTime: '2026~13~40' }, 'column "startTime", names date "2026~13~40"'],
    ['activity', { endTime: '2026~2~29' }, 'names date "2026~2~29"'],
    ['activity', { endTime: '2026-2-28' }, 'names date "2026-2-28"'],
    ['activity', { activityRuleArg: { gongCeTime: { startTime: 20261301 } } }, 'names date "20261301"'],
    ['activity', { activityRuleArg: { bonus: [{ forever: 1 }, bonus] } }, 'column "activityRuleArg", names item "5"'],
    ['activity14', { startTime: '2026~1~5' }, 'names date "2026~1~5"'],
    ['pass_check_season', { startTime: '2026~1~5' }, 'names date "2026~1~5"'],
    ['starSeason', { startTime: '2026~1~5~' }, 'names date "2026~1~5~"'],
    ['selectMode', { openRule: 'openMod1' }, 'names openRule "openMod1"'],
    ['selectMode', { dayOpenTime: { timeList: [['8:00', '25:00']] } }, 'names time "25:00"'],
    ['selectMode', { rule: { notifyName: 'Stor' } }, 'names module "Stor"'],
    ['item', { icon: 'moneey_3' }, 'names icon "moneey_3"'],
  ]
  // These samples declare no links, so the complaints come from rules that `checkLinks` has
  // itself.
  for (const [table, row, message] of slips) expect(() => check(sample(table, [{ id: 7, ...row }]))).toThrow(message)
})

/** Columns whose values a row class converts. */
const REWORKED = new Set(['scale'])

test('the archive holds every table, and every reader takes its own', async () => {
  const [asset] = (await content.units()[0].make()).assets
  // The zip begins after the first 12 bytes of the asset.
  const entries = await openZip((asset.bytes as Uint8Array).subarray(12))
  // Both lists are sorted, so the order in the archive is free, but a missing table fails just as
  // an extra one does.
  expect(entries.map(({ name }) => name).sort()).toEqual(
    Object.keys(tableColumns)
      .map((name) => `${name}.data`)
      .sort(),
  )
  // Cutting five characters takes off `.data`. An entry without a parser is skipped without being
  // unpacked. This has to run before the readers are looked at below.
  for (const { name, read } of entries) ConfigInit.inst.getParser(name.slice(0, -5))?.(await read())
  // The name stands in both arrays so that a failure shows which table it was.
  for (const [name, reader] of readers) expect([name, Array.isArray(reader.getInstance().dicList)]).toEqual([name, true])

  // Nothing is lost where a zero is left empty, or where texts stand in a column of digits.
  const samples = Object.values(import.meta.glob<{ default: Sample }>('./rows/*.ts', { eager: true }))
  for (const { table, rows } of samples.map((file) => file.default)) {
    // Leaves out objects, which would never be identical after reading, and the columns in
    // `REWORKED`.
    const scalars = (row: object) => Object.entries(row).filter(([column, value]) => value !== undefined && typeof value !== 'object' && !REWORKED.has(column))
    const read = tableReader(table).dicList
    // Rows are compared by position, so the reader has to keep the order of the sample.
    const changed = rows.flatMap((row, i) => scalars(row).filter(([column, value]) => read[i][column] !== value))
    expect([table, changed]).toEqual([table, []])
  }
})
