import { afterEach, beforeAll, expect, onTestFinished, test } from 'vitest'
import { app } from '#platform/engine/App'
import type { RawTouch, TouchSink } from '#platform/engine/input'
import { input, KeyCode, typing } from '#platform/engine/input'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { RAW_TOUCHES } from '#platform/engine/touchNodes'
import { headlessPorts } from '#platform/headless/index'

const ports = headlessPorts()
const log: string[] = []

/** Takes the place of the UI: `object` is what it says lies under every point, or nothing while the root takes no touches. */
class Sink implements TouchSink {
  object: SceneNode | null = null
  /**
   * What the four touch calls answer. True means that a UI listener has stopped the event, so the
   * root's ordinary listeners don't get it.
   */
  stops = false
  /** Id of the latest touch. */
  touch = 0
  constructor(readonly rootNode: SceneNode) {}
  hit = () => this.object
  down = (touch: RawTouch, target: SceneNode | null) => {
    // `isTracked` and `cancelInside` want this id. The number that `press` returns belongs to the
    // pointer and is for `move`, `release` and `cancel` of the port.
    this.touch = touch.id
    return this.say(`down ${target?.name ?? 'nothing'}`)
  }
  move = () => this.say('move')
  up = () => this.say('up')
  cancel = () => this.say('cancel')
  hover = (x: number, y: number) => void log.push(`ui hover ${x} ${y}`)
  wheel = (x: number, y: number, _dx: number, dy: number) => void log.push(`ui wheel ${x} ${y} ${dy}`)
  private say(what: string): boolean {
    log.push(`ui ${what}`)
    return this.stops
  }
}

let sink: Sink

beforeAll(() => {
  registerScene('touches', (root) => {
    const ui = box(root, 'root', 0, 0, 1280, 720)
    sink = new Sink(ui)
  })
  app.boot(ports, 'touches')
  // The scene's function creates `sink`, so it must have run before the next line hands it over.
  ports.clock.frame()
  input.sink = sink
  listen(sink.rootNode)
})

afterEach(() => {
  // Hiding the app cancels the presses that a test has left down. These cancels still write to the
  // log, which is why it is emptied last.
  ports.screen.show(false)
  while (sink.rootNode.children.length > 0) sink.rootNode.children[0].destroy()
  sink.object = null
  sink.stops = false
  log.length = 0
})

/** Lower left corner and size, in world units. */
function box(parent: SceneNode, name: string, x: number, y: number, width: number, height: number): SceneNode {
  const node = new SceneNode(name)
  // With the anchor in the corner, the position is that of the lower left corner, and children
  // count theirs from the same corner.
  node.setAnchor(0, 0)
  node.setPosition(x, y)
  node.setSize(width, height)
  parent.addChild(node)
  return node
}

function listen(node: SceneNode): SceneNode {
  // Cuts off `touch-`, so `touch-start` of the button is logged as `button start`.
  for (const type of RAW_TOUCHES) node.on(type, () => log.push(`${node.name} ${type.slice(6)}`))
  return node
}

/**
 * Covers x from 100 to 200 and y from 600 to 650, which is 70 to 120 from the top. Presses at
 * (150, 100) hit it.
 */
function button(name = 'button'): SceneNode {
  return listen(box(sink.rootNode, name, 100, 600, 100, 50))
}

function take(): string {
  return log.splice(0).join(', ')
}

test('while the UI takes no touches a button hears raw ones, and the root hears them last', () => {
  button()
  ports.input.tap(150, 100)
  expect(take()).toBe('button start, ui down nothing, root start, button end, ui up, root end')
})

test('released beside the button the touch is cancelled, whoever hears it', () => {
  button()
  const id = ports.input.press(150, 100)
  // The button was chosen when the finger came down, so it gets the moves outside its box, too.
  // The release at (500, 500) misses it, which turns the end into a cancel for the button and the
  // root, while the UI is still told `up`.
  ports.input.move(id, 500, 500)
  ports.input.release(id)
  expect(take()).toBe('button start, ui down nothing, root start, button move, ui move, root move, button cancel, ui up, root cancel')
})

