/** Configuration tables: `rows/` holds the sample rows of one table in each file; tables without a file are empty. */
import { basename } from 'node:path'
import { zipSync } from 'fflate'
import { hash } from '#content/build/hash'
import type { ContentKind, Made, Unit, Words } from '#content/build/kinds'
import { ContentError } from '#content/ui/kit/ContentError'
import type { TableName } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'
import { checkLinks } from './checkLinks'
import type { Sample } from './sample'
import { writeTable } from './writeTable'

const files = import.meta.glob<{ default: Sample }>('./rows/*.ts', { eager: true })

/** Bytes before the archive, which the client skips. */
const PREFIX = 12

function samples(): Map<TableName, Sample> {
  const found = new Map<TableName, Sample>()
  for (const [file, { default: sample }] of Object.entries(files)) {
    if (sample?.table !== basename(file, '.ts')) throw new ContentError(`content/tables/${file.slice(2)}: exports no rows of its own table`)
    found.set(sample.table, sample)
  }
  return found
}

const found = samples()
checkLinks(found)

function units(): Unit[] {
  const tables: Record<string, Uint8Array> = {}
  for (const [name, columns] of Object.entries(tableColumns)) {
    tables[`${name}.data`] = writeTable(`content/tables/rows/${name}.ts`, columns, found.get(name as TableName)?.rows ?? [])
  }
  const inputs = Object.entries(tables).map(([name, bytes]) => [name, hash(bytes)])
  return [{ name: 'tables', bundle: 'config', inputs, words: words(), make: () => make(tables) }]
}

function make(tables: Record<string, Uint8Array>): Made {
  // A fixed date, so that the same tables always give the same archive. Made here, because it is a local one and tests change the time zone.
  const mtime = new Date(1980, 0, 1)
  const bytes = Buffer.concat([new Uint8Array(PREFIX), zipSync(tables, { mtime })])
  return { assets: [{ path: 'login', kind: 'buffer', bytes }] }
}

/** All texts count, because players may read any of them. Names also count for the font of titles. */
function words(): Words {
  const cells = [...found.values()].flatMap(({ rows }) => rows.flatMap((row) => Object.entries(row)))
  const written = (entries: [string, unknown][]) => entries.map(([, value]) => JSON.stringify(value)).join('')
  return { body: written(cells), title: written(cells.filter(([column]) => /name|title/i.test(column))) }
}

export default { units } satisfies ContentKind
