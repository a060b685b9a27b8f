/*
 * Checks that a loader swaps, places, keeps and frees its content, using real packages on headless
 * ports. One bundle and the package `shop` are set up once by top-level code, which has to finish
 * before a test can resolve a URL. Each test then gets its own loader of 100 x 100 and a list of
 * the addresses that reached `onContentLoaded`. Class bindings and the error list are shared by
 * the tests, so a test that binds a throwing class binds a working one again and empties the list.
 */
import { beforeEach, expect, test } from 'vitest'
import { app } from '#platform/engine/App'
import { Bundle } from '#platform/engine/assets/Bundle'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { Texture } from '#platform/engine/render/Texture'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLoader } from '#platform/ui/FuiLoader'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ItemData, PackageData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'

/**
 * `lost` and `dark` take their frames from page 1, `missing`, for which the bundle below has no
 * asset, so they are known items without a picture. `flawed` is a valid component here; it fails
 * only while a test binds a throwing class to it.
 */
const shop: PackageData = {
  format: 1,
  id: 'shop',
  name: 'shop',
  pages: ['page0', 'missing'],
  items: {
    coin: { kind: 'image', size: [40, 20], frame: [0, 0, 0, 40, 20] },
    lost: { kind: 'image', size: [40, 20], frame: [1, 0, 0, 40, 20] },
    spark: { kind: 'movieClip', size: [10, 10], interval: 0.1, frames: [[0, 0, 0, 10, 10]] },
    dark: { kind: 'movieClip', size: [10, 10], interval: 0.1, frames: [[1, 0, 0, 10, 10]] },
    bell: { kind: 'sound', file: 'bell' },
    card: { kind: 'component', size: [60, 30], children: [{ is: 'graph', name: 'area', at: [0, 0], size: [60, 30] }] },
    flawed: { kind: 'component', size: [60, 30], children: [] },
  },
}

const errors: unknown[] = []
const ports = headlessPorts()
ports.assets = {
  address: (_, file) => file,
  readText: async () => '',
  readBytes: async () => new TextEncoder().encode(JSON.stringify(shop)),
  readImage: async () => ({ width: 64, height: 64, source: null }),
}
registerScene('empty', () => {})
app.onScriptError = (_file, _line, _message, error) => errors.push(error)
app.boot(ports, 'empty')

const rows: ConstructorParameters<typeof Bundle>[0]['assets'] = [
  ['fui/shop', 'buffer', 'a.bin'],
  ['fui/page0', 'image', 'b.png'],
]
const bundle = new Bundle({ name: 'shop', version: '1', assets: rows }, (file) => file)
let ready = false
bundle.loadDir('', null, () => {
  ready = true
})
// Loading ends in a later step of the clock, and the package's data can only be read from the
// bundle after that.
await ports.clock.until(() => ready)
FuiPackage.add(bundle, 'fui/shop')

const url = (item: string) => `ui://shop/${item}`
let loader: FuiLoader
let loaded: string[]

beforeEach(() => {
  loader = new FuiLoader()
  loader.setSize(100, 100)
  loaded = []
  // The address is read when the callback runs, so the list shows which URL the loader had at that
  // moment.
  loader.onContentLoaded = () => loaded.push(loader.url)
})

test('a page turns and the new component of the bound class is there in the next statement', () => {
  class Card extends FuiComponent {}
  FuiPackage.bindItem(url('card'), Card)
  const frame: ItemData = {
    kind: 'component',
    size: [100, 100],
    controllers: [
      {
        name: 'tab',
        pages: [
          ['0', 'none'],
          ['1', 'card'],
        ],
      },
    ],
    children: [{ is: 'loader', name: 'content', at: [0, 0], size: [100, 100], gears: { icon: { by: 'tab', pages: { 0: '', 1: url('card') } } } }],
  }
  addTestPackage('frame', { frame })
  const component = FuiPackage.create('frame', 'frame') as FuiComponent
  const content = component.getChild('content') as FuiLoader
  expect(content.component).toBeNull()
  component.getController('tab')!.selectedPage = 'card'
  expect(content.component).toBeInstanceOf(Card)
  // The loader hosts its content instead of adding it as a child: `parent` stays null, yet the
  // component counts as being within the outer one.
  expect([content.component?.parent, content.component?.isWithin(component)]).toEqual([null, true])
  component.grayed = true
  expect(content.component?.fuiGray).toBe(true)
})

test('what cannot be shown fails without a callback; the next address is tried, the same one again', () => {
  class Flawed extends FuiComponent {
    constructor() {
      super()
      throw new Error('flawed')
    }
  }
  FuiPackage.bindItem(url('flawed'), Flawed)
  // Each item leaves `load` another way: no sprite frame, no clip frames, a kind that can't be
  // shown, no item at all, and a constructor that throws. Only the last reports an error, hence
  // the single one below.
  for (const item of ['lost', 'dark', 'bell', 'unknown', 'flawed']) {
    loader.url = url(item)
    expect([item, loader.failed, loader.component, loader.spriteFrame]).toEqual([item, true, null, null])
  }
  expect(errors.splice(0)).toHaveLength(1)
  FuiPackage.bindItem(url('flawed'), FuiComponent)
  // This is the address that has just failed. It is loaded again only because `failed` is set; the
  // second `coin` below is ignored, since the first one succeeded.
  loader.url = url('flawed')
  loader.url = url('coin')
  loader.url = url('coin')
  expect([loaded, loader.failed]).toEqual([[url('flawed'), url('coin')], false])
})

