/*
 * Drives the widgets through headless ports and checks what they tell and where they lie. The app
 * boots once for the file; a fresh node with an EditBox is made before each test, and its editing
 * events go into log with the text of that moment. The screen has two pixels per unit and measures
 * 1280 by 720 units. Nodes count y up from the bottom, taps and overlays count it down from the
 * top, so the node at (100, 700), 200 by 40, covers pixels 200 to 600 across and 40 to 120 down.
 */
import { beforeEach, expect, test } from 'vitest'
import { app } from '#platform/engine/App'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { AlignWidget } from '#platform/engine/widgets/AlignWidget'
import { Button } from '#platform/engine/widgets/Button'
import { EditBox } from '#platform/engine/widgets/EditBox'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { WebView } from '#platform/engine/widgets/WebView'
import { headlessPorts } from '#platform/headless/index'

const errors: unknown[] = []
const ports = headlessPorts({ screen: { width: 2560, height: 1440 } })
app.onScriptError = (_file, _line, _message, error) => errors.push(error)
registerScene('field', () => {})
app.boot(ports, 'field')
ports.clock.advance(20)

const EVENTS = ['editing-did-began', 'text-changed', 'editing-return', 'editing-did-ended']
let node: SceneNode
let box: EditBox
let log: string[]

beforeEach(() => {
  // Comes before log is replaced: listeners of the old node write to the same variable, so an
  // editing that ended later would show up in the new test's log.
  ports.edit.blur()
  node = new SceneNode('name')
  app.scene.root.addChild(node)
  node.setAnchor(0, 1)
  node.setPosition(100, 700)
  node.setSize(200, 40)
  box = node.addComponent(EditBox)
  log = []
  for (const type of EVENTS) node.on(type, () => log.push(`${type} ${box.string}`))
})

test('a handler that rewrites the text hears nothing of it and keeps the focus', () => {
  node.on('text-changed', () => {
    box.string = box.string.replace('坏', '')
  })
  box.focus()
  // The listener from beforeEach logs 好坏 first. Then the handler's setter writes 好 back to the
  // field without an event, so the next text, 人, is added to 好.
  ports.input.type('好坏')
  ports.input.type('人')
  expect([box.string, box.focused, log]).toEqual(['好人', true, ['editing-did-began ', 'text-changed 好坏', 'text-changed 好人']])
})

test('nothing is said while an input method composes; what it holds arrives before the end', () => {
  box.focus()
  ports.edit.compose('deng')
  expect(log).toEqual(['editing-did-began '])
  ports.edit.compose('灯')
  // Removing the field commits 灯 through its change callback, and only after that does blur emit
  // the end.
  box.blur()
  expect(log).toEqual(['editing-did-began ', 'text-changed 灯', 'editing-did-ended 灯'])
})

test.each([
  ['a tap beside the field', () => ports.input.tap(900, 900)],
  ['hiding its node', () => (node.active = false)],
  ['destroying its node', () => node.destroy()],
  ['another field', () => app.scene.root.addComponent(EditBox).focus()],
  ['giving the canvas the focus', () => ports.page?.focusCanvas()],
])('editing ends by %s', (_, act) => {
  box.focus()
  ports.clock.frame()
  // This point is on the field itself, where a tap must leave the focus alone.
  ports.input.tap(300, 60)
  expect(box.focused).toBe(true)
  act()
  expect(box.focused).toBe(false)
})

test.each([
  ['ab', 5, 'cdefg', 'abcde'],
  ['', 3, 'ab😀', 'ab'],
  ['', 0, '没有限制', '没有限制'],
])('"%s" with room for %i takes of "%s" what fits', (before, limit, typed, after) => {
  box.string = before
  box.maxLength = limit
  box.focus()
  // In the second case ab😀 is four code units long. A cut at 3 would leave half of the emoji, so
  // that half goes too.
  ports.input.type(typed)
  ports.input.type('\n')
  expect(box.string).toBe(after)
  expect(log.at(-1)).toBe(`editing-return ${after}`)
})

