import { zipSync } from 'fflate'
import { beforeEach, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { AssetsManager, PatchEvent } from '#platform/engine/AssetsManager'
import { headlessPorts } from '#platform/headless/index'
import { MemoryFiles } from '#platform/headless/MemoryFiles'
import { failedReply } from '#platform/net/web'
import { md5Bytes } from '#platform/util/md5'

const files = new MemoryFiles()
const ports = headlessPorts({ files })
app.boot(ports, 'none')
app.onScriptError = () => {}

const host = new Map<string, Uint8Array>()
let downloads = 0
/** How many bytes the next tries get before the line breaks. */
const breaks: number[] = []
// Each request uses up one entry of `breaks`. With an entry the reply is a network failure, after
// that many bytes have been reported; 0 reports none. Without one the published bytes come, or a
// failure if the path is unknown.
ports.web.request = ({ url, arrived }, done) => {
  const end = breaks.shift()
  const bytes = end === undefined ? host.get(url.replace('https://host/', '')) : undefined
  downloads++
  if (end) arrived?.(end)
  ports.clock.setTimer(() => done(bytes ? { ...failedReply('network'), status: 200, ok: true, failure: '', bytes } : failedReply('network')), 1)
  return { abort() {} }
}

const bytesOf = (text: string) => new TextEncoder().encode(text)

function manifest(version: string, content: Record<string, Uint8Array>): string {
  const assets = Object.fromEntries(
    Object.entries(content).map(([path, bytes]) => [path, { size: bytes.length, md5: md5Bytes(bytes), compressed: path.endsWith('.zip') }]),
  )
  // `../out` leads out of the storage folder; the first test expects it to be missing from the
  // search paths.
  return JSON.stringify({ version, packageUrl: 'https://host', assets, searchPaths: ['extra', '../out'] })
}

/** All that is installed, without the manager's own files. */
function installed(): Record<string, string | null> {
  // The slash at the end of the prefix keeps out `/phone/p_temp/`, where downloads wait.
  const paths = [...files.content.keys()].filter((path) => path.startsWith('/phone/p/') && !/manifest|version$/.test(path))
  return Object.fromEntries(paths.map((path) => [path.slice('/phone/p/'.length), files.readText(path)]))
}

/** Brings the phone to what the host offers, and answers how the pass has ended. */
async function patch(version: string, content: Record<string, Uint8Array>, before?: (manager: AssetsManager) => void) {
  for (const [path, bytes] of Object.entries(content)) host.set(path, bytes)
  const manager = new AssetsManager('@assets/project.manifest', '/phone/p/', (a, b) => Number(a) - Number(b))
  const events: string[] = []
  const heard = (code: PatchEvent) => ports.clock.until(() => events.includes(PatchEvent[code]))
  manager.onEvent(({ code, message, assetId }) => {
    events.push(PatchEvent[code])
    // The text follows its code, so after a failed pass it stands just before `UPDATE_FAILED`.
    if (code === PatchEvent.ERROR_UPDATING) events.push(`${assetId}: ${message}`)
  })
  manager.loadRemoteManifest(manifest(version, content), '/phone/p')
  await heard(PatchEvent.NEW_VERSION_FOUND)
  manager.prepareUpdate()
  // Sizes and sums in the manifest are fixed by now, so `before` can swap what the host sends or
  // change the phone's files.
  before?.(manager)
  manager.update()
  await ports.clock.until(() => /FINISHED|FAILED|DECOMPRESS/.test(events.at(-1) ?? ''))
  return { manager, events, heard }
}

beforeEach(() => {
  files.content.clear()
  files.failWrites = false
  host.clear()
  downloads = 0
  // The app's own manifest names `a` and `b`, but the storage folder starts empty. An unchanged
  // `b` is therefore never installed there.
  files.writeText('@assets/project.manifest', manifest('1', { a: bytesOf('a1'), b: bytesOf('b1') }))
})

it('fetches what differs, unpacks archives beside themselves and takes away what is gone', async () => {
  await patch('2', { a: bytesOf('a2'), b: bytesOf('b1'), 'c/x.zip': zipSync({ 'd/e.txt': bytesOf('e2'), f: bytesOf('f2') }) })
  expect(installed()).toEqual({ a: 'a2', 'c/d/e.txt': 'e2', 'c/f': 'f2' })
  const { manager } = await patch('3', { b: bytesOf('b3') })
  // The manifest names only the archive, so dropping `c/x.zip` leaves the files unpacked from it.
  expect(installed()).toEqual({ b: 'b3', 'c/d/e.txt': 'e2', 'c/f': 'f2' })
  expect(manager.localManifest).toMatchObject({ version: '3', searchPaths: ['/phone/p/', '/phone/p/extra/'] })
})

it('installs nothing while a file is missing or leads elsewhere, and fetches only that one again', async () => {
  // `b?` is as long as `b2`, so only the MD5 sum gives it away.
  const { manager, events, heard } = await patch('2', { a: bytesOf('a2'), b: bytesOf('b2') }, () => host.set('b', bytesOf('b?')))
  expect([events.at(-2), installed()]).toEqual(['b: the file is not the one that the manifest describes', {}])
  host.set('b', bytesOf('b2'))
  manager.retryFailed()
  expect([manager.filesToDownload, manager.totalBytes]).toEqual([1, 2])
  await heard(PatchEvent.UPDATE_FINISHED)
  expect([installed(), downloads]).toEqual([{ a: 'a2', b: 'b2' }, 3])

  const outside = await patch('3', { '../q': bytesOf('q') })
  expect([outside.events.at(-1), files.exists('/phone/q'), installed()]).toEqual(['UPDATE_FAILED', false, { a: 'a2', b: 'b2' }])
})

it('gives up on an archive that was published broken', async () => {
  const { events } = await patch('2', { 'x.zip': bytesOf('no archive'), a: bytesOf('a2') })
  expect([events.at(-1), installed()]).toEqual(['ERROR_DECOMPRESS', {}])
  // From `/phone/p_temp/`, `../../q` would lead to `/q`.
  const leaving = await patch('2', { 'x.zip': zipSync({ '../../q': bytesOf('q') }) })
  expect([leaving.events.at(-1), files.exists('/q')]).toEqual(['ERROR_DECOMPRESS', false])
})

it('takes up what was cut off, without what an earlier patch has left behind', async () => {
  files.writeText('/phone/p_temp/a', 'a2')
  // Had this copy stayed, installing would move it over the right `b` in the storage folder.
  files.writeText('/phone/p_temp/b', 'stale')
  const { manager } = await patch('2', { a: bytesOf('a2'), b: bytesOf('b2') }, () => {
    // The last run was ended while it moved the files.
    files.writeText('/phone/p/b', 'b2')
  })
  expect([installed(), downloads]).toEqual([{ a: 'a2', b: 'b2' }, 0])
  expect(manager.localManifest?.version).toBe('2')

  files.failWrites = true
  const full = await patch('3', { a: bytesOf('a3') })
  // The phone is still full: nothing is fetched in vain a second time.
  full.manager.retryFailed()
  // `heard` would return at once, because the first `UPDATE_FAILED` is already in the list.
  await ports.clock.until(() => full.events.filter((event) => event === 'UPDATE_FAILED').length === 2)
  expect(downloads).toBe(1)
  files.failWrites = false
  full.manager.retryFailed()
  await full.heard(PatchEvent.UPDATE_FINISHED)
  expect(installed()).toEqual({ a: 'a3' })
})

it('a file that comes again after a break moves on from its first bytes, unless it always breaks off at the same place', async () => {
  breaks.push(9, 0, 0, 5, 5)
  const { manager, events } = await patch('2', { a: bytesOf('a2') })
  const moves: number[] = []
  while (breaks.length > 0) {
    const before = events.length
    manager.retryFailed()
    await ports.clock.until(() => events.slice(before).includes('UPDATE_FAILED'))
    moves.push(events.slice(before).filter((event) => event === 'UPDATE_PROGRESSION').length)
  }
  // The 9 of the first pass sets the mark. Two tries without bytes change nothing, the first 5
  // counts from 0 because the 9 was a gain, and the second 5 must beat 9 and doesn't.
  expect(moves).toEqual([0, 0, 1, 0])
})