test('one cancel when the button is hidden, the app goes to the background or the system takes the finger', () => {
  const node = button()
  const ends = {
    hidden: () => {
      node.active = false
    },
    background: () => ports.screen.show(false),
    system: (id: number) => ports.input.cancel(id),
  }
  for (const [name, act] of Object.entries(ends)) {
    node.active = true
    const finger = ports.input.press(150, 100)
    const id = sink.touch
    expect(input.isTracked(id)).toBe(true)
    take()
    act(finger)
    // A press whose button is hidden counts as lost at once, but its cancel is sent by the check
    // in the next frame. The other two ways cancel it immediately.
    expect(input.isTracked(id)).toBe(false)
    ports.clock.frame()
    // The press is gone by now, so this late release must not add a second end.
    ports.input.release(finger)
    expect([name, take()]).toEqual([name, 'button cancel, ui cancel, root cancel'])
  }
})

test('a button that is taken out and put back within one call keeps its touch; a destroyed one hears nothing more', () => {
  const node = button()
  const finger = ports.input.press(150, 100)
  // Lost presses are looked for once a frame, and by then the node is back in the scene.
  node.removeFromParent()
  sink.rootNode.addChild(node)
  ports.clock.frame()
  take()
  ports.input.move(finger, 151, 100)
  expect(take()).toBe('button move, ui move, root move')
  // Destroying isn't hiding: the press goes on without a listener, so the UI and the root get a
  // normal end instead of a cancel.
  node.destroy()
  ports.clock.frame()
  ports.input.release(finger)
  expect(take()).toBe('ui up, root end')
})

test('a UI object over a button covers it; one inside it or below it does not', () => {
  const node = button()
  const alert = box(sink.rootNode, 'alert', 0, 0, 1280, 720)
  // The alert has no listeners and lies in front, so the search climbs from it to the root without
  // finding any. The button behind it gets nothing.
  sink.object = alert
  ports.input.tap(150, 100)
  expect(take()).toBe('ui down alert, root start, ui up, root end')

  listen(alert)
  const text = box(alert, 'text', 0, 0, 1280, 720)
  sink.object = text
  ports.input.press(150, 100)
  expect(take()).toBe('alert start, ui down text, root start')

  // Adding the button again makes it the last child, in front of the alert and its text.
  sink.rootNode.addChild(node)
  ports.input.press(150, 100)
  expect(take()).toBe('button start, ui down text, root start')

  sink.object = box(node, 'icon', 0, 0, 10, 10)
  ports.input.press(150, 100)
  expect(take()).toBe('button start, ui down icon, root start')
})

test('a child that stops the start keeps it from parents and root; the end comes as ever', () => {
  const parent = button('parent')
  const child = listen(box(parent, 'child', 0, 0, 100, 50))
  // Runs after the listener that logs, so `child start` still appears. The UI is told of the touch
  // even so, and only the parent and the root miss the start. Each event has its own stop mark, so
  // the end reaches them all.
  child.on('touch-start', (touch: RawTouch) => touch.stopPropagation())
  ports.input.tap(150, 100)
  expect(take()).toBe('child start, ui down nothing, child end, parent end, ui up, root end')

  child.destroy()
  sink.stops = true
  ports.input.press(150, 100)
  expect(take()).toBe('parent start, ui down nothing')
})

test('capture listeners hear a touch first, from the top down', () => {
  const node = button()
  sink.rootNode.on('touch-start', () => log.push('root first'), sink, true)
  node.on('touch-start', () => log.push('button first'), sink, true)
  ports.input.press(150, 100)
  // The root outlives the test, so its capture listener has to be taken off by hand. That of the
  // button goes with the button.
  sink.rootNode.offOwner(sink)
  expect(take()).toBe('root first, button first, button start, ui down nothing, root start')
})