test.each([
  [{ left: 0, right: 0, top: 0, bottom: 0 }, [0, 720, 1280, 720]],
  [{ right: 10, bottom: 20 }, [1070, 60, 200, 40]],
  [{ top: 5 }, [100, 715, 200, 40]],
])('a node is held at the edges %j of the screen', (edges, place) => {
  // The node's anchor is its top left corner, so right 10 gives x = 1280 - 10 - 200 = 1070, and
  // bottom 20 gives y = 20 + 40 = 60.
  Object.assign(node.addComponent(AlignWidget), edges).realign()
  expect([node.x, node.y, node.width, node.height]).toEqual(place)
})

test('a plain button clicks, but not when it is released elsewhere', () => {
  node.addComponent(Button)
  node.on('click', () => log.push('click'))
  ports.input.tap(300, 80)
  const id = ports.input.press(300, 80)
  ports.input.move(id, 300, 800)
  ports.input.release(id)
  expect(log).toEqual(['click'])
})

test('a field that is in no scene takes no focus', () => {
  new SceneNode().addComponent(EditBox).focus()
  expect(ports.edit.focused).toBe(false)
})

test('a web page lies over its node and goes with it', () => {
  const view = node.addComponent(WebView)
  const [page] = ports.overlay.pages
  view.setBody('<h1>用户协议</h1>')
  expect(page).toMatchObject({ html: '<h1>用户协议</h1>', x: 200, y: 40, width: 400, height: 80, opacity: 1, visible: true })

  view.url = 'https://example.com/rules'
  node.opacity = 51
  node.setPosition(0, 360)
  ports.clock.frame()
  expect(page).toMatchObject({ url: 'https://example.com/rules', x: 0, y: 720, opacity: 0.2 })
  node.active = false
  ports.clock.frame()
  expect(page.visible).toBe(false)

  // URL parsing drops the line break, which makes this a javascript: address. The errors list is
  // never emptied, so a count of 1 also says that the tests before reported nothing.
  view.url = 'java\nscript:alert(1)'
  expect([errors.length, page.url]).toEqual([1, 'https://example.com/rules'])
  node.destroy()
  expect(ports.overlay.pages.size).toBe(0)
})

test('a film follows its node, starts again after its end, may be refused, and is silent while nobody sees it and once it has gone', () => {
  const player = node.addComponent(VideoPlayer)
  const [film] = ports.overlay.videos
  player.eventHandlers.push({ component: 'Nobody', handler: 'onEvent' }, (_player, event) => log.push(event))
  player.source = { url: 'story.mp4' }
  film.refuses = true
  player.play()
  expect(log).toEqual([])
  ports.clock.advance(6000)
  expect([log, player.isPlaying(), film.box]).toMatchObject([['ready-to-play'], false, { x: 200, y: 40, width: 400, height: 80, visible: true }])

  film.click()
  player.play()
  ports.clock.advance(6000)
  player.play()
  // The restarted film runs for 2 seconds, and the 6 seconds in the background add nothing to its
  // time.
  ports.clock.advance(2000)
  ports.screen.show(false)
  ports.clock.advance(6000)
  expect(player.isPlaying()).toBe(false)
  ports.screen.show(true)
  expect([log, Math.round(player.currentTime), player.isPlaying()]).toEqual([['ready-to-play', 'clicked', 'completed'], 2, true])
  const volumeWhile = (isSeen: boolean) => {
    node.active = isSeen
    ports.clock.frame()
    return film.volume
  }
  expect([volumeWhile(false), volumeWhile(true)]).toEqual([0, 1])
  player.stop()
  // A film that stands still keeps its volume even when unseen; only a playing one is muted.
  expect([player.isPlaying(), player.currentTime, volumeWhile(false)]).toEqual([false, 0, 1])
  node.active = true

  // It was opened just before the player has left.
  ports.screen.show(false)
  player.play()
  expect(player.isPlaying()).toBe(false)
  ports.screen.show(true)
  expect(player.isPlaying()).toBe(true)
  node.destroy()
  ports.clock.advance(6000)
  expect([log.length, ports.overlay.videos.size, player.isPlaying()]).toEqual([3, 0, false])
})
