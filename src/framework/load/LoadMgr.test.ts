/*
 * Checks how bundles, lists and folders are loaded through the manager and the engine's asset
 * store, and also the world clock's handling of hidden animations and the versions put into
 * addresses. Reads are answered from a small table in memory, and each address is logged, so a
 * test can tell what was read and from where. Time passes only when a test drives the headless
 * clock. The manager and the store are shared, so bundles loaded by one test are still there in
 * the next, and some tests rely on that order.
 */
import { beforeEach, expect, it } from 'vitest'
import type { AssetItem } from '#framework/load/LoadMgr'
import { LoadMgr } from '#framework/load/LoadMgr'
import { ResVersionMgr } from '#framework/load/ResVersionMgr'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { TextAsset } from '#platform/engine/assets/TextAsset'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { timers } from '#platform/engine/time'
import { headlessPorts } from '#platform/headless/index'
import { failedReply } from '#platform/net/web'
import { worldClock } from '#platform/skeleton/worldClock'

/**
 * t0 to t11. The number matters for the batches in the test of long lists.
 */
const texts = Array.from({ length: 12 }, (_, i) => `t${i}`)
const bundles: Record<string, string[]> = { town: texts, lake: ['deep/a', 'deep/b', 'c'], shaders: [], Bag: [], Store: [], flaky: [] }

/** Addresses in the order in which they were read. */
const read: string[] = []
/**
 * Bundles whose reads fail for as long as they are in here.
 */
const missing = new Set<string>()

const ports = headlessPorts()
ports.assets = {
  ...ports.assets,
  // Joins the parts so that readText can split them again, as in 'town|index.json|1'. A missing
  // version leaves no trailing bar.
  address: (bundle, file, version) => [bundle, file, version].filter(Boolean).join('|'),
  async readText(url) {
    read.push(url)
    const [bundle, file] = url.split('|')
    if (missing.has(bundle)) throw new Error(`no ${url}`)
    // On the resource host the bundle's part is a whole address, of which the last piece is the
    // name. For a plain 'town' lastIndexOf gives −1, and the slice starts at 0.
    const name = bundle.slice(bundle.lastIndexOf('/') + 1)
    // The list of bundles gives every one the version 1, which later shows whether an address was
    // built from this list.
    if (bundle === 'bundles.json') return JSON.stringify(Object.fromEntries(Object.keys(bundles).map((one) => [one, '1'])))
    // A text file's content is its own address, so a loaded asset proves which file it came from.
    return file === 'index.json' ? JSON.stringify({ name, assets: bundles[name].map((path) => [path, 'text', `${path.replace('/', '_')}.txt`]) }) : url
  },
}
registerScene('empty', () => {})
app.boot(ports, 'empty')
const { clock } = ports

const mgr = LoadMgr.getInstance()
mgr.overrideEngine()

/**
 * Gives null after a failure and doesn't reject. It also covers the form of loadBundle in which
 * the callback takes the place of the options.
 */
function load(name: string): Promise<Bundle | null> {
  return new Promise((done) => assets.loadBundle(name, (_error, bundle) => done(bundle)))
}

/** Lets reads and callbacks through until `promise` has its answer. */
async function settle<T>(promise: Promise<T>): Promise<T> {
  let over = false
  promise.finally(() => {
    over = true
  })
  // Awaiting alone would hang: reads and callbacks move on only while the clock is driven.
  await clock.until(() => over)
  return promise
}

beforeEach(() => {
  LoadMgr.asyncLoadMode = true
  // Emptied in place, because readText keeps pushing to this same array.
  read.length = 0
})

it('loads a bundle once and calls the waiting callbacks in order, a few in each frame', async () => {
  const calls: number[] = []
  const releases = new Set<number>()
  for (let i = 0; i < 30; i++) {
    assets.loadBundle('town', null, () => {
      calls.push(i)
      // The timer runs after the current batch of callbacks, so the set collects how many had been
      // called by the end of each batch.
      timers.once(() => releases.add(calls.length))
      // Ten callbacks spend 99 ms and eleven 108.9 ms. Batches end after the eleventh, which gives
      // 11, 22 and the remaining 8 of 30.
      clock.spend(9.9)
    })
  }
  await clock.until(() => calls.length === 30)
  expect(read.filter((url) => url.startsWith('town|index'))).toHaveLength(1)
  // The keys of the array are 0 to 29, so this holds only if the calls came in the order of the
  // requests.
  expect(calls).toEqual([...calls.keys()])
  clock.advance(1)
  expect([...releases]).toEqual([11, 22, 30])

  let answered = false
  assets.loadBundle('town', () => {
    answered = true
  })
  // Even a bundle that is already loaded must not answer inside the call in this mode; the answer
  // comes in a later frame.
  expect(answered).toBe(false)
  clock.advance(20)
  expect(answered).toBe(true)
})

it('calls the callbacks at once, the last one first, while a battle loads', () => {
  LoadMgr.asyncLoadMode = true
  const calls: string[] = []
  assets.loadBundle('town', null, () => calls.push('first'))
  assets.loadBundle('town', null, () => calls.push('second'))
  LoadMgr.asyncLoadMode = false
  // 'town' is loaded since the test before, so this call can answer on the spot, and it takes the
  // two waiting callbacks along in reverse order.
  assets.loadBundle('town', null, () => calls.push('third'))
  expect(calls).toEqual(['third', 'second', 'first'])
})