test('old components go with the address, kept ones with the loader', () => {
  loader.url = url('card')
  const first = loader.component
  loader.url = url('coin')
  expect([first?.isDisposed, loader.component]).toEqual([true, null])

  loader.useCache = true
  loader.url = url('card')
  const kept = loader.component as FuiComponent
  loader.url = url('flawed')
  // A cached component is only detached, from both its node and its host, while the uncached one
  // above was disposed.
  expect([kept.isDisposed, kept.node.parent, kept.fuiHost]).toEqual([false, null, null])
  loader.url = url('card')
  expect(loader.component).toBe(kept)
  expect(loaded.at(-1)).toBe(url('card'))
  loader.clearCache()
  // `flawed` was cached too and is disposed here; the component being shown is spared.
  expect([...loader.contentCache.values()]).toEqual([kept])
  loader.clear()
  loader.dispose()
  loader.url = url('coin')
  expect([kept.isDisposed, loader.url]).toEqual([true, ''])
})

test('a component can be built later; of two addresses the last one is shown', async () => {
  class Broken extends FuiComponent {
    constructor() {
      super()
      throw new Error('broken')
    }
  }
  loader.asyncLoad = true
  loader.url = url('card')
  loader.url = url('flawed')
  // The second address cancels the build of the first. A build under way counts neither as loaded
  // nor as failed.
  expect([loader.component, loader.failed, loaded]).toEqual([null, false, []])
  await ports.clock.until(() => loaded.length > 0)
  expect([loader.component?.resourceUrl, loaded]).toEqual([url('flawed'), [url('flawed')]])

  FuiPackage.bindItem(url('flawed'), Broken)
  // Without this the next assignment would be ignored, because the same address is already shown
  // successfully.
  loader.clear()
  loader.url = url('flawed')
  await ports.clock.until(() => loader.failed)
  expect(errors.splice(0)).toHaveLength(1)
  FuiPackage.bindItem(url('flawed'), FuiComponent)
  expect(loaded).toHaveLength(1)
})

test('a picture from elsewhere is freed when the loader clears it, one of a package is not', () => {
  loader.url = url('coin')
  const coin = loader.spriteFrame
  const guest = new SpriteFrame(new Texture(20, 20))
  loader.spriteFrame = guest
  expect([coin?.isValid, loader.url, loader.spriteFrame]).toEqual([true, '', guest])
  loader.clear()
  // The loader destroys the frame it was given, but not the texture behind it, which other frames
  // may use.
  expect([guest.isValid, guest.texture.isValid, loader.spriteFrame]).toEqual([false, true, null])
})

/** The box of the content on the screen, in a loader of 100 x 100 at the top left corner. */
function boxOf(content: FuiLoader): number[] {
  const node = content.node.children.at(-1)!
  // With a pivot the content hangs one level deeper, under a corner node that has no owner.
  const shown = node.owner ? node : node.children[0]
  const corner = shown.toWorld(-shown.anchorX * shown.width, (1 - shown.anchorY) * shown.height)
  // World y points up, so it is negated. Adding 0 turns -0 into 0, which `toEqual` tells apart.
  return [corner.x, -corner.y, shown.width, shown.height].map((value) => Math.round(value) + 0)
}

// Expected boxes are left, top, width, height. For `contain`, the 40 x 20 coin is scaled by
// min(100 / 40, 100 / 20) = 2.5 to 100 x 50, which leaves 25 above it in the middle. `cover` takes
// the larger factor, 5, so 200 x 100 is centred at -50.
test.each<[string, string, Partial<FuiLoader>, number[]]>([
  ['a picture as it is', 'coin', {}, [0, 0, 40, 20]],
  ['aligned', 'coin', { align: 'center', verticalAlign: 'bottom' }, [30, 80, 40, 20]],
  ['contained', 'coin', { fit: 'contain', verticalAlign: 'middle' }, [0, 25, 100, 50]],
  ['covering', 'coin', { fit: 'cover', align: 'center' }, [-50, 0, 200, 100]],
  ['stretched', 'coin', { fit: 'stretch' }, [0, 0, 100, 100]],
  ['a component keeps its size', 'card', { fit: 'contain', align: 'right' }, [40, 0, 60, 30]],
  ['unless it is stretched', 'card', { fit: 'stretch' }, [0, 0, 100, 100]],
  ['a clip', 'spark', { align: 'right' }, [90, 0, 10, 10]],
])('%s, with and without a pivot', (_, item, members, box) => {
  Object.assign(loader, members, { url: url(item) })
  expect(boxOf(loader)).toEqual(box)
  loader.setPivot(0.5, 0.5)
  expect(boxOf(loader)).toEqual(box)
  // Going to another size and back must give the same box, so scaling has to start from the
  // picture's original size and not from the last result.
  loader.setSize(50, 50)
  loader.setSize(100, 100)
  expect(boxOf(loader)).toEqual(box)
  loader.autoSize = true
  expect(boxOf(loader).slice(2)).toEqual([loader.width, loader.height])
})
