/*
 * Runs the loading of tables against real files in a temporary folder and against a local HTTP
 * server. The app is booted once on that folder, and the tests change the files between attempts
 * to move a load from failure to success. They must run in order: the second needs the bundle list
 * and the tables that the first one left behind. Loads report through callbacks, so each step
 * waits on the clock of the ports until the expected count is reached.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import type { Server } from 'node:http'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path/posix'
import { zipSync } from 'fflate'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { writeTable } from '#content/tables/writeTable'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { DataConfigMgr } from '#tables/DataConfigMgr'
import { BehaviorConfig } from '#tables/readers/BehaviorConfig'
import { CommConfig } from '#tables/readers/CommConfig'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { tableColumns } from '#tables/tableColumns'
import { tableHooks } from '#tables/tableHooks'

const folder = mkdtempSync(join(tmpdir(), 'tables-'))
let server: Server | undefined
afterAll(() => {
  rmSync(folder, { recursive: true, maxRetries: 5 })
  server?.close()
})

const bundle = join(folder, 'config')
mkdirSync(bundle)
const comm = writeTable('comm', tableColumns.comm, [{ id: 'smallMapCd', value: 3 }])
const behavior = writeTable('behavior', tableColumns.behavior, [{ __id: 5, type: 2 }])
/**
 * `commStr.bin` is listed here but not written until the second test, so its first load fails on a
 * missing file.
 */
const assets = ['login', 'behavior', 'commStr'].map((path) => [path, 'buffer', `${path}.bin`])
/**
 * Called within the first test, so that the app starts without any list of bundles.
 */
const addBundle = () => writeFileSync(join(folder, 'bundles.json'), JSON.stringify({ config: '1' }))
writeFileSync(join(bundle, 'index.json'), JSON.stringify({ name: 'config', version: '1', assets }))
writeFileSync(join(bundle, 'behavior.bin'), behavior)
/**
 * Each call overwrites the same file, so a retry meets new content. Twelve bytes go before the
 * archive.
 */
const writeArchive = (archive: Uint8Array) => writeFileSync(join(bundle, 'login.bin'), Buffer.concat([Buffer.alloc(12), archive]))

registerScene('empty', () => {})
const ports = headlessPorts({ bundles: folder })
app.boot(ports, 'empty')

const faults: unknown[] = []
tableHooks.reportFault = ({ confiErr }) => faults.push(confiErr)
vi.spyOn(console, 'error').mockImplementation(() => {})
beforeEach(() => {
  faults.length = 0
})

interface Outcome {
  progress: number[]
  completed: number
  retries: (() => void)[]
}

/**
 * Returns at once, while the load still runs; the outcome fills up later. Each failure adds its
 * own retry function, so `retries[1]` belongs to the second failure.
 */
function begin(remote?: string): Outcome {
  const outcome: Outcome = { progress: [], completed: 0, retries: [] }
  const complete = () => outcome.completed++
  DataConfigMgr.init(
    complete,
    (done) => outcome.progress.push(done),
    remote,
    (_error, retry) => outcome.retries.push(retry),
  )
  return outcome
}

test('a start without tables can be tried again until they are there', async () => {
  const outcome = begin()
  // The four failures in turn: no bundle list, no archive file, bytes that are no archive, and an
  // archive without entries. Each must report one fault and make no progress.
  await ports.clock.until(() => outcome.retries.length === 1)

  addBundle()
  outcome.retries[0]()
  await ports.clock.until(() => outcome.retries.length === 2)
  writeArchive(Buffer.from('no archive'))
  outcome.retries[1]()
  await ports.clock.until(() => outcome.retries.length === 3)
  writeArchive(zipSync({}))
  outcome.retries[2]()
  await ports.clock.until(() => outcome.retries.length === 4)
  expect([outcome.progress, outcome.completed, faults.length]).toEqual([[], 0, 4])

  // Folders count for nothing, unknown tables are passed over, and a damaged one is reported.
  writeArchive(zipSync({ tables: {}, 'tables/comm.data': comm, 'commStr.data': comm.subarray(0, 9), 'unknown.data': comm }))
  outcome.retries[3]()
  await ports.clock.until(() => outcome.completed > 0)
  // Progress reaches 1 and completion comes once, although one table is damaged and another has no
  // reader.
  expect(outcome).toMatchObject({ progress: [1 / 4, 2 / 4, 3 / 4, 1], completed: 1 })
  // The table was found although its entry lies in a folder of the archive.
  expect(CommConfig.inst.smallMapCd).toBe(3)
  // It lies beside the archive.
  expect(BehaviorConfig.inst.getTypeData(5)?.type).toBe(2)
  // The first four faults belong to the failed attempts. Only the damaged table adds one; the
  // unknown table is passed over silently.
  expect(faults.slice(4)).toEqual([expect.stringContaining('table commStr.data')])
})

