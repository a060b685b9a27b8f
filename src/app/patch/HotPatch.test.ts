/*
 * Plays the patch scene through against a small HTTP server on this machine, while the phone's
 * files and storage are kept in memory. `publish` fills the map from which the server answers,
 * `startPhone` boots a freshly imported app, and a test then moves that app's clock until a word,
 * a scene or a restart appears. Runs within one test share `files`, `storage` and `date`, which
 * are made anew before each test. When a run ends in a restart, `restarted` must be awaited before
 * the next `startPhone`, because it hands over the storage and the date.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import type { Server, ServerResponse } from 'node:http'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import type { PackRow } from '#platform/engine/assets/format'
import { MemoryFiles } from '#platform/headless/MemoryFiles'
import type { DeviceFacts } from '#platform/ports'
import { NetworkType } from '#platform/ports'
import { md5 } from '#platform/util/md5'

type Files = Record<string, string>

/**
 * Where a finished patch lies. The slash at the end matters: the helper's temporary folder is
 * `/phone/wisp-update_temp/`, which must not count as this one.
 */
const PATCHES = '/phone/wisp-update/'
const folder = mkdtempSync(join(tmpdir(), 'phone-'))

/** What the patch host gives, by path; a number is a status without content. */
const host = new Map<string, string | number>()
/**
 * Paths in the order of arrival, without the query, because the `?v=` of the manifests changes
 * with the time.
 */
const requests: string[] = []
/** What arrives in five parts. */
let slowPath = ''
let server: Server
let address = ''

/** One part after another, each after most of the time for which a player waits without a sign of life. */
function drip(text: string, reply: ServerResponse, size = Math.ceil(text.length / 5)): void {
  // `size` is fixed by the first call: "abcde" gives 1, so one letter goes out at once and another
  // every 400 ms. The reply ends 400 ms after the last letter, so all bytes but the last are
  // visible as progress before the file is complete.
  reply.write(text.slice(0, size))
  setTimeout(() => (text.length > size ? drip(text.slice(size), reply, size) : reply.end()), 400)
}

