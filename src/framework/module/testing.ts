/** For tests of modules and windows: bundles out of plain records, and the layers of the screen. */
import { MVCMgr } from '#framework/MVCMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import type { HeadlessPorts } from '#platform/headless/index'
import { headlessPorts } from '#platform/headless/index'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { ComponentData, ControllerData, ItemData, ObjectData, TransitionData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'

/** By bundle: the items of its UI package, which has the bundle's name. */
export type TestBundles = Record<string, Record<string, ItemData>>

/**
 * `more` is spread last, so a given `size` or `children` replaces the default as a whole and isn't
 * merged with it.
 */
export function component(more: Partial<ComponentData> = {}): ComponentData {
  return { kind: 'component', size: [400, 300], children: [], ...more }
}

export function child(name: string, item: string, more: Partial<ObjectData> = {}): ObjectData {
  return { is: 'component', name, item, at: [0, 0], ...more }
}

/**
 * The ids are the positions as strings: `pages('showClose', 'no', 'yes')` gives the pages `['0',
 * 'no']` and `['1', 'yes']`. Reordering the names therefore changes their ids.
 */
export function pages(name: string, ...names: string[]): ControllerData {
  return { name, pages: names.map((page, index) => [String(index), page]), named: true }
}

/** In 0.2 s, as windows open and close. */
export function fade(name: string, from: number, to: number): TransitionData {
  // The annotation checks the keys against the format. Inferred alone, they would be plain arrays
  // of numbers and strings.
  const keys: TransitionData['tracks'][number]['keys'] = [
    [0, from],
    [0.2, to, 'linear'],
  ]
  return { name, tracks: [{ prop: 'alpha', keys }] }
}

/**
 * Stands in for the shared package that `startModules` adds as "commui". Children refer to other
 * items here by key, so renaming "Button" or "Title" means changing the frame's children as well.
 */
const common: Record<string, ItemData> = {
  ModalLayer: component({ size: [1280, 720], transitions: [fade('show', 0, 1), fade('hide', 1, 0)] }),
  Button: component({ as: 'button', size: [40, 40] }),
  Title: component({
    as: 'label',
    children: [
      { is: 'text', name: 'title', at: [0, 0] },
      { is: 'loader', name: 'titleLoader', at: [0, 0] },
    ],
  }),
  WindowFrame: component({
    as: 'label',
    controllers: [pages('showTitle', 'none', 'usual', 'centred'), pages('showClose', 'no', 'yes')],
    children: [child('titleArea', 'Button'), child('title', 'Title'), child('btnClose', 'Button', { at: [360, 0] })],
  }),
}

/** Boots the application, once for each test file. What the test changes in `bundles` holds for the next load. */
export function startModules(bundles: TestBundles): HeadlessPorts {
  const ports = headlessPorts()
  ports.assets = {
    // The bundle's name comes first, so that the readers below get it back by splitting at the
    // slash: "mail/config" gives "mail".
    address: (bundle, file) => `${bundle}/${file}`,
    async readText(url) {
      const [name] = url.split('/')
      if (name === '') return JSON.stringify(Object.fromEntries(Object.keys(bundles).map((one) => [one, '1'])))
      // Every bundle lists a single asset, the buffer of the UI package that `readBytes` makes up.
      return JSON.stringify({ name, assets: [[`fui/${name}`, 'buffer', 'package']] })
    },
    async readBytes(url) {
      const [name] = url.split('/')
      // The items are serialised at each read. For a name that `bundles` lacks, `items` is
      // undefined and JSON leaves it out, so the read itself still succeeds.
      return new TextEncoder().encode(JSON.stringify({ format: 1, id: `id-${name}`, name, items: bundles[name] }))
    },
    // Rejects at once, so that a test which needs a picture gets an error and doesn't wait.
    readImage: () => Promise.reject(new Error('there are no pictures here')),
  }
  // The scene does nothing itself, because the root and the layers are made below. It is
  // registered before the boot, which asks for it by name.
  registerScene('modules', () => {})
  app.boot(ports, 'modules')
  ports.clock.frame()
  const root = FuiRoot.create()
  FuiUtil.overrideUiRuntime()
  root.addOnResize()
  MyLayerMgr.instance.initLayer()
  // These two are added directly and don't pass through `ports.assets`, so tests needn't list them
  // in `bundles`.
  addTestPackage('commui', common)
  addTestPackage('MainLoading', { Prime: component(), Tiny: component() })
  MVCMgr.start()
  return ports
}
