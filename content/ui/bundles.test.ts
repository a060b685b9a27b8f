/** The built bundles under the bare platform, without a page and without the game. */
import { beforeAll, expect, test } from 'vitest'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { frameListeners, lateListeners } from '#platform/engine/loop'
import { Texture } from '#platform/engine/render/Texture'
import { registerScene } from '#platform/engine/scenes'
import { countTimers } from '#platform/engine/time'
import { touchNodes } from '#platform/engine/touchNodes'
import { countTweens } from '#platform/engine/tween'
import { headlessPorts } from '#platform/headless/index'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { FuiWindow } from '#platform/ui/FuiWindow'
import { uiMotion, uiUpdates } from '#platform/ui/frame'
import '#platform/ui/all'

/**
 * Runs real bundles on headless ports, with drawing on, so that the clock, taps and drawn output
 * are in the test's hands. The tests share one app and one root, made once before them; load
 * fetches a package, show opens one of its items in a window, and tap presses a node. Time moves
 * when a test drives the clock, so each step that needs a frame has to ask for one.
 */
const ports = headlessPorts({ draw: true })
const { clock, input } = ports

async function load(name: string): Promise<void> {
  let isOver = false
  FuiPackage.addBuiltIn(`${name}/${name}`, () => (isOver = true))
  // Drives the clock until the package's callback has set the flag; without this wait, create
  // could run before the package is there.
  await clock.until(() => isOver)
}

function show(name: string, item: string): [FuiWindow, FuiComponent] {
  const window = new FuiWindow()
  window.contentPane = FuiPackage.create<FuiComponent>(name, item)
  window.modal = true
  window.center(true)
  window.show()
  // One frame passes before the caller looks for children or taps.
  clock.frame()
  return [window, window.contentPane as FuiComponent]
}

function tap(object: FuiObject): void {
  // Takes the middle in the object's own coordinates, then converts it, so the tap lands wherever
  // the window was centred.
  const { x, y } = object.localToGlobal(object.width / 2, object.height / 2)
  input.tap(x, y)
}

beforeAll(() => {
  registerScene('bare', () => {})
  app.boot(ports, 'bare')
  clock.frame()
  FuiRoot.create()
})

test('a screen opens from its bundle, and a tap on a named button shows', async () => {
  // The common package goes first, because screens use its items.
  await load('commui')
  await load('Agreement')
  const [window, screen] = show('Agreement', 'AgreeUI')
  const consent = screen.getChild('btnCheck') as FuiButton
  tap(consent)
  expect(consent.selected).toBe(true)
  expect(ports.draw?.dump()).toContain('我已阅读并同意')
  window.hide()
  window.dispose()
})

test('a screen that is loaded, used and closed 200 times leaves nothing behind', async () => {
  const textures = new Set<Texture>()
  const visit = async () => {
    await load('Feedback')
    const bundle = assets.getBundle('Feedback')!
    // Keeps the texture objects themselves, since the bundle can no longer be asked for them after
    // its removal.
    for (const { path } of bundle.list('', Texture)) textures.add(bundle.get(path, Texture)!)
    const [window, screen] = show('Feedback', 'MainUI')
    const list = screen.getChild('lstOption') as FuiList
    list.numItems = 30
    // Closes the window in the middle of everything: the list glides, a text is being edited, and rows are being made.
    list.scrollPane?.scrollToBottom(true)
    list.asyncNumItems(40, 40)
    screen.getChild('txtDesc')?.requestFocus()
    screen.on('touch-start', () => {})
    clock.frame()
    window.hide()
    window.dispose()
    FuiPackage.remove('Feedback')
    assets.removeBundle(bundle)
    // Lets time pass after the removal, so that work which ends later is over before the counts
    // are taken.
    clock.advance(50)
  }
  const count = () => ({
    nodes: ports.draw?.livingCount,
    textures: [...textures].filter((texture) => texture.isValid).length,
    listeners: [frameListeners.size, lateListeners.size, uiMotion.size, uiUpdates.size, touchNodes.size],
    timers: [countTimers(), countTweens()],
    isTyping: ports.edit.focused,
  })
  await load('commui')
  await visit()
  // Counted after one full visit, so whatever the first use sets up for good belongs to the
  // baseline and is not taken for a leak.
  const before = count()
  for (let i = 0; i < 200; i++) await visit()
  // More than 200 different textures show that the visits really load anew; with reused ones the
  // check below would prove little.
  expect(textures.size).toBeGreaterThan(200)
  // Nodes, listeners and timers must match the baseline, while textures and typing are held to
  // fixed values, so a leak in the first visit cannot excuse later ones.
  expect(count()).toEqual({ ...before, textures: 0, isTyping: false })
})
