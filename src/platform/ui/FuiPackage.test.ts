/*
 * Runs the package code on headless ports, so files, images and time come from this file and no
 * screen is needed. The app is booted once, before the tests; they share its clock and the
 * collected `errors` and `log`. Packages come either from plain data through `addTestPackage`, or
 * from texts put into `files` and loaded as a bundle. Objects are then made from their items, at
 * once or over several frames, and the tests compare the resulting objects, the order of callbacks
 * and what was logged. Work inside a frame is simulated by spending time on the clock.
 */
import { beforeEach, expect, test } from 'vitest'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { Bundle } from '#platform/engine/assets/Bundle'
import type { Texture } from '#platform/engine/render/Texture'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { fuiConfig } from '#platform/ui/config'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiObjectPool } from '#platform/ui/FuiObjectPool'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ItemData, ObjectData, PackageData } from '#platform/ui/format'
import { fuiHooks } from '#platform/ui/hooks'
import { addTestPackage } from '#platform/ui/testing'

/**
 * Contents of the simulated files by address. `loadBundle` fills it, and an address that is not in
 * it reads as undefined.
 */
const files: Record<string, string> = {}
const ports = headlessPorts()
// Set before `app.boot` gets the ports. An address is "bundle/file", or the bare file name without
// a bundle, and the keys of `files` have to match that. Each image is 128 x 64, whatever its
// address, which is the width the last test looks for.
ports.assets = {
  address: (bundle, file) => (bundle ? `${bundle}/${file}` : file),
  readText: async (url) => files[url],
  readBytes: async (url) => new TextEncoder().encode(files[url]),
  readImage: async () => ({ width: 128, height: 64, source: null }),
}
const errors: unknown[] = []
const log: string[] = []
// The tag is dropped, so expected lines consist of the level and the message.
fuiHooks.log = (level, _tag, ...parts) => log.push(`${level}: ${parts.join(' ')}`)
registerScene('empty', () => {})
app.onScriptError = (_file, _line, _message, error) => errors.push(error)
app.boot(ports, 'empty')

// The arrays are emptied in place because the hooks above hold on to these same arrays.
beforeEach(() => {
  errors.length = 0
  log.length = 0
})

/**
 * `more` is spread last, so it can replace the default size as well as add controllers or a hit
 * area.
 */
const component = (children: ObjectData[] = [], more: Partial<ItemData> = {}) => ({ kind: 'component', size: [100, 40], children, ...more }) as ItemData
const child = (name: string, item: string, more: Partial<ObjectData> = {}): ObjectData => ({ is: 'component', name, item, at: [0, 0], ...more })

test('a class bound to an item is that of nested children, list rows, loader contents and pooled objects; inner ones are constructed first, once', () => {
  const order: string[] = []
  class Lamp extends FuiComponent {
    /**
     * The count in the text shows that the object's own children already exist when this is
     * called.
     */
    override onConstruct(): void {
      order.push(`lamp with ${this.numChildren} child`)
    }
    /**
     * The name is known after `super.setup`. Nested children and list rows come through here; the
     * loader's content and the pooled object don't, so they leave no "place of" entry.
     */
    protected override setup(data: ObjectData): void {
      super.setup(data)
      order.push(`place of ${this.name}`)
    }
  }
  class House extends FuiComponent {
    override onConstruct(): void {
      order.push(`house, ${this.getController('door')?.selectedPage}`)
    }
  }
  addTestPackage('town', {
    灯: component([{ is: 'object', at: [0, 0] }]),
    room: component([child('lamp', '灯')]),
    house: component(
      [
        child('room', 'room'),
        { is: 'list', name: 'row of lamps', at: [0, 0], size: [100, 100], rows: [child('first', '灯')] },
        { is: 'loader', name: 'window', at: [0, 0], set: { url: 'ui://town/灯' } },
      ],
      {
        controllers: [
          {
            name: 'door',
            pages: [
              ['0', 'shut'],
              ['1', 'open'],
            ],
            start: 1,
          },
        ],
      },
    ),
  })
  // Builds the item once before the binding, so the test also shows that a later binding still
  // reaches the nested places.
  FuiPackage.create('town', 'house')?.dispose()
  // Bound by the package's id, while the loader and the pool ask by its name. Both have to lead to
  // the same item.
  FuiPackage.bindItem('ui://id-town/灯', Lamp)
  // `House` is passed for this one object and isn't bound to the item.
  const house = FuiPackage.create('town', 'house', House) as House

  const lamps = [
    house.getChild<FuiComponent>('room')?.getChild('lamp'),
    house.getChild<FuiComponent>('row of lamps')?.getChildAt(0),
    house.getChild<FuiLoader>('window')?.component,
    FuiObjectPool.common.getObject('ui://town/灯'),
  ]
  expect(lamps.map((lamp) => lamp?.constructor)).toEqual([Lamp, Lamp, Lamp, Lamp])
  const lamp = 'lamp with 1 child'
  // In order: the lamp in the room, the list row, the loader's content, then the house itself,
  // whose controller already stands on its start page 1, "open". The last lamp is the one asked
  // from the pool.
  expect(order).toEqual([lamp, 'place of lamp', lamp, 'place of first', lamp, 'house, open', lamp])
})

