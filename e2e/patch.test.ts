/*
 * Plays a patch from start to finish in a browser page that passes for an Android app of version
 * 1.0.0, while intercepted requests publish release 1.1.0. The fake app keeps its files in the
 * tab's session storage, so what the patch writes is still there after the restart and can be
 * compared with the release. One published file is bad at its first download, which brings the
 * refusal and the second fetch into the same run.
 */
import { createHash, randomBytes } from 'node:crypto'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { settings } from '#common/settings'
import type { HostRequest } from '#platform/host/WebViewHost'
import { Site } from './Site'

let site: Site
beforeAll(async () => {
  site = await Site.open()
})
afterAll(() => site.close())

/** Runs in the page: an Android app whose files outlive a restart, as Base64 in the tab's storage. */
function app(builtIn: string): void {
  const disk = sessionStorage
  // Runs at every load, so the built-in manifest is written again after the restart; the patch
  // lies under other keys and is kept.
  disk.setItem('@assets/project.manifest', btoa(builtIn))
  // A path stands for itself and for everything below it: `/a/b` finds `/a/b` and `/a/b/c`, but
  // not `/a/bc`.
  const within = (path: string) => Object.keys(disk).filter((one) => one === path || one.startsWith(`${path}/`))
  const files: Record<string, (a: string, b: string) => unknown> = {
    getWritablePath: () => '/phone/',
    exists: (path) => within(path).length > 0,
    read: (path) => disk.getItem(path),
    // setItem returns undefined, which `??` turns into true; rename relies on that to go on to its
    // remove.
    write: (path, bytes) => disk.setItem(path, bytes) ?? true,
    rename: (from, to) => files.write(to, disk.getItem(from) as string) && files.remove(from, ''),
    remove: (path) => within(path).map((one) => disk.removeItem(one)).length > 0,
    // The search paths live on the window and not in the storage, so a reload forgets them until
    // the page sets them again.
    getSearchPaths: () => Reflect.get(window, 'searchPaths'),
    setSearchPaths: (searchPaths) => void Object.assign(window, { searchPaths }),
  }
  const answers: Record<string, unknown> = { getVersion: '{"code":9,"name":"1.9"}', getChannel: 1, checkPermission: true, getNetworkType: 'lan' }
  const call = (text: string) => {
    const { target, method, args } = JSON.parse(text) as HostRequest
    const [a, b] = args.map(({ value }) => String(value))
    return JSON.stringify({ value: target === 'files' ? files[method](a, b) : answers[method] })
  }
  Object.defineProperty(navigator, 'userAgent', { value: 'Mozilla/5.0 (Linux; Android 14) Mobile' })
  Object.assign(window, { WispwoldHost: { call } })
}

const RELEASE: Record<string, Buffer> = { 'pictures/灯.bin': randomBytes(100_000), 'note.txt': Buffer.from('新的') }

function manifestOf(version: string, files: Record<string, Buffer>): string {
  // The size counts bytes, not characters: `新的` is 6 in UTF-8.
  const describe = (bytes: Buffer) => ({ size: bytes.length, md5: createHash('md5').update(bytes).digest('hex') })
  return JSON.stringify({ version, assets: Object.fromEntries(Object.entries(files).map(([path, bytes]) => [path, describe(bytes)])) })
}

test('a phone build installs a patch through the files of its app, refuses a tampered one, and restarts as the next version', async () => {
  const manifest = manifestOf('1.1.0', RELEASE)
  // The last entry overrides the one from RELEASE. The bad text also has 6 bytes, so the size
  // agrees and only the checksum gives it away.
  const published: Record<string, Buffer | string> = { ...RELEASE, 'version.manifest': manifest, 'project.manifest': manifest, 'note.txt': '坏的' }
  const fetched: string[] = []
  const prepare = async (page: Page) => {
    await page.addInitScript(app, manifestOf('1.0.0', {}))
    await page.route(/example\.com/, (route) => {
      // decodeURI is what turns the escaped `灯` back into the key used in RELEASE; a query behind
      // the name is cut off.
      const path = decodeURI(route.request().url()).replace(settings.patches, '').replace(/\?.*/, '')
      const body = published[path]
      if (path in RELEASE) {
        fetched.push(path)
        // The body was read above, so this request still gets the bad text and the next one gets
        // the real file.
        published[path] = RELEASE[path]
      }
      return route.fulfill(body ? { body } : { status: 404 })
    })
  }
  const player = await site.visit({ prepare })
  await player.waitForText('Ver 1.1.0')

  const disk = await player.page.evaluate(() => ({ ...sessionStorage }))
  for (const [path, bytes] of Object.entries(RELEASE)) expect(disk[`/phone/wisp-update/${path}`]).toBe(bytes.toString('base64'))
  // The refused file is fetched twice and the good one once, so a retry doesn't start the whole
  // patch over.
  expect(fetched.sort()).toEqual(['note.txt', 'note.txt', 'pictures/灯.bin'])
  expect(await player.page.evaluate('searchPaths')).toBe('["/phone/wisp-update/"]')
  expect(player.errors).toEqual([])
})
