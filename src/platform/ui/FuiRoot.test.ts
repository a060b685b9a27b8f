/*
 * Tests the UI root on headless ports: the order and visibility of windows, the placing and
 * closing of popups, the size of the screen and one-shot sounds. The app boots once for all tests,
 * while each test gets a new root with a window layer of its own. Windows and hooks write to one
 * shared list, so a test can compare the order of what happened.
 */
import { beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import { typing } from '#platform/engine/input'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { FuiWindow } from '#platform/ui/FuiWindow'
import { fuiHooks } from '#platform/ui/hooks'
import { addTestPackage } from '#platform/ui/testing'

const ports = headlessPorts()
const { clock, input } = ports

let root: FuiRoot
/** What windows and hooks tell, in order. */
let heard: string[]

class TestWindow extends FuiWindow {
  constructor(name: string, members: Partial<FuiWindow> = {}) {
    super()
    this.name = name
    this.opaque = true
    this.setSize(400, 300)
    // Comes last, so that a test's members win over the defaults above.
    Object.assign(this, members)
  }

  override onShown(): void {
    heard.push(`${this.name} shown`)
  }

  override onHide(): void {
    heard.push(`${this.name} hidden`)
  }
}

beforeAll(() => {
  registerScene('windows', () => {})
  // The scene has to run before the first root is made, because `FuiRoot.create` adds its node to
  // the running scene.
  app.boot(ports, 'windows')
  clock.frame()
  fuiHooks.windowAdded = (window) => heard.push(`added ${window.name}`)
  fuiHooks.windowRemoved = () => heard.push('removed')
})

beforeEach(() => {
  if (root) root.dispose()
  root = FuiRoot.create()
  root.windowLayer = root.addChild(new FuiComponent())
  // Emptied last, so that whatever the old root's windows tell while they are disposed doesn't
  // count for the next test.
  heard = []
})

describe('windows', () => {
  it('nobody goes on typing below one, also in a phone’s app', () => {
    const { page } = ports
    typing.field = { blur: () => heard.push('typing ends') }
    ports.page = null
    new TestWindow('alert').show()
    // Put back before the check, so that a failed expectation doesn't leave later tests without a
    // page.
    ports.page = page
    typing.field = null
    expect(heard).toContain('typing ends')
  })

  it('only the topmost full-screen one is visible, and the one below comes back without opening again', () => {
    const lower = new TestWindow('lower', { fullScreen: true })
    const dialog = new TestWindow('dialog')
    const upper = new TestWindow('upper', { fullScreen: true })
    for (const window of [lower, dialog, upper]) window.show()
    // The dialog lies below the upper window too, but stays visible: only full-screen windows are
    // hidden by a higher one.
    expect([lower.visible, dialog.visible, upper.visible, upper.isTop]).toEqual([false, true, true, true])
    upper.hide()
    expect([lower.visible, dialog.visible, upper.isShowing, dialog.isTop]).toEqual([true, true, false, true])
    expect(heard).toEqual(['lower shown', 'added lower', 'dialog shown', 'added dialog', 'upper shown', 'added upper', 'removed', 'upper hidden'])
  })

  it('one that is disposed while it shows gives the screen back, and has closed', () => {
    const lower = new TestWindow('lower', { fullScreen: true })
    const upper = new TestWindow('upper', { fullScreen: true, modal: true })
    lower.show()
    upper.show()
    upper.dispose()
    // No modal window is left, so the modal layer has no parent. After `hide` the last entry would
    // be 'upper hidden' instead.
    expect([lower.visible, root.modalLayer.parent, heard.at(-1)]).toEqual([true, null, 'removed'])
  })

  it('open once for each time they are shown, whatever layer they are moved to', () => {
    const window = new TestWindow('w')
    const layer = root.addChild(new FuiComponent())
    layer.addChild(window)
    root.windowLayer.addChild(window)
    window.visible = false
    window.visible = true
    // No 'added w' here: that hook belongs to `showWindow`, and the window was put into its layers
    // directly.
    expect(heard).toEqual(['w shown'])
    window.hide()
    window.hide()
    window.show()
    expect(heard).toEqual(['w shown', 'removed', 'w hidden', 'w shown', 'added w'])
  })

  // The root is 1280 × 720 and the window 400 × 300. Beyond the right edge, x becomes 1280 - 400 =
  // 880. The last case stays: 300 of its width are still on the screen, and its lower edge at
  // exactly 0 doesn't count as outside.
  it.each([
    [1500, 50, 880, 50],
    [-500, 800, 0, 420],
    [-100, -300, -100, -300],
  ])('shown at %i, %i stands at %i, %i', (x, y, toX, toY) => {
    const window = new TestWindow('w')
    window.setPosition(x, y)
    window.show()
    expect([window.x, window.y]).toEqual([toX, toY])
  })

  it('the modal layer lies under the topmost modal one and keeps touches from what is below', () => {
    const below = new TestWindow('below')
    const first = new TestWindow('first', { modal: true })
    const second = new TestWindow('second', { modal: true })
    const last = new TestWindow('last')
    for (const window of [below, first, second, last]) window.show()
    const order = () => root.windowLayer.children.map((child) => (child === root.modalLayer ? '-' : child.name))
    // Showing `second` moves the layer up from index 1. The window's index is 3, but taking the
    // layer out shifts it down by one, so the layer goes to 2.
    expect(order()).toEqual(['below', 'first', '-', 'second', 'last'])
    second.hide()
    expect(order()).toEqual(['below', '-', 'first', 'last'])
    let touches = 0
    below.on(FuiEvents.TOUCH_BEGIN, () => touches++)
    // At x = 900 the other windows, 400 wide, are out of the way, so just the modal layer can keep
    // the tap from `below`.
    below.width = 1000
    input.tap(900, 100)
    first.hide()
    expect([order(), touches]).toEqual([['below', 'last'], 0])
    input.tap(900, 100)
    expect(touches).toBe(1)
  })

  it('share their size with the content and move by their drag area', () => {
    const window = new TestWindow('w')
    const pane = new FuiComponent()
    pane.setSize(600, 200)
    window.contentPane = pane
    window.dragArea = pane
    pane.opaque = true
    window.show()
    expect([window.width, window.height]).toEqual([600, 200])
    window.height = 250
    pane.width = 500
    expect([window.width, pane.height]).toEqual([500, 250])
    const id = input.press(20, 20)
    input.move(id, 40, 20)
    input.move(id, 140, 70)
    input.release(id)
    // The first move only starts the drag. The window follows from 40, 20 to 140, 70, which makes
    // 100, 50.
    expect([window.x, window.y]).toEqual([100, 50])
  })

  it('end the animations that started by themselves when they go', () => {
    const track = { prop: 'alpha' as const, keys: [[0, 0] as [number, number], [1, 1, 'linear'] as [number, number, string]] }
    const transitions = [
      { name: 'idle', auto: true as const, times: -1, tracks: [track] },
      { name: 'other', tracks: [track] },
    ]
    addTestPackage('Idle', { Part: { kind: 'component', size: [10, 10], children: [], transitions } })
    const part = FuiPackage.create<FuiComponent>('Idle', 'Part') as FuiComponent
    const window = new TestWindow('w')
    // The part lies two levels down, so hiding the window has to reach more than its direct
    // children.
    window.addChild(new FuiComponent()).addChild(part)
    window.show()
    part.getTransition('other')?.play()
    const playing = () => ['idle', 'other'].map((name) => part.getTransition(name)?.playing)
    expect(playing()).toEqual([true, true])
    window.visible = false
    // The animation that code started goes on while the window is hidden.
    expect(playing()).toEqual([false, true])
    window.visible = true
    expect(playing()).toEqual([true, true])
  })
})

describe('popups', () => {
  let opener: FuiButton
  let popup: FuiComponent

  beforeEach(() => {
    opener = root.addChild(new FuiButton())
    opener.opaque = true
    opener.setSize(200, 50)
    popup = new FuiComponent()
    popup.opaque = true
    popup.setSize(200, 300)
    opener.linkedPopup = popup
  })

  // The popup opens below the button and covers y from 50 to 350, so the tap at 200 hits it and
  // leaves it open. The second tap closes it on the press, and the rest of that touch must not
  // open it again.
  it('a press opens, the next one closes and leaves it closed; so does a touch elsewhere', () => {
    const seen: boolean[] = []
    // Beside the button, on the popup, on the button.
    for (const [x, y] of [
      [100, 25],
      [100, 25],
      [100, 25],
      [100, 200],
      [600, 600],
      [100, 25],
    ]) {
      input.tap(x, y)
      seen.push(popup.parent !== null)
    }
    expect(seen).toEqual([true, false, true, true, false, true])
  })

  // At 1200, 600 there is no room below, so the popup opens upwards at 600 - 300, and x is limited
  // to 1280 - 200. A forced 'down' doesn't turn round: it is shifted up to 720 - 300 = 420.
  it.each([
    ['auto', 100, 100, 100, 150],
    ['auto', 1200, 600, 1080, 300],
    ['up', 100, 400, 100, 100],
    ['down', 100, 500, 100, 420],
  ] as const)('%s from %i, %i opens at %i, %i', (direction, x, y, toX, toY) => {
    opener.setPosition(x, y)
    root.togglePopup(popup, opener, direction)
    expect([popup.x, popup.y]).toEqual([toX, toY])
  })

  it('one that was opened from another keeps that open; all go with what opened them', () => {
    const inner = new FuiComponent()
    inner.opaque = true
    inner.setSize(100, 100)
    root.togglePopup(popup, opener)
    root.togglePopup(inner, popup)
    // Hits the inner popup, which begins at y = 350 below the first one. The first must not take
    // this for a touch elsewhere.
    input.tap(50, 400)
    expect([popup.parent, inner.parent]).toEqual([root, root])
    opener.visible = false
    // Popups whose opener is gone are closed by the root's update, so frames have to pass.
    clock.frame()
    clock.frame()
    expect([popup.parent, inner.parent]).toEqual([null, null])
  })
})

it('follows the screen', () => {
  let resized = () => {}
  // Has to be replaced before `addOnResize`, which hands its listener to this hook. The test then
  // calls the listener itself.
  fuiHooks.onResize = (listener) => {
    resized = listener
  }
  root.addOnResize()
  const layer = root.addChild(new FuiComponent())
  layer.fillScreen()
  layer.addRelation(root, 'size')
  ports.screen.resize(1600, 720)
  resized()
  expect([root.width, layer.width, root.modalLayer.width]).toEqual([1600, 1600, 1600])
  expect(layer.localToGlobal()).toEqual({ x: 0, y: 0 })
  // The ports are shared, so later roots need the usual screen again.
  ports.screen.resize(1280, 720)
})

it('plays one-shot sounds at its volume, and warns of silent and doubled ones', () => {
  const lines: unknown[][] = []
  fuiHooks.log = (...line) => lines.push(line)
  const clip = new AudioClip(1)
  root.volumeScale = 0.5
  clock.advance(100)
  root.playOnce(clip, 0.5)
  // 60 ms are longer than the 50 ms limit, so the silent sound gets just the volume warning. The
  // next follows after 0 ms and is warned about as too early. Both still reach the audio port.
  clock.advance(60)
  root.playOnce(clip, 0)
  root.playOnce(clip)
  expect(ports.audio.log.map((one) => one.volume)).toEqual([0.25, 0, 0.5])
  expect(lines.filter(([level]) => level === 'warning').map((line) => line[2])).toEqual(['播了但音量为0', '播放音效间隔过短，请检查是否重复播放'])
})