it('reports a failure to all waiting callers and tries again at the next call', async () => {
  missing.add('flaky')
  // Both callers wait for the same failing load, and each must get its answer.
  expect(await settle(Promise.all([load('flaky'), load('flaky')]))).toEqual([null, null])
  missing.delete('flaky')
  expect((await settle(load('flaky')))?.name).toBe('flaky')
})

it('a bundle that was removed while it loaded isn’t returned', async () => {
  const old = (await settle(load('flaky'))) as Bundle
  // The bundle is loaded already, but the answer is still waiting when it is removed. Both callers
  // must then get one and the same new bundle.
  const first = load('flaky')
  assets.removeBundle(old)
  const [one, other] = await settle(Promise.all([first, load('flaky')]))
  expect([one === old, one === other]).toEqual([false, true])
})

it('loads bundles from the resource host if they are in its list', async () => {
  Object.assign(ports.facts, { isNative: true, os: 'android' })
  // One bundle with a version and one without. Below, Bag is read from the host with version 5,
  // and Store locally with the 1 from bundles.json.
  const list = { text: 'Bag:5:x\nStore', ok: true }
  ports.web.request = (_options, done) => {
    clock.setTimer(() => done({ ...failedReply('network'), ...list }), 1)
    return { abort() {} }
  }
  await settle(new Promise<void>((done) => mgr.init(done)))
  // The second init gets a failed reply, and the expected addresses show that the bundles of the
  // first list still come from the host.
  list.ok = false
  await settle(new Promise<void>((done) => mgr.init(done)))
  Object.assign(ports.facts, { isNative: false, os: 'other' })
  await settle(Promise.all([load('Bag'), load('Store')]))
  expect(read).toEqual([expect.stringMatching(/^https?:.*\/Bag\|index\.json\|5$/), 'Store|index.json|1'])
})

it('loads long lists in batches from their end, and continues after failures', async () => {
  const items: AssetItem[] = texts.map((path) => ({ bundle: 'town', path, type: TextAsset }))
  // An entry that can't be loaded, in the middle of the list. The others must still arrive and
  // `done` must still be called.
  items[3] = { bundle: 'nowhere', path: 'x' }
  const steps: [number, number][] = []
  const left = new Set<number>()
  const step = (count: number, total: number) => {
    steps.push([count, total])
    // The manager takes items out of the caller's array, so the length shows what is left. The set
    // drops repeats: 12 − 5 = 7, 7 − 5 = 2, then 0.
    left.add(items.length)
  }
  await settle(new Promise<void>((done) => mgr.loadList(items, step, done)))
  expect([...left]).toEqual([7, 2, 0])
  // Progress counts two steps for each item, 24 for 12. The array that was passed in ends up
  // empty.
  expect([items.length, steps[0], steps.at(-1)]).toEqual([0, [0, 24], [23, 24]])
  expect(assets.getBundle('town')?.get('t0', TextAsset)?.text).toBe('town|t0.txt')
})

it('loads folders of several bundles, each once', async () => {
  // A repeated folder, an empty entry and an unknown bundle: all four count in the progress, and
  // none may stop the rest.
  const dirs = [{ bundle: 'lake', path: 'deep' }, null, { bundle: 'nowhere', path: '' }, { bundle: 'lake', path: 'deep' }]
  let last: unknown
  await settle(
    new Promise<void>((done) =>
      mgr.loadDirList(
        dirs,
        (...progress) => {
          last = progress.slice(0, 2)
        },
        done,
      ),
    ),
  )
  const lake = assets.getBundle('lake')!
  // 'c' is in the same bundle but outside of the folder, so it must not have been loaded.
  expect([last, lake.get('deep/b', TextAsset)?.name, lake.get('c', TextAsset)]).toEqual([[4, 4], 'b', null])
})

it('moves hidden animations by whole plays', () => {
  const node = new SceneNode()
  const advanced: number[] = []
  const animation = {
    skinArmatureDisplay: { node },
    armature: { advanceTime: (seconds: number) => advanced.push(seconds) },
    playTimes: 2,
    backGroundPlayTimes: 0,
    backGroundPassTime: 0,
    getTotalTime: () => 1000,
  }
  worldClock.myAnimatebles.push(animation)
  // One step of 0.75 s doesn't fill a play of 1000 ms, so time is collected and 1.5 s are passed
  // on at every second step. After two plays the animation has reached its playTimes, and the rest
  // of the 15 s adds nothing.
  for (let i = 0; i < 20; i++) worldClock.myAdvanceTime(0.75)
  expect([advanced, animation.backGroundPlayTimes]).toEqual([[1.5, 1.5], 2])

  animation.playTimes = 0
  // With its node in the scene the animation is no longer hidden, and this catching up must leave
  // it alone.
  app.scene.root.addChild(node)
  worldClock.myAdvanceTime(5)
  expect(advanced).toHaveLength(2)
})

// A listed file has its own version in front of the 101, so 7 becomes 7101; others get 101 alone.
// Backslashes are turned before the lookup. An existing `ver` is replaced where it stands, and
// other parameters keep their encoding.
it.each([
  ['a\\b.png', 'a/b.png?ver=7101'],
  ['x.mp4', 'x.mp4?ver=101'],
  ['x.mp4?ver=1&a=2%263', 'x.mp4?ver=101&a=2%263'],
  ['x.mp4?a=2', 'x.mp4?a=2&ver=101'],
])('versions of addresses: %s', (url, versioned) => {
  ResVersionMgr.instance.init({ 'a/b.png': 7 })
  expect(ResVersionMgr.instance.getVersionedURL(url)).toBe(versioned)
})
