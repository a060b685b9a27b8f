/*
 * Checks the life of a window: hooks, frame, backdrop, buttons, closing and adaptation, on a
 * simulated clock, input and screen. `TestWindow` writes a line into the shared list `heard` from
 * its hooks, and the tests compare that list, mostly emptying it with `splice(0)` as they read.
 * `open` gives most tests a window that is already shown. Time passes only through `clock`, so a
 * test can stop in the middle of an animation.
 */
import { expect, it, vi } from 'vitest'
import { MainNotes } from '#common/define/MainNotes'
import { globalBus } from '#framework/LocalEventDispatcher'
import { BaseWindow } from '#framework/module/BaseWindow'
import { readFrameData } from '#framework/module/frameData'
import { child, component, fade, startModules } from '#framework/module/testing'
import { app } from '#platform/engine/App'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ComponentData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'

const ports = startModules({})
const { clock, input, screen } = ports
// Windows listen on the global bus, not to the screen, so without this `screen.resize` would never
// reach their `onResize`.
app.setResizeCallback(() => globalBus().dispatchEvent(MainNotes.WINDOW_RESIZE))

const heard: string[] = []

class TestWindow extends BaseWindow {
  override initComponents(): void {
    // Prints null, because this hook already runs inside the constructor, before there is any
    // content.
    heard.push(`components ${this.contentPane}`)
  }
  override initView(): void {
    heard.push(`view ${this.windowFrame?.title}`)
  }
  override initEvent(): void {
    heard.push('events')
  }
  override AdaptAfter(): void {
    heard.push(`adapted ${this.x},${this.y} ${this.width}`)
  }
  override onShown(): void {
    heard.push('shown')
  }
  override onHide(): void {
    heard.push('hidden')
  }
  override removeEvent(): void {
    heard.push('removed')
  }
  override buttonTrigger(name: string, event: FuiEvent): void {
    heard.push(`${name} ${event.sender.name}`)
  }
}

function addShop(content: Partial<ComponentData>): void {
  addTestPackage('shop', { Main: component(content), Place: component(), Button: component({ as: 'button', size: [40, 40] }) })
}

let last: TestWindow | null = null

/** Shown, in place of the last one, with nothing to hear yet. */
function open(content: Partial<ComponentData>, flags: Partial<BaseWindow> = {}): TestWindow {
  // A window listens for resizes until it is disposed, so an old one would go on writing into
  // `heard`.
  last?.dispose()
  addShop(content)
  // The flags must be set before `createContent`, whose first adaptation reads `adaptScreen`,
  // `centerDisplay` and `showModal`.
  const window = Object.assign(new TestWindow('shop', 'Main'), flags)
  last = window
  window.createContent(null, false)
  window.show()
  clock.advance(300)
  heard.length = 0
  return window
}

function tapButton(button: FuiObject): void {
  // The middle of a button of 40 by 40, wherever its parents put it.
  const { x, y } = button.localToGlobal(20, 20)
  input.tap(x, y)
  clock.frame()
}

const animated = { transitions: [fade('show', 0, 1), fade('hide', 1, 0)] }

it('runs its hooks in order', () => {
  addShop({ ...animated, children: [child('$windowFrame', 'Place', { data: "{title: '商店'}" })] })
  const window = new TestWindow('shop', 'Main')
  window.createContent(() => heard.push('complete'))
  // The first call is still creating, so this one only replaces the callback, and "complete" is
  // heard once. The window, 400 wide, is centred on 1280: (1280 - 400) / 2 = 440.
  window.createContent(() => heard.push('complete'))
  clock.advance(100)
  expect(heard.splice(0)).toEqual(['components null', 'view 商店', 'events', 'adapted 440,210 400', 'complete'])
  window.show()
  // `onShown` waits for the end of the transition "show".
  expect(heard).toEqual([])
  clock.advance(300)
  window.hide()
  clock.advance(300)
  window.dispose()
  expect(heard.splice(0)).toEqual(['shown', 'hidden', 'removed'])
})

it('has a frame with a close button and the title from its placeholder', () => {
  const place = (data: string, more: ReturnType<typeof child>[] = []) => {
    addTestPackage('pictures', { Title: component() })
    return open({ children: [child('$windowFrame', 'Place', { data }), ...more] }).windowFrame!
  }
  const page = (frame: ReturnType<typeof place>, name: string) => frame.getController(name)!.selectedPage

  const frame = place('{"title": "背包", "showClose": true}')
  expect([frame.title, page(frame, 'showTitle'), page(frame, 'showClose'), frame.width]).toEqual(['背包', 'usual', 'yes', 400])
  frame.title = '  '
  expect(page(frame, 'showTitle')).toBe('none')
  tapButton(frame.btnClose!)
  expect(heard).toEqual(['hidden'])

  // A picture counts as a title even if the text is empty.
  const pictured = place('', [child('$title', 'ui://pictures/Title')])
  expect([page(pictured, 'showTitle'), page(pictured, 'showClose')]).toEqual(['usual', 'no'])

  const error = vi.spyOn(console, 'error').mockImplementation(() => {})
  // Unreadable data is logged and dropped, and the window still opens with a plain frame.
  expect(place('alert(1)').title).toBe('')
  expect(error).toHaveBeenCalledWith('Main', 'WindowFrame自定义数据解析错误', 'alert(1)', expect.any(SyntaxError))
  error.mockRestore()
})