test('the right mouse button makes a touch of its own with one end', () => {
  const seen: RawTouch[] = []
  button().on('touch-start', (touch: RawTouch) => seen.push(touch))
  ports.input.release(ports.input.press(150, 100, 2))
  ports.input.tap(160, 100)
  expect(take().match(/button end/g)).toHaveLength(2)
  expect(seen.map((touch) => touch.button)).toEqual([2, 0])
  // The ids follow each other directly, so the right button has made one touch and not two.
  expect(seen[1].id).toBe(seen[0].id + 1)
  expect(seen[0]).toMatchObject({ x: 150, y: 620, target: { name: 'button' }, currentTarget: { name: 'button' } })
})

test('a list that begins to scroll takes the touch from what lies in it, and hears it to the end', () => {
  const list = listen(box(sink.rootNode, 'list', 0, 0, 1280, 720))
  const row = listen(box(list, 'row', 100, 600, 100, 50))
  listen(box(row, 'cell', 0, 0, 100, 50))
  const finger = ports.input.press(150, 100)
  take()
  // The chain from the cell upwards is cut at the list: cell and row get the cancel, and the list
  // becomes the listener of the press. The later release at (150, 300) is inside its box and so a
  // true end.
  input.cancelInside(sink.touch, list)
  expect(take()).toBe('cell cancel, row cancel')
  ports.input.move(finger, 150, 300)
  ports.input.release(finger)
  expect(take()).toBe('list move, ui move, root move, list end, ui up, root end')
})

test('masks and missing sizes: what cannot be seen cannot be touched', () => {
  const node = button()
  node.setSize(0, 0)
  ports.input.press(150, 100)
  expect(take()).toBe('ui down nothing, root start')
  node.setSize(100, 50)
  // This mask shows no point at all, so the button isn't found in spite of its size. The root
  // hears the touch anyway, because it gets touches wherever they are.
  sink.rootNode.engMask = { engShows: () => false, engBoxChanged() {} }
  ports.input.press(150, 100)
  sink.rootNode.engMask = null
  expect(take()).toBe('ui down nothing, root start')
})

test('mouse, wheel and keys; a text field that is being edited has the keys for itself', () => {
  ports.input.hover(10, 20)
  ports.input.wheel(10, 20, 0, 3)
  expect(take()).toBe('ui hover 10 700, ui wheel 10 700 3')
  expect(input.position()).toEqual({ x: 10, y: 700 })

  const key = (e: { keyCode: number }) => log.push(`key ${e.keyCode}`)
  const released = () => log.push('released')
  input.onKey('down', key)
  input.onKey('up', released)
  ports.input.key('down', KeyCode.W)
  // Stands for a field that is being edited. S is kept from the listeners, but the release of W,
  // which went down before, still arrives.
  typing.field = { blur() {} }
  ports.input.key('down', KeyCode.S)
  ports.input.key('up', KeyCode.W)
  typing.field = null
  input.offKey('down', key)
  input.offKey('up', released)
  ports.input.key('down', KeyCode.W)
  expect(take()).toBe('key 87, released')
})

/** Ends at the first touch beside it. */
function opens(name: string, at: 'begin' | 'end', ...nodes: SceneNode[]): void {
  const stop = input.onTouchBeside(nodes, at, () => {
    log.push(`${name} ends`)
    stop()
  })
  // The set of open things outlives a test, so one that no touch has ended is removed here. Ending
  // it twice does no harm.
  onTestFinished(stop)
}

test('a touch beside the text field ends the typing when the finger leaves, and not one that began meanwhile', () => {
  button()
  opens('typing', 'end')
  const id = ports.input.press(150, 100)
  ports.input.release(id)
  const other = ports.input.press(150, 100)
  // Opened after the second press began. A press remembers what was open when it came down, so its
  // release leaves this one alone. Without any nodes, each touch counts as beside.
  opens('new', 'end')
  ports.input.release(other)
  const touch = 'button start, ui down nothing, root start'
  expect(take()).toBe(`${touch}, typing ends, button end, ui up, root end, ${touch}, button end, ui up, root end`)
})