beforeAll(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  server = createServer((request, reply) => {
    const path = decodeURI((request.url ?? '').slice(1).replace(/\?.*/, ''))
    requests.push(path)
    const content = host.get(path) ?? 404
    // 0 leaves the request open without any reply, so that only the helper's own timeout can end
    // it.
    if (content === 0) return
    // Other numbers become the status of an empty reply. A path that nobody has published gets
    // 404.
    if (typeof content === 'number') reply.statusCode = content
    if (path === slowPath) drip(String(content), reply)
    else reply.end(typeof content === 'string' ? content : '')
  })
  await new Promise<void>((done) => {
    // Port 0 lets the system choose a free one, so the address is known only after this.
    server.listen(0, '127.0.0.1', done)
  })
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`
})
afterAll(() => {
  // Requests that never got an answer are still open here, and `close` would wait for them.
  server.closeAllConnections()
  server.close()
  rmSync(folder, { recursive: true, maxRetries: 5 })
})

let files: MemoryFiles
let storage: Record<string, string>
let date: number

beforeEach(() => {
  host.clear()
  requests.length = 0
  slowPath = ''
  files = new MemoryFiles()
  storage = {}
  date = Date.UTC(2026, 0, 15, 4)
  // The manifest inside the app's package: each test starts with an installed 1.0.0 unless it
  // changes this.
  files.writeText('@assets/project.manifest', manifestOf('1.0.0', OLD))
})

function manifestOf(version: string, content: Files): string {
  // Sizes are bytes, not characters: "old新的" has 5 characters but 9 bytes.
  const assets = Object.fromEntries(Object.entries(content).map(([path, text]) => [path, { size: Buffer.byteLength(text), md5: md5(text) }]))
  // `packageUrl` isn't the test server, so downloads depend on the helper putting in the host that
  // it uses.
  return JSON.stringify({ version, packageUrl: 'https://release.example.com/', assets })
}

function publish(version: string, content: Files): void {
  // Replaces entries but removes none. A test can therefore break a file after publishing and
  // repair it by publishing the same content again.
  host.set('version.manifest', JSON.stringify({ version }))
  host.set('project.manifest', manifestOf(version, content))
  for (const [path, text] of Object.entries(content)) host.set(path, text)
}

/**
 * The bundle has a single text, `note`, and the file behind it differs between OLD and NEW.
 * Reading the note thus tells which files a run has used.
 */
const townWith = (file: string, packs?: PackRow[]) => JSON.stringify({ name: 'town', assets: [['note', 'text', file]], packs })
const OLD: Files = { 'bundles/town/index.json': townWith('a.txt'), 'bundles/town/a.txt': 'old', 'bundles/bundles.json': '{"town":"1"}' }
/** The new text lies in a pack, behind another one of three bytes. */
const NEW: Files = {
  'bundles/town/index.json': townWith('b.txt', [
    [
      'all.pack',
      [
        ['a.txt', 3],
        ['b.txt', 6],
      ],
    ],
  ]),
  'bundles/town/all.pack': 'old新的',
  'bundles/bundles.json': '{"town":"1"}',
}

type Phone = Awaited<ReturnType<typeof startPhone>>

/** A run of its own, as after a restart: what it shares with the one before are the phone's files and its storage. */
async function startPhone(facts: Partial<DeviceFacts> = {}, scene = 'hotpatch') {
  // Without this, the imports below would return the modules of the run before, with their state.
  // For the same reason they stand in here and not at the top.
  vi.resetModules()
  const { app } = await import('#platform/engine/App')
  const { registerScene } = await import('#platform/engine/scenes')
  const { headlessPorts } = await import('#platform/headless/index')
  const { HotPatch } = await import('#app/patch/HotPatch')
  const { Config } = await import('#common/Config')
  const { settings } = await import('#common/settings')
  const { Label } = await import('#platform/engine/render/Label')
  const { assets } = await import('#platform/engine/assets/assets')
  const { TextAsset } = await import('#platform/engine/assets/TextAsset')

  settings.patches = address
  // An empty scene is enough, since the tests only look at whether it has been loaded.
  registerScene('main', () => {})
  registerScene('hotpatch', (root) => {
    root.addComponent(HotPatch)
  })
  // `facts` comes last, so that a test can override the system or the network.
  const ports = headlessPorts({ bundles: folder, files, storage, startDate: date, facts: { isNative: true, isMobile: true, os: 'android', ...facts } })
  app.boot(ports, scene)
  const { clock } = ports
  clock.frame()

  return {
    app,
    ports,
    clock,
    Config,
    settings,
    /** All words on the screen. */
    words: () => app.scene.root.getComponentsInChildren(Label).flatMap(({ node, string }) => (node.activeInHierarchy ? [string] : [])),
    // The alert names each button's node after its label. A missing button is ignored silently, so
    // wait for its label before pressing.
    press: (button: string) => app.scene.root.find(`HotPatchAlert/btnContainer/${button}`)?.emit('touch-end'),
    async wait(ms: number) {
      // Time of the phone's clock, which also drives the scene's timers.
      const end = clock.now() + ms
      await clock.until(() => clock.now() >= end)
    },
    /** What a bundle of this run says. */
    async note(): Promise<string | undefined> {
      let note: string | undefined
      assets.loadBundle('town', null, (_error, bundle) =>
        bundle?.load('note', TextAsset, (_failed, asset) => {
          note = asset?.text
        }),
      )
      // A bundle or text that can't be loaded leaves `note` undefined, so the wait goes on instead
      // of returning a wrong answer.
      await clock.until(() => note !== undefined)
      return note
    },
    /** Leaves the storage to the next run. */
    async restarted() {
      await clock.until(() => ports.restarts > 0)
      // Copied only after the restart, so that the search paths and the patch time written just
      // before it are included.
      storage = Object.fromEntries(ports.storage.values)
      // The next run starts a little later than the patch time that this one has stored.
      date = clock.wall() + 500
    },
  }
}

/**
 * Returns a function, so that it can be handed to `clock.until` as it is.
 */
const isOnMain = (phone: Phone) => () => phone.app.scene.name === 'main'
/**
 * Sorted, because the order in which parallel downloads arrive isn't fixed. `filter` makes a copy,
 * so `requests` keeps its own order.
 */
const fetched = () => requests.filter((path) => path.startsWith('bundles/')).sort()

it('updates to the next version although a download fails and a file is damaged', async () => {
  mkdirSync(join(folder, 'town'))
  // The bundles inside the app, from which the third run must read again.
  for (const [path, text] of Object.entries(OLD)) writeFileSync(join(folder, path.replace('bundles/', '')), text)
  publish('1.1.0', NEW)
  host.set('bundles/town/all.pack', 503)
  // "evil" is as long as "note", so the size still fits and only the MD5 gives the damage away.
  host.set('bundles/town/index.json', NEW['bundles/town/index.json'].replace('note', 'evil'))

  const first = await startPhone()
  await first.clock.until(() => fetched().length === 2)
  // Shorter than the scene's pause of 5000 ms before a retry: both files have failed by now, but
  // neither has been requested again.
  await first.wait(3000)
  // Nothing may reach the final folder while the patch is incomplete, and the bytes of the damaged
  // file no longer count as downloaded.
  expect([...files.content.keys()].filter((path) => path.startsWith(PATCHES))).toEqual([])
  expect(first.words().join()).toContain('    更新资源:0B/')
  publish('1.1.0', NEW)
  await first.restarted()
  const changed = ['bundles/town/all.pack', 'bundles/town/index.json']
  // Two requests for each changed file, the failed one and one retry. `bundles.json` is the same
  // in both versions and isn't requested.
  expect(fetched()).toEqual([...changed, ...changed].sort())

  const second = await startPhone()
  await second.clock.until(isOnMain(second))
  expect([second.Config.version, await second.note()]).toEqual(['1.1.0', '新的'])
  expect(second.ports.storage.getItem('last-patch-time')).toBe('0')

  // A newer app brings newer files than the patches of the old one.
  files.writeText('@assets/project.manifest', manifestOf('1.2.0', OLD))
  // The storage still names the patch folder of 1.1.0, and the host still offers that version. The
  // app's own 1.2.0 must win all the same.
  files.setSearchPaths([])
  date += 60_000
  const third = await startPhone()
  await third.clock.until(isOnMain(third))
  expect([third.Config.version, await third.note()]).toEqual(['1.2.0', 'old'])
})

it('finds its patches again when the phone has lost the search paths', async () => {
  publish('1.1.0', NEW)
  await (await startPhone()).restarted()
  const { HotUpdateSearchPaths: paths } = storage
  // Only the storage is lost, while the patch stays in `files`. The helper takes the folder from
  // its local manifest, misses it in the storage, saves it and restarts before any check.
  storage = {}
  await (await startPhone()).restarted()
  expect([paths, storage.HotUpdateSearchPaths]).toEqual([JSON.stringify([PATCHES]), paths])
  const phone = await startPhone()
  await phone.clock.until(isOnMain(phone))
  expect(phone.Config.version).toBe('1.1.0')
})

it.each(['keeps', 'forgets'])('loads the page again for the patched scripts when the app is opened, once; the app %s its search paths', async (habit) => {
  publish('1.1.0', NEW)
  await (await startPhone()).restarted()
  files.setSearchPaths([])
  // Such an app returns an empty list even after the paths were set. A restart that depended on
  // this list alone would repeat forever.
  if (habit === 'forgets') files.getSearchPaths = () => []
  await (await startPhone()).restarted()
  const phone = await startPhone()
  await phone.clock.until(isOnMain(phone))
  // The second run restarted; this third one must reach the game without doing so.
  expect([phone.Config.version, phone.ports.restarts]).toEqual(['1.1.0', 0])
})

it("doesn't run on the scripts of its old patches when the app is newer", async () => {
  publish('1.1.0', NEW)
  await (await startPhone()).restarted()
  files.writeText('@assets/project.manifest', manifestOf('1.2.0', OLD))
  await (await startPhone()).restarted()
  // With the patch folder gone from the list, the scripts of 1.1.0 are no longer found before
  // those of 1.2.0.
  expect(files.getSearchPaths()).toEqual([])
})

// Each row has the case, its preparation, the expected text and the button to press. Where only
// `project.manifest` is set, the short version file answers 404 and the helper goes on to the long
// one.
it.each([
  ['the app has no manifest', () => files.remove('@assets/project.manifest'), '本地版本信息读取失败', '进入游戏'],
  ['the host has none', () => {}, '下载远程版本文件失败, 请检查手机网络后重试', '一键修复'],
  ['the host never answers', () => host.set('version.manifest', 0).set('project.manifest', 0), '下载远程版本文件失败, 请检查手机网络后重试', '一键修复'],
  ['it is a page of somebody else', () => host.set('project.manifest', '<html>'), '解析版本文件失败。', '进入游戏'],
  ['it lists nothing', () => host.set('project.manifest', '{"version":"2"}'), '解析版本文件失败。', '进入游戏'],
])('says why there is no check: %s', async (_case, prepare, text, button) => {
  prepare()
  // Gives the repair button something to empty, which the last line checks.
  storage['hot-patch-host'] = address
  const phone = await startPhone()
  await phone.clock.until(() => phone.words().includes(button))
  expect(phone.words().join('')).toContain(text)
  phone.press(button)
  // Entering leads to the main scene, repairing to a restart.
  await phone.clock.until(() => phone.ports.restarts > 0 || isOnMain(phone)())
  if (button === '进入游戏') expect(phone.Config.version).toBe('')
  else expect(phone.ports.storage.getItem('hot-patch-host')).toBe('')
})

// 4194304 is exactly the limit of 4 MB and brings the question. One byte less starts at once,
// although it's also shown as 4.00M. In a local network even 9999999 bytes start without asking.
it.each([
  [NetworkType.WWAN, 4194304, '有4.00M文件需要更新，点击“马上更新”按钮开始更新'],
  [NetworkType.WWAN, 4194303, '    更新资源:0B/4.00M'],
  [NetworkType.LAN, 9999999, '    更新资源:0B/9.54M'],
])('asks before a large download that may cost money: network %i, %i bytes', async (network, size, text) => {
  host.set('project.manifest', JSON.stringify({ version: '2', assets: { film: { size, md5: 'x' } } }))
  const phone = await startPhone({ networkType: () => network })
  // What the phone asks for: the host hears of it a little later than the words are there.
  const request = vi.spyOn(phone.ports.web, 'request')
  await phone.clock.until(() => phone.words().join('').includes(text))
  // Texts that begin with "有" are the question, and until it's answered the file must not be
  // requested.
  expect(request.mock.calls.some(([{ url }]) => url === `${address}film`)).toBe(!text.startsWith('有'))
})

it('waits for a large file on a slow connection', async () => {
  slowPath = 'film'
  // `film` is the only file that the installed version lacks, so the total is its 5 bytes.
  publish('1.1.0', { ...OLD, film: 'abcde' })
  const phone = await startPhone()
  await phone.clock.until(() => phone.words().join('').includes('更新资源:4B/5B'))
  expect(phone.words().join('')).not.toContain('网络异常')
})

it('waits for a large manifest on a slow connection', async () => {
  slowPath = 'project.manifest'
  // The version is newer but the files are the same: the long manifest is needed, and then there
  // is nothing to download.
  publish('1.1.0', OLD)
  const phone = await startPhone()
  // Also stops at the repair button, so that a timeout shows as a failed expectation and not as an
  // endless wait.
  await phone.clock.until(() => isOnMain(phone)() || phone.words().includes('一键修复'))
  expect(isOnMain(phone)()).toBe(true)
})

it('shows an alert when the download stalls, and closes it when it continues', async () => {
  publish('1.1.0', NEW)
  // The index arrives, then the pack fails at every retry, until 15 seconds without progress bring
  // up the alert.
  host.set('bundles/town/all.pack', 503)
  const phone = await startPhone()
  const alert = '网络异常，点击“再试一次”按钮更新剩余文件'
  await phone.clock.until(() => phone.words().join('').includes(alert))
  // Coming back from the background makes the alert switch its nodes off and on, and its text must
  // survive that.
  phone.ports.screen.show(false)
  phone.ports.screen.show(true)
  expect(phone.words()).toContain(alert)
  // Retries go on behind the alert, so no button has to be pressed once the host works again.
  publish('1.1.0', NEW)
  await phone.restarted()
  expect(phone.words().join('')).not.toContain(alert)
})

it('downloads the files of a host that a tester has chosen, whatever their version, and shows the host with the version', async () => {
  // 0.9 is older than the installed 1.0.0, yet the long manifest must be read, because a chosen
  // host turns off the comparison.
  publish('0.9', OLD)
  // Without its last slash, which the helper has to add.
  storage['hot-patch-host'] = address.slice(0, -1)
  // Starts in another scene, so that the usual host can be changed before the patch scene reads
  // it.
  const phone = await startPhone({}, 'main')
  phone.settings.patches = 'https://elsewhere.example.com/'
  phone.app.loadScene('hotpatch')
  phone.clock.frame()
  await phone.clock.until(isOnMain(phone))
  expect([requests, phone.Config.version]).toEqual([['version.manifest', 'project.manifest'], `1.0.0(${address})`])
})

it('uses another folder on iOS, which isn’t shown with the version', async () => {
  // The same version as the installed one, so this short file is the only request.
  host.set('patch_ios/version.manifest', '{"version":"1.0.0"}')
  const phone = await startPhone({ os: 'ios' }, 'main')
  phone.settings.patches = `${address}patch`
  phone.app.loadScene('hotpatch')
  phone.clock.frame()
  await phone.clock.until(isOnMain(phone))
  expect([requests, phone.Config.version]).toEqual([['patch_ios/version.manifest'], '1.0.0'])
})

it('compares versions part by part and shortens sizes', async () => {
  const phone = await startPhone({}, 'main')
  const { HotPatchHelper } = await import('#app/patch/HotPatchHelper')
  // Works without its object, because it's an arrow function bound to the helper.
  const { versionCompareHandle: compare } = new HotPatchHelper({ nativeUrl: '' }, 'x', address)
  const pairs = ['1.2.3 1.2.4', '1.10.0 1.9.9', '1.2 1.2.0', '1.2.0 1.2', '1.x 1.0']
  // More parts count as newer, so 1.2 is below 1.2.0, but the reverse gives 0 and not 1. A part
  // that isn't a number counts as 0.
  expect(pairs.map((pair) => Math.sign(compare(...(pair.split(' ') as [string, string]))))).toEqual([-1, 1, -1, 0, 0])
  const sizes = [500, 5000, 4194304].map((bytes) => HotPatchHelper.getDownloadSizeStr(bytes))
  // 5000 bytes are about 0.005M and are raised to 0.01M, so that a small file never shows as
  // 0.00M.
  expect([...sizes, HotPatchHelper.getDownloadSizeStr(5000, true)]).toEqual(['500B', '0.01M', '4.00M', '5KB'])
  expect(phone.app.isNative).toBe(true)
})
