/** Shows an item of a UI package once for every page of each of its controllers. For the people who write packages. */
import { browserPorts } from '#platform/browser/index'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { Camera } from '#platform/engine/render/Camera'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { sleep } from '#platform/engine/time'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiGraph } from '#platform/ui/FuiGraph'
import { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import { FuiTextField } from '#platform/ui/FuiTextField'
import type { ControllerData, PackageData } from '#platform/ui/format'
import { utf8 } from '#platform/util/ByteArray'
import { Color } from '#platform/util/Color'

const GAP = 24
const CAPTION = 30
const SCREEN = 1280
const SAMPLE_ROWS = 24

interface Shown {
  caption: string
  object: FuiObject
}

const packages: PackageData[] = []

function loadBundle(name: string): Promise<Bundle> {
  return new Promise((resolve, reject) => {
    assets.loadBundle(name, null, (error, bundle) => (bundle ? resolve(bundle) : reject(error)))
  })
}

function loadAll(bundle: Bundle): Promise<void> {
  return new Promise((resolve, reject) => {
    bundle.loadDir('', null, (error) => (error ? reject(error) : resolve()))
  })
}

/** Every buffer in a bundle that is the description of a package. */
async function addPackages(bundle: Bundle): Promise<void> {
  const files = bundle.list('', BufferAsset)
  if (files.length === 0 || bundle.name === 'fonts') return
  await loadAll(bundle)
  for (const { path } of files) {
    const bytes = bundle.get(path, BufferAsset)?.bytes
    if (bytes?.[0] !== 0x7b) continue
    const data = JSON.parse(utf8(bytes, 0, bytes.length)) as PackageData
    if (data.items && FuiPackage.add(bundle, path)) packages.push(data)
  }
}

/** Lists get their rows from the game, so here they are filled with enough of them to scroll. */
function fillLists(object: FuiObject): void {
  if (object instanceof FuiList && object.defaultItem && object.numItems === 0) object.numItems = SAMPLE_ROWS
  else if (object instanceof FuiComponent) object.children.forEach(fillLists)
}

function make(pkg: string, item: string): FuiObject | null {
  const object = FuiPackage.create(pkg, item)
  if (object) fillLists(object)
  return object
}

/** Those of the item, and of the parts that are written in place and so are shown nowhere else; looks of buttons only for an item that is one. */
function controllersOf(object: FuiObject, path: number[] = []): { path: number[]; data: ControllerData }[] {
  const item = object.packageItem
  if (!(object instanceof FuiComponent) || item?.fuiData.kind !== 'component') return []
  if (path.length > 0 && (!item.name.includes('.') || object instanceof FuiButton)) return []
  const own = (item.fuiData.controllers ?? []).map((data) => ({ path, data }))
  return [...own, ...object.children.flatMap((child, i) => controllersOf(child, [...path, i]))]
}

function controllerAt(object: FuiObject, path: number[], name: string): FuiController {
  const part = path.reduce((within, i) => within.children[i] as FuiComponent, object as FuiComponent)
  return part.getController(name)
}

/** The item as it begins, then once for every further page of every controller. */
function everyPage(pkg: string, name: string): Shown[] {
  const first = make(pkg, name)
  if (!first) return []
  const shown: Shown[] = [{ caption: '', object: first }]
  for (const { path, data } of controllersOf(first)) {
    data.pages.forEach(([, page], index) => {
      if (index === controllerAt(first, path, data.name).selectedIndex) return
      const object = make(pkg, name) as FuiObject
      controllerAt(object, path, data.name).selectedIndex = index
      shown.push({ caption: `${data.name}: ${page || index}`, object })
    })
  }
  return shown
}

/** Big ones are shown smaller when there are several of them; they keep their touches. */
function cell({ caption, object }: Shown, scale: number): FuiComponent {
  const box = new FuiComponent()
  const words = new FuiTextField()
  words.fontSize = 18
  words.color = '#98A4C8'
  words.text = caption
  box.addChild(words)
  const floor = new FuiGraph()
  floor.drawRect(null, '#33417A', 1)
  floor.setPosition(0, CAPTION)
  floor.setSize(object.width * scale, object.height * scale)
  box.addChild(floor)
  // Scenery reaches beyond its screen; the glow of smaller things may show.
  const frame = new FuiComponent()
  frame.setPosition(floor.x, floor.y)
  frame.setSize(floor.width, floor.height)
  frame.clipChildren = object.width >= SCREEN
  object.setScale(scale, scale)
  // Scaled about its pivot, its corner still has to stand in the frame's.
  const { pivotX, pivotY, width, height } = object
  const share = object.pivotAsAnchor ? scale : scale - 1
  object.setPosition(pivotX * width * share, pivotY * height * share)
  frame.addChild(object)
  box.addChild(frame)
  box.setSize(Math.max(floor.width, words.textWidth), CAPTION + floor.height)
  return box
}

let sheet: FuiComponent | null = null

function show(pkg: string, item: string): void {
  sheet?.dispose()
  const root = FuiRoot.inst
  const all = everyPage(pkg, item)
  const width = all[0]?.object.width ?? 0
  const scale = all.length > 1 ? Math.min(1, (root.width - 3 * GAP) / 2 / width) : Math.min(1, (root.width - 2 * GAP) / width)

  sheet = new FuiComponent()
  sheet.opaque = true
  // The scroll bar stands beside it.
  sheet.setSize(root.width - GAP / 2, root.height)
  sheet.fuiSetScrollPane(new FuiScrollPane(sheet, { axis: 'y' }))
  let x = GAP
  let y = GAP
  let line = 0
  for (const one of all) {
    const box = cell(one, scale)
    if (x > GAP && x + box.width > root.width - GAP) {
      x = GAP
      y += line + GAP
      line = 0
    }
    box.setPosition(x, y)
    sheet.addChild(box)
    x += box.width + GAP
    line = Math.max(line, box.height)
  }
  root.addChild(sheet)
  Object.assign(window, { sheet, shown: all.map((one) => one.object) })
}

function showChosen(): void {
  const [pkg, item] = decodeURIComponent(location.hash.slice(1)).split('/')
  for (const link of document.querySelectorAll('a')) link.classList.toggle('chosen', link.hash === location.hash)
  if (item) show(pkg, item)
}

function fillList(): void {
  const nav = document.querySelector('nav') as HTMLElement
  for (const { name, items } of packages) {
    const heading = document.createElement('h2')
    heading.textContent = name
    nav.append(heading)
    // Fonts and sounds are no objects; names with a dot are parts of other items.
    for (const item of Object.keys(items).filter((key) => 'size' in items[key] && !key.includes('.'))) {
      const link = document.createElement('a')
      link.textContent = item
      // The page's base is the game's, where the bundles lie.
      link.href = `${location.pathname}#${encodeURIComponent(`${name}/${item}`)}`
      nav.append(link)
    }
  }
}

async function start(): Promise<void> {
  const followScreen = () => {
    const { width, height } = app.getScreenSize()
    app.scene.find('eye')?.setPosition(width / 2, height / 2)
    FuiRoot.inst.setSize(width, height)
  }
  registerScene('gallery', (root) => {
    const eye = new SceneNode('eye')
    root.addChild(eye)
    eye.addComponent(Camera).clearColor = Color.fromHex('#0A1024')
  })
  app.boot(await browserPorts(document.getElementById('game') as HTMLCanvasElement), 'gallery')
  await sleep(0)
  FuiRoot.create()
  app.setResizeCallback(followScreen)
  followScreen()
  const names = Object.keys((await (await fetch('/bundles/bundles.json')).json()) as Record<string, string>)
  for (const name of names) await addPackages(await loadBundle(name))
  fillList()
  window.addEventListener('hashchange', showChosen)
  showChosen()
  document.body.dataset.ready = 'yes'
}

start()