// null marks texts that must be refused. Unquoted keys, single quotes and a trailing comma are
// fine, but bare words as values and missing commas aren't.
it.each([
  ['{}', {}],
  ["{ title: '商店, 背包', 'showClose': true, }", { title: '商店, 背包', showClose: true }],
  ['{"title":"a","size":12}', { title: 'a', size: 12 }],
  ['{title: name}', null],
  ['title', null],
  ['{title: "a" showClose: true}', null],
])('reads frame data %s', (text, expected) => {
  if (expected) expect(readFrameData(text)).toEqual(expected)
  else expect(() => readFrameData(text)).toThrow(SyntaxError)
})

it('gets clicks of the buttons in its content, by name', () => {
  const window = open({ children: [child('btnBuy', 'Button')] })
  tapButton(window.getComponent('btnBuy')!)
  expect(heard.splice(0)).toEqual(['btnBuy btnBuy'])
  expect(() => window.registerButtons(null)).toThrow('窗口不存在，不能注册按钮')
})

it('puts a backdrop over the whole screen, wherever it stands', () => {
  const window = open({}, { centerDisplay: false, touchModalToClose: true })
  const layer = window.modalLayer!
  expect([layer.x, layer.y, layer.width, layer.height, layer.visible]).toEqual([-640, -360, 2560, 1440, true])
  // Outside the content, which stays at 0,0 without centring, so the tap lands on the backdrop.
  input.tap(1200, 700)
  clock.advance(300)
  expect(heard).toEqual(['hidden'])

  expect(open({}, { showModal: false }).modalLayer).toBeNull()
})

it('can be closed with a close button of its own', () => {
  const window = open({ children: [child('btnClose', 'Button')] })
  tapButton(window.getComponent('btnClose'))
  // `buttonTrigger` hears the same click, so the list holds more than this entry.
  expect(heard).toContain('hidden')
})

it('closes once, and stays when it is opened again meanwhile', () => {
  const window = open(animated)
  window.hide(() => heard.push('first'))
  window.hide(() => heard.push('second'))
  clock.advance(100)
  expect(heard).toEqual([])
  clock.advance(200)
  // The second `hide` returned early because the window was closing, and its callback was dropped.
  expect(heard.splice(0)).toEqual(['first', 'hidden'])

  window.show()
  clock.advance(300)
  const isSameOpening = window.rememberOpening()
  window.hide(() => heard.push('never'))
  // `hide` counts as a change at once, not only when the animation ends.
  expect(isSameOpening()).toBe(false)
  clock.advance(100)
  window.show()
  clock.advance(500)
  // One "shown" is from the opening before, the other from the reopening, which plays "show"
  // again. Stopping the closing animation drops its callback.
  expect(heard).toEqual(['shown', 'shown'])
  expect([window.isVisible(), window.contentPane!.alpha, window.modalLayer!.visible]).toEqual([true, 1, true])
})

it('is visible when opened again, also without an opening animation', () => {
  const window = open({ transitions: [fade('hide', 1, 0)] })
  window.hide()
  clock.advance(300)
  window.show()
  // The fade ended at alpha 0. Only the reset to the first frame of "hide" brings back 1 here, as
  // no "show" transition does it.
  expect([heard, window.contentPane!.alpha]).toEqual([['hidden', 'shown'], 1])
})

it('follows the screen’s size, also when a tablet is turned upright', () => {
  const window = open({}, { adaptScreen: true })
  screen.resize(1560, 720)
  expect(heard.splice(0)).toEqual(['adapted 0,0 1560'])
  screen.resize(1280, 1700)
  expect(heard.splice(0)).toHaveLength(1)
  screen.resize(2400, 720)
  const backdrop = window.modalLayer!
  // Twice the width of 2400 around the same centre: from -1200 to -1200 + 4800 = 3600.
  expect([backdrop.localToGlobal().x, backdrop.localToGlobal(backdrop.width).x]).toEqual([-1200, 3600])
  window.dispose()
  // Forgets the "removed" of the disposal, so that only a resize could still add something.
  heard.length = 0
  screen.resize(1280, 720)
  expect(heard).toEqual([])
})