test('a popup ends with the next touch beside it, unless a listener stops that', () => {
  const popup = box(sink.rootNode, 'popup', 100, 600, 100, 50)
  const opener = box(sink.rootNode, 'opener', 400, 600, 100, 50)
  const ended = (x: number) => {
    log.length = 0
    ports.input.release(ports.input.press(x, 100))
    return log.includes('popup ends')
  }
  // The popup opens during the very touch that hits the opener, so that touch doesn't end it. The
  // next one, at 150, lies in its box.
  opener.once('touch-start', () => opens('popup', 'begin', popup))
  expect([ended(450), ended(150)]).toEqual([false, false])
  sink.stops = true
  expect(ended(450)).toBe(false)
  sink.stops = false
  // The first touch ends the popup. The second finds nothing open, since the opener's listener ran
  // only once.
  expect([ended(450), ended(450)]).toEqual([true, false])
})

test('a mouse that comes back without its button has released it elsewhere', () => {
  button()
  const mouse = ports.input.press(150, 100)
  take()
  // A hover means that no button is down, so the press of the same pointer is cancelled before the
  // UI hears of the hover.
  ports.input.hover(10, 20, mouse)
  expect([take(), input.latestId]).toEqual(['button cancel, ui cancel, root cancel, ui hover 10 700', 0])
})

test('a node that lets touches pass shares them with the next one behind it, which keeps them when the first is hidden', () => {
  button('lowest')
  button('behind')
  const sheet = listen(box(sink.rootNode, 'sheet', 0, 0, 1280, 720))
  // Passing on stops at the first node without this mark: `behind` shares the touch and `lowest`
  // never gets it.
  sheet.passThrough = true
  const id = ports.input.press(150, 100)
  expect(take()).toBe('sheet start, behind start, ui down nothing, root start')
  // The press isn't lost while one of its listeners can still be seen. At the release each is
  // judged by its own box: (500, 500) is inside the sheet, which gets the end, and beside
  // `behind`, which gets a cancel.
  sheet.active = false
  ports.clock.frame()
  ports.input.move(id, 500, 500)
  ports.input.release(id)
  expect(take()).toBe('sheet move, behind move, ui move, root move, sheet end, behind cancel, ui up, root end')
})

test('the mouse enters and leaves every node that listens, and its press follows the start of its touch unless that is covered', () => {
  const node = button()
  const around = box(sink.rootNode, 'around', 0, 500, 400, 220)
  for (const one of [node, around]) for (const type of ['mouse-enter', 'mouse-leave']) one.on(type, () => log.push(`${one.name} ${type}`))
  node.on('mouse-down', (touch: RawTouch) => log.push(`button ${touch.button}`))
  // Drops what the UI says of each hover, so that only the nodes' entries are compared.
  const heard = () => take().replace(/(, )?ui hover \d+ \d+/g, '')
  ports.input.hover(150, 100)
  ports.input.hover(160, 100)
  expect(heard()).toBe('around mouse-enter, button mouse-enter')
  // Lies at x = 300, beyond the button's edge at 200 but within the 400 of `around`, so only the
  // button is left.
  ports.input.hover(300, 100)
  expect(heard()).toBe('button mouse-leave')
  ports.input.release(ports.input.press(150, 100, 2))
  expect(take()).toBe('button start, ui down nothing, root start, button 2, button end, ui up, root end')
  // Listens for touches but not for the mouse. As it takes the touch in front of the button, the
  // button's `mouse-down` is held back too.
  button('cover')
  ports.input.release(ports.input.press(150, 100, 2))
  expect(take()).not.toContain('button')
})
