/** What comes from outside may be wrong: each fault is answered with its name, and nobody is left waiting. */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import type { AddressInfo, Socket as Connection } from 'node:net'
import { createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeEach, expect, test } from 'vitest'
import { app } from '#platform/engine/App'
import type { AssetRow } from '#platform/engine/assets/format'
import { registerScene } from '#platform/engine/scenes'
import { storage } from '#platform/engine/storage'
import { headlessPorts } from '#platform/headless/index'
import { countSockets, Socket } from '#platform/net/Socket'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { fuiHooks } from '#platform/ui/hooks'
import '#platform/ui/all'

const folder = mkdtempSync(join(tmpdir(), 'faults-'))
afterAll(() => rmSync(folder, { recursive: true, maxRetries: 5 }))

/**
 * A description that loads without error. Its first 20 characters end inside the id, which leaves
 * broken JSON for the cut bundle. The first 1 in it is the format, so replace turns exactly that
 * into 2.
 */
const sound = JSON.stringify({ format: 1, id: 'shop', name: 'shop', items: {} })
const page: AssetRow = ['fui/page0', 'image', 'page.png']
const bundles: Record<string, { description: string; more?: AssetRow; picture?: string }> = {
  whole: { description: sound },
  cut: { description: sound.slice(0, 20) },
  newer: { description: sound.replace('1', '2') },
  pictureless: { description: sound, more: page },
  smudged: { description: sound, more: page, picture: 'no picture' },
}
// Maps each bundle's name to version 1, which its index.json repeats. A name that isn't listed
// here, such as nowhere, counts as a missing bundle.
writeFileSync(join(folder, 'bundles.json'), JSON.stringify(Object.fromEntries(Object.keys(bundles).map((name) => [name, '1']))))
for (const [name, { description, more, picture }] of Object.entries(bundles)) {
  mkdirSync(join(folder, name))
  // A row only promises a file. The pictureless bundle lists page.png, which is never written; the
  // smudged one gets a page.png that holds plain text.
  writeFileSync(join(folder, name, 'index.json'), JSON.stringify({ name, version: '1', assets: [['fui/shop', 'buffer', 'shop.bin'], ...(more ? [more] : [])] }))
  writeFileSync(join(folder, name, 'shop.bin'), description)
  if (picture) writeFileSync(join(folder, name, 'page.png'), picture)
}

const ports = headlessPorts({ bundles: folder })
const { clock } = ports
registerScene('empty', () => {})
app.boot(ports, 'empty')

let errors: string[]
beforeEach(() => {
  errors = []
  // The hook writes to whichever list is current, so each test starts with none of the earlier
  // errors. Other levels are dropped.
  fuiHooks.log = (level, _tag, ...parts) => {
    if (level === 'error') errors.push(parts.join(' '))
  }
})

async function add(path: string): Promise<FuiPackage | null> {
  // A list, because null is a valid answer: the length tells an answer of null from no answer yet.
  const answers: (FuiPackage | null)[] = []
  FuiPackage.addBuiltIn(path, (pkg) => answers.push(pkg))
  await clock.until(() => answers.length > 0)
  return answers[0]
}

test.each([
  ['a missing bundle', 'nowhere/shop', /there is no bundle "nowhere"/],
  ['a package that the bundle lacks', 'whole/bank', /"whole\/bank".*no such package/],
  ['a package file that was cut off', 'cut/shop', /"cut\/fui\/shop" is no package that can be read.*JSON/],
  ['a package of another format', 'newer/shop', /"newer\/fui\/shop".*format 2 instead of 1/],
  ['a picture that is not there', 'pictureless/shop', /fui\/page0 cannot be loaded.*no such file/],
  ['a file that is no picture', 'smudged/shop', /fui\/page0 cannot be loaded.*no picture that can be read/],
])('%s', async (_, path, error) => {
  expect(await add(path)).toBeNull()
  // The list must hold exactly one entry, so a fault that is reported twice fails as well.
  expect(errors).toEqual([expect.stringMatching(error)])
})

test('an unknown item, asked for at once or over frames', async () => {
  await add('whole/shop')
  expect(FuiPackage.create('shop', 'Till')).toBeNull()
  // The callback writes to the same list as the errors, so a delivery would show up as an
  // additional entry in the comparison.
  FuiPackage.createAsync('shop', 'Shelf', () => errors.push('delivered'))
  clock.advance(100)
  expect(errors).toEqual(['unknown item "ui://shop/Till"', 'unknown item "ui://shop/Shelf"'])
})

test('a socket whose peer never answers can be given up', async () => {
  const peers: Connection[] = []
  // Accepts the connection but never answers the WebSocket handshake, so the socket can't get as
  // far as open.
  const server = createServer((peer) => peers.push(peer))
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  const socket = new Socket(`ws://127.0.0.1:${(server.address() as AddressInfo).port}`)
  const heard: string[] = []
  socket.onopen = socket.onclose = ({ type }) => heard.push(type)
  // Waits until the connection has arrived, so that send and close meet a handshake under way.
  // Afterwards only close may have been heard, and no open.
  await clock.until(() => peers.length > 0)
  socket.send(Uint8Array.of(1))
  socket.close()
  await clock.until(() => heard.length > 0)
  expect([heard, socket.readyState, countSockets()]).toEqual([['close'], Socket.CLOSED, 0])
  // A server finishes closing only when its connections have ended, so the peer is destroyed too.
  peers[0].destroy()
  server.close()
})

test('storage that is full says so and keeps what it has; the new text counts for this visit', () => {
  // Written while the storage still works, which gives the failing write an old value to leave
  // alone.
  storage.setItem('name', '阿萤')
  ports.storage.failWrites = true
  expect([storage.setItem('name', '小满'), storage.getItem('name'), ports.storage.values.get('name')]).toEqual([false, '小满', '阿萤'])
})
