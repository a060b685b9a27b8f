/*
 * Runs the entry scene without a screen or a device: fake host, files, web and clock decide what
 * phone, network and stored data `GameEnterance` sees. The scenes it can lead to are registered
 * empty, so `enter` only has to load the entry and wait for one of their names. `marks` holds the
 * reply to the web request, and `beforeEach` restores a phone that is offline and has just enough
 * memory. Each test changes what it needs before it enters.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { GameEnterance } from '#app/GameEnterance'
import { Channel } from '#common/ChannelFun'
import { settings } from '#common/settings'
import { app } from '#platform/engine/App'
import { Sprite } from '#platform/engine/render/Sprite'
import { registerScene } from '#platform/engine/scenes'
import { wallNow } from '#platform/engine/time'
import { FakeHost } from '#platform/headless/FakeHost'
import { headlessPorts } from '#platform/headless/index'
import { MemoryFiles } from '#platform/headless/MemoryFiles'
import { failedReply } from '#platform/net/web'
import type { WebReply } from '#platform/ports'

const GIB = 1024 ** 3
const host = new FakeHost().answer('engine', 'keepScreenAwake', null).answer('engine', 'exit', null)
const files = new MemoryFiles()
const ports = headlessPorts({ host, files })
const other = ['main', 'hotpatch', 'webTestEntrance']
for (const name of other) registerScene(name, () => {})
registerScene('gameEntrance', (root) => {
  root.addComponent(GameEnterance)
})
app.boot(ports, 'gameEntrance')

/** null: no network; undefined: the host never answers. */
let marks: string | null | undefined
const requests: string[] = []
// With `marks` undefined, `done` is never called, so only the timeout given by the entry can end
// the wait. Otherwise the reply comes after 10 ms of the fake clock.
ports.web.request = ({ url }, done) => {
  requests.push(url)
  if (marks === undefined) return { abort() {} }
  const reply: WebReply = marks === null ? failedReply('network') : { ...failedReply('network'), failure: '', status: 200, ok: true, text: marks }
  ports.clock.setTimer(() => done(reply), 10)
  return { abort() {} }
}

/** Returns the scene to which the entry leads, and how long the player saw the entry. */
async function enter(): Promise<[string, number]> {
  const start = wallNow()
  app.loadScene('gameEntrance')
  ports.clock.advance(20)
  // Running out of time isn't an error: an entry that leads nowhere is then reported as
  // gameEntrance, which the memory test expects.
  await ports.clock.until(() => other.includes(app.scene.name), 10_000).catch(() => {})
  return [app.scene.name, wallNow() - start]
}

beforeEach(() => {
  marks = null
  requests.length = 0
  Object.assign(ports.facts, { isNative: true, isMobile: true, os: 'android' })
  host.answer('ChannelSDK', 'getChannel', Channel.VIVAZE)
  ports.storage.removeItem('start-from-web-test-entrance')
  ports.storage.removeItem('last-patch-time')
  host.answer('AppActivity', 'getVersion', '{"code":12,"name":"1.2.0"}').answer('AppActivity', 'getMemoryInfo', `{"totalMem":${2.5 * GIB}}`)
})

it('browsers start at once', async () => {
  Object.assign(ports.facts, { isNative: false, os: 'ios' })
  expect((await enter())[0]).toBe('main')
  ports.storage.setItem('start-from-web-test-entrance', '1')
  expect((await enter())[0]).toBe('main')
  // Stays true for the later tests; they still reach main because `beforeEach` removes the stored
  // flag, and both are needed.
  settings.isTestBuild = true
  expect((await enter())[0]).toBe('webTestEntrance')
  expect(requests).toEqual([])
})

// Version code 12 and name 1.2.0 come from `beforeEach`. `includes` compares strictly, so the text
// 12 doesn't match the number; a missing android list and unreadable JSON both lead to the patch
// scene.
it.each([
  ['its code is listed', '{"android":[12]}', 'main'],
  ['its name is listed', '{"android":["1.2.0"]}', 'main'],
  ['a text is no code', '{"android":["12"]}', 'hotpatch'],
  ['only the other system is listed', '{"ios":[12]}', 'hotpatch'],
  ['nothing that can be read', '<html>', 'hotpatch'],
  ['no network', null, 'hotpatch'],
  ['a host that never answers', undefined, 'hotpatch'],
])('patches phones unless the release says otherwise: %s', async (_case, text, scene) => {
  marks = text
  expect((await enter())[0]).toBe(scene)
})

it('shows the splash of some channels, but not again after a patch', async () => {
  host.answer('ChannelSDK', 'getChannel', Channel.VUVEZEZA)
  expect((await enter())[1]).toBeGreaterThan(1400)
  ports.storage.setItem('last-patch-time', String(wallNow() - 1000))
  expect((await enter())[1]).toBeLessThan(500)
})

it('shows the splash picture of the partner’s app over the whole screen, and the game’s own if it can’t be read', async () => {
  host.answer('ChannelSDK', 'getChannel', Channel.REVODE)
  files.writeText('@assets/bin/Data/splash.png', 'a picture')
  const { readImage } = ports.assets
  const decode = vi.fn().mockResolvedValueOnce({ width: 400, height: 400, source: null }).mockRejectedValue(new Error('no picture'))
  ports.assets.readImage = (url) => (url.startsWith('blob:') ? decode() : readImage.call(ports.assets, url))
  const splash = async () => {
    app.loadScene('gameEntrance')
    await ports.clock.until(() => app.scene.root.find('splash')?.opacity === 255)
    const node = app.scene.root.find('splash')!
    const shown = node.getComponent(Sprite) ? [node.width, node.height] : node.children.length
    await ports.clock.until(() => app.scene.name === 'hotpatch')
    return shown
  }
  const copy = () => files.readText('/phone/splashImg.png')
  // The entries are evaluated in order. The 400 by 400 picture is scaled by 3.2 to 1280 by 1280;
  // after the failed decoding, the built-in picture is the node's one child and the copied file is
  // gone.
  expect([await splash(), copy(), await splash(), copy()]).toEqual([[1280, 1280], 'a picture', 1, null])
})

it('stops phones with too little memory', async () => {
  host.answer('AppActivity', 'getMemoryInfo', `{"totalMem":${2.4 * GIB}}`)
  // 2.4 is below the Android minimum of 2.5. `enter` waits out its 10 seconds, longer than the 2
  // seconds and the fade before the result is fully visible.
  expect((await enter())[0]).toBe('gameEntrance')
  const result = app.scene.root.find('memoryView/resultView')!
  expect([result.activeInHierarchy, result.opacity]).toEqual([true, 255])
})