test('a part that breaks costs itself, an unknown one leaves an empty component under its name', () => {
  // Fails after the object exists, so the child "a" stays in the house.
  class Broken extends FuiComponent {
    override onConstruct(): void {
      throw new Error('no glass')
    }
  }
  // Fails before there is an object, so the child "b" is missing from the house.
  class Unmade extends FuiComponent {
    constructor() {
      super()
      throw new Error('no class')
    }
  }
  addTestPackage('town', {
    shard: component(),
    hole: component(),
    house: component([child('a', 'shard'), child('b', 'hole'), child('c', 'nowhere'), child('d', 'ui://gone/x')]),
  })
  FuiPackage.bindItem('ui://town/shard', Broken)
  FuiPackage.bindItem('ui://town/hole', Unmade)
  const house = FuiPackage.create('town', 'house') as FuiComponent
  expect(house.children.map((one) => one.name)).toEqual(['a', 'c', 'd'])
  // One error from each broken class. The unknown items "c" and "d" are logged instead of thrown.
  expect(errors).toHaveLength(2)
  expect(log).toEqual(['error: unknown item "nowhere" in ui://town/house', 'error: unknown item "ui://gone/x" in ui://town/house'])
  expect(FuiPackage.create('town', 'hole')).toBeNull()
})

test('unknown items and packages answer null, binding to them throws', () => {
  addTestPackage('town', { house: component(), bell: { kind: 'sound', file: 'bell' } })
  // Among these are an unknown item in a known package, an unknown package, a name without the
  // scheme, and a URL without an item part.
  for (const url of ['ui://town/cellar', 'ui://lake/house', 'house', 'ui://town', '']) {
    expect(FuiPackage.createFromUrl(url)).toBeNull()
    expect(FuiPackage.normalizeUrl(url)).toBeNull()
    expect(() => FuiPackage.bindItem(url, FuiComponent)).toThrow()
  }
  // The item exists, but a sound is nothing an object can be made from.
  expect(FuiPackage.create('town', 'bell')).toBeNull()
  expect(FuiPackage.normalizeUrl('ui://id-town/house')).toBe('ui://town/house')
  FuiPackage.remove('lake')
  // The last line is taken because the failed creations above have logged errors of their own.
  expect(log.at(-1)).toBe('warning: No package found: lake')
})

test('children are tied to each other, to their parent and to its controllers', () => {
  addTestPackage('town', {
    house: component(
      [
        { is: 'graph', name: 'roof', at: [0, 0], size: [100, 10], relations: [['width']], group: 'all' },
        { is: 'graph', name: 'tail', at: [100, 0], size: [5, 5], relations: [['left-right', 'roof']], show: [['door', '1']] },
        { is: 'group', name: 'all', at: [0, 0] },
      ],
      {
        controllers: [
          {
            name: 'door',
            pages: [
              ['0', 'shut'],
              ['1', 'open'],
            ],
          },
        ],
        hitArea: 'roof',
      },
    ),
  })
  const house = FuiPackage.create('town', 'house') as FuiComponent
  const [roof, tail, all] = house.children
  // The tail is hidden because it is shown on page "1" of the door, which starts on "0".
  expect([roof.group, house.hitArea, tail.node.active]).toEqual([all, roof, false])
  house.width = 150
  // The house grows from 100 to 150. The roof follows its width, and the tail keeps its left edge
  // at the roof's right one, so it moves from 100 to 150.
  expect([roof.width, tail.x]).toEqual([150, 150])
  house.getController('door')!.selectedIndex = 1
  expect(tail.node.active).toBe(true)
})

// --- over frames

class Slow extends FuiComponent {
  static made: Slow[] = []
  constructor() {
    super()
    Slow.made.push(this)
    // Pretends that constructing one object takes 20 ms, so a slice's budget is used up after a
    // known number of them.
    ports.clock.spend(20)
  }
}

/**
 * Resets the list of made objects, which would otherwise carry over from the test before, and
 * binds `Slow` to the nine bricks of the wall.
 */
function addSlowPackage(): void {
  Slow.made = []
  addTestPackage('town', { brick: component(), tiny: component(), wall: component(Array.from({ length: 9 }, (_, i) => child(`${i}`, 'brick'))) })
  FuiPackage.bindItem('ui://town/brick', Slow)
}