test('a module loads missing tables, and opens even if that fails', async () => {
  // The spy only records, so the files are still read.
  const read = vi.spyOn(ports.assets, 'readBytes')
  const progress: number[] = []
  let completed = 0
  const load = (names: string | string[]) =>
    DataConfigMgr.loadConfig(
      names,
      () => completed++,
      (done) => progress.push(done),
    )
  const names = ['behavior.csv', 'comm.csv', 'commStr.csv']
  // The first test loaded behavior and comm, but commStr was cut to nine bytes there and still
  // counts as missing.
  load(names)
  await ports.clock.until(() => completed === 1)
  writeFileSync(join(bundle, 'commStr.bin'), writeTable('commStr', tableColumns.commStr, [{ key: 'comma', text: '，' }]))
  load(names)
  await ports.clock.until(() => completed === 2)
  expect([CommStrConfig.inst.comma, progress]).toEqual(['，', [1, 1]])
  // Both reads are for commStr: one before its file existed and one after. The names end in
  // `.csv`, yet the bundle's `.bin` file is read.
  expect(read.mock.calls.map(([url]) => url)).toEqual([join(bundle, 'commStr.bin'), join(bundle, 'commStr.bin')])
  load('commStr.csv')
  await ports.clock.until(() => completed === 3)
  // The count stays at two, since a table that is loaded isn't read again.
  expect(read).toHaveBeenCalledTimes(2)
})

test('a table server gives texts', async () => {
  const files: Record<string, string> = { '/t/commStr.csv': 'string,string\n{key:[key]}\nkey,text\ncolon,：\n' }
  server = createServer((request, response) => {
    // The version query is cut off before the look-up. An unlisted path gives 404, while an empty
    // text is still a successful answer, and the second failure depends on that difference.
    const text = files[request.url?.replace(/\?v=\d+$/, '') ?? '']
    response.writeHead(text === undefined ? 404 : 200).end(text)
  }).listen(0)
  const remote = `http://localhost:${(server.address() as AddressInfo).port}/t`
  const outcome = begin(remote)
  await ports.clock.until(() => outcome.retries.length === 1)
  expect(faults[0]).toContain(`加载异常：${remote}/pack.txt`)
  // An empty list of tables counts as a failure too, with a message other than that for a missing
  // file.
  files['/t/pack.txt'] = ''
  outcome.retries[0]()
  await ports.clock.until(() => outcome.retries.length === 2)
  expect(faults[1]).toBe(`pack.txt没有被加载到:url:${remote}/pack.txt`)
  // The list names `.data` files, but the server is asked for `.csv`. `missing.data` has no file,
  // and the start completes all the same.
  files['/t/pack.txt'] = 'commStr.data\r\nmissing.data\r\n'
  outcome.retries[1]()
  await ports.clock.until(() => outcome.completed === 1)
  expect([outcome.progress, CommStrConfig.inst.colon]).toEqual([[0.5, 1], '：'])
})

test('the name of a table is that of its file', () => {
  const paths = ['config/item.data', 'http://a.example/b/shop.csv?v=12', 'pass_check_level_1.data', 'item', 'a.b/item']
  // The query and the ending go, underscores stay, and the dot in the folder `a.b` isn't taken for
  // an ending. The function is passed without its class, so it must work without being called on
  // it.
  expect(paths.map(DataConfigMgr.getConfigParserKey)).toEqual(['item', 'shop', 'pass_check_level_1', 'item', 'item'])
})