test('building in slices keeps to its budget, delivers later and in the order of the calls', () => {
  addSlowPackage()
  const done: string[] = []
  const made: number[] = []
  FuiPackage.createAsync('town', 'wall', (wall) => done.push(`wall of ${(wall as FuiComponent).numChildren}`))
  FuiPackage.createAsync('town', 'tiny', () => done.push('tiny'))
  // Nothing may be delivered within the call itself, not even the tiny item.
  expect(done).toEqual([])
  for (let frame = 0; frame < 4; frame++) {
    ports.clock.frame()
    made.push(Slow.made.length)
  }
  // Three bricks of 20 ms fit into a frame, so the nine need three frames. The tiny item was asked
  // for second and has to wait for the wall, though it is much quicker to build.
  expect(made).toEqual([3, 6, 9, 9])
  expect(done).toEqual(['wall of 9', 'tiny'])
})

test('a centred row whose building takes several frames stays in the middle when its hidden members appear', () => {
  // Spends a whole frame's budget on one member, so that the row is built across several frames.
  class SlowMember extends FuiComponent {
    override fuiControllersReady(): void {
      ports.clock.spend(fuiConfig.asyncBuildBudget)
    }
  }
  const [owned, names] = ['owned', ['up', 'facts', 'story', 'equip']]
  // Members 0 and 3, "up" and "equip", are shown on page "1" only, so they are hidden at first.
  const members = names.map((name, i) => child(name, 'sign', { at: [30 + 100 * i, 0], group: 'row', ...(i % 3 === 0 && { show: [[owned, '1']] }) }))
  const set = { layout: 'row', columnGap: 20, skipHidden: true }
  const row: ObjectData = { is: 'group', name: 'row', at: [30, 0], size: [380, 40], relations: [['center-center']], set }
  const pages: [string, string][] = [
    ['0', 'no'],
    ['1', 'yes'],
  ]
  addTestPackage('town', {
    sign: component([], { size: [80, 40] }),
    panel: component([...members, row], { size: [440, 40], controllers: [{ name: owned, pages }] }),
  })
  FuiPackage.bindItem('ui://town/sign', SlowMember)
  const made: FuiComponent[] = []
  FuiPackage.createAsync('town', 'panel', (panel) => made.push(panel as FuiComponent))
  ports.clock.advance(1000)
  const places = () => names.map((name) => made[0].getChild(name).x)
  // The two visible members take 80 + 20 + 80 = 180, and (440 - 180) / 2 = 130 is where the first
  // one starts.
  expect(places().slice(1, 3)).toEqual([130, 230])
  made[0].getController(owned).selectedIndex = 1
  ports.clock.frame()
  // All four take 4 * 80 + 3 * 20 = 380, so the row now starts at (440 - 380) / 2 = 30.
  expect(places()).toEqual([30, 130, 230, 330])
})

test('a call inside a frame is answered after that frame, before the next one', () => {
  addSlowPackage()
  const order: string[] = []
  // Removes itself first, so the request is made in one frame only.
  app.onFrame(function ask() {
    app.offFrame(ask)
    FuiPackage.createAsync('town', 'tiny', () => order.push('answer'))
    order.push('asked')
  })
  ports.clock.frame()
  app.onFrame(function next() {
    app.offFrame(next)
    order.push('next frame')
  })
  ports.clock.frame()
  expect(order).toEqual(['asked', 'answer', 'next frame'])
})

// The numbers are the frames run before the cancelling and the bricks made by then: two frames of
// three bricks give 6.
test.each([
  ['cancelled in the same frame', 0, 0],
  ['cancelled half way', 2, 6],
])('%s: nothing is delivered and the parts are gone', (_, frames, parts) => {
  addSlowPackage()
  const done: FuiObject[] = []
  const job = FuiPackage.createAsync('town', 'wall', (wall) => done.push(wall))
  for (let i = 0; i < frames; i++) ports.clock.frame()
  job.cancel()
  // Leaves enough time for a job that was still running to show itself.
  ports.clock.advance(500)
  expect(done).toEqual([])
  // Compares the count and the disposal at once: one `true` is expected for each brick made.
  expect(Slow.made.map((one) => one.isDisposed)).toEqual(Array(parts).fill(true))
  expect(log).toEqual([])
})

test('a package removed while something is built from it: an error, no delivery, no parts left; the next one is built', () => {
  addSlowPackage()
  const done: string[] = []
  FuiPackage.createAsync('town', 'wall', () => done.push('wall'))
  FuiPackage.createAsync('town', 'cellar', () => done.push('cellar'))
  ports.clock.frame()
  FuiPackage.remove('town')
  addTestPackage('lake', { boat: component() })
  FuiPackage.createAsync('lake', 'boat', () => done.push('boat'))
  ports.clock.advance(200)
  expect(done).toEqual(['boat'])
  expect(Slow.made.every((one) => one.isDisposed)).toBe(true)
  // One error is for the unknown "cellar", the other for the wall whose package went away.
  expect(log.filter((line) => line.startsWith('error'))).toHaveLength(2)
})

// --- from bundles

const picture: ItemData = { kind: 'image', size: [64, 32], frame: [0, 0, 0, 64, 32], slice: [4, 5, 6, 7] }
/**
 * `more` comes last so that a test can replace a field, such as the format.
 */
const described = (name: string, more: object = {}) =>
  JSON.stringify({ format: 1, id: `id-${name}`, name, pages: ['page0'], items: { coin: picture }, ...more } satisfies PackageData)

/**
 * Writes the description, the bundle's index and the list of bundles into `files`, then loads
 * everything. The page lies in the same folder as the description, "fui/", because a package looks
 * for its pages there. "bundles.json" is overwritten, so it names just the latest bundle.
 */
async function loadBundle(name: string, description: string): Promise<Bundle> {
  files[`${name}/a.bin`] = description
  const rows: ConstructorParameters<typeof Bundle>[0]['assets'] = [
    ['fui/shop', 'buffer', 'a.bin'],
    ['fui/page0', 'image', 'b.png'],
  ]
  files[`${name}/index.json`] = JSON.stringify({ name, version: '1', assets: rows })
  files['bundles.json'] = JSON.stringify({ [name]: '1' })
  const bundle = new Bundle({ name, version: '1', assets: rows }, (file) => `${name}/${file}`)
  await loadAll(bundle)
  return bundle
}

async function loadAll(bundle: Bundle): Promise<void> {
  let ready = false
  bundle.loadDir('', null, () => {
    ready = true
  })
  await ports.clock.until(() => ready)
}

// The first text makes the parser throw; the other two parse, but their format isn't 1: it is 2,
// or undefined for `null`. All fail before the package is registered, so `has` answers false.
test.each([
  ['broken JSON', '{ "format": 1, '],
  ['another format', described('shop', { format: 2 })],
  ['no record', 'null'],
])('%s is no package', async (name, description) => {
  const bundle = await loadBundle(name, description)
  expect(FuiPackage.add(bundle, 'fui/shop')).toBeNull()
  expect(log).toHaveLength(1)
  expect(FuiPackage.has('shop')).toBe(false)
})

test('pages stay while objects made from them are left, and for a package that was added again meanwhile', async () => {
  const added: string[] = []
  fuiHooks.packageAdded = (bundle, name) => added.push(`${bundle}: ${name}`)
  const bundle = await loadBundle('market', described('shop'))
  const shop = FuiPackage.add(bundle, 'fui/shop')
  // Adding the same path again returns the known package and doesn't call `packageAdded` a second
  // time.
  expect(FuiPackage.add(bundle, 'fui/shop')).toBe(shop)
  expect(added).toEqual(['market: shop'])
  expect(shop?.item('coin')?.atlasFile).toBe('fui/page0.png')

  const coin = FuiPackage.create<FuiImage>('shop', 'coin') as FuiImage
  const page = coin.spriteFrame?.texture as Texture
  expect([coin.width, coin.height, coin.spriteType, coin.spriteFrame?.border?.bottom]).toEqual([64, 32, 'sliced', 7])
  FuiPackage.remove('id-shop')
  // The package can't be found any more, but the coin still counts as its user, so the page is
  // kept.
  expect([FuiPackage.get('shop'), page.isValid]).toEqual([null, true])
  // The path was forgotten on removal, so this makes a second package, which becomes another user
  // of the same texture.
  FuiPackage.add(bundle, 'fui/shop')
  coin.dispose()
  // With the coin gone the removed package lets go of the page: its users fall from 2 to 1, and it
  // stays valid. Removing the second package brings them to 0.
  expect(page.isValid).toBe(true)
  FuiPackage.remove('shop')
  expect(page.isValid).toBe(false)
})

test('a built-in package is loaded with its bundle; a missing one answers null', async () => {
  const bundle = await loadBundle('mainLoading', described('shop'))
  // Lets go of what `loadBundle` has loaded, so that `addBuiltIn` has to load it itself.
  bundle.releaseAll()
  const answers: (string | undefined)[] = []
  // A package that exists, one that its bundle doesn't have, and a bundle that doesn't exist.
  for (const path of ['mainLoading/shop', 'mainLoading/nothing', 'nowhere/shop']) FuiPackage.addBuiltIn(path, (pkg) => answers.push(pkg?.name))
  await ports.clock.until(() => answers.length === 3)
  // Sorted because the order of the answers doesn't matter here; `sort` puts undefined last.
  expect(answers.sort()).toEqual(['shop', undefined, undefined])
  expect(FuiPackage.create<FuiImage>('shop', 'coin')?.spriteFrame?.texture.width).toBe(128)
  assets.removeBundle(bundle)
})
