/*
 * Drives the UI's touch handling from the outside: simulated presses, moves and hovers enter
 * through the headless ports, and the tests compare what the objects hear. The app boots once,
 * while each test gets a new root with a window and two buttons. Listeners append to the shared
 * `heard`, so its order is the order of delivery. The simulated clock matters as well, because
 * whether a second tap at one place counts depends on the time since something changed there.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { timers } from '#platform/engine/time'
import { headlessPorts } from '#platform/headless/index'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiGraph } from '#platform/ui/FuiGraph'
import { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRichText } from '#platform/ui/FuiRichText'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { FuiTextField } from '#platform/ui/FuiTextField'
import { FuiWindow } from '#platform/ui/FuiWindow'
import { addTestPackage } from '#platform/ui/testing'
import { Tagged } from '#platform/ui/text/Tagged'

const ports = headlessPorts()
const { clock, input } = ports
const { TOUCH_BEGIN, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL, CLICK, ROLL_OVER, ROLL_OUT } = FuiEvents

/** "name event", without the moves of the mouse. */
let heard: string[]
const errors: unknown[] = []

function listen(object: FuiObject, types: string[] = [TOUCH_BEGIN, TOUCH_END, TOUCH_CANCEL, CLICK]): void {
  // Shortens the type for the expected lists: `ui-touch-begin` becomes `begin`, and `ui-roll-over`
  // becomes `roll-over`.
  for (const type of types) object.on(type, () => heard.push(`${object.name} ${type.replace(/^ui-(touch-)?/, '')}`))
}

function put<T extends FuiObject>(object: T, name: string, parent: FuiComponent, x: number, y: number, width: number, height: number): T {
  object.name = name
  object.setSize(width, height)
  object.setPosition(x, y)
  if (object instanceof FuiComponent) object.opaque = true
  return parent.addChild(object)
}

/** A window of 600 × 400 with the buttons "a" at (0, 0) and "b" at (200, 0), 100 × 100 each. */
let window: FuiComponent
let a: FuiButton
let b: FuiButton

beforeAll(() => {
  app.onScriptError = (_file, _line, _message, error) => errors.push(error)
  registerScene('touches', () => {})
  app.boot(ports, 'touches')
  clock.frame()
})

beforeEach(() => {
  // The root has to exist first, because the window is added to `FuiRoot.inst`.
  FuiRoot.create()
  window = put(new FuiComponent(), 'window', FuiRoot.inst, 0, 0, 600, 400)
  a = put(new FuiButton(), 'a', window, 0, 0, 100, 100)
  b = put(new FuiButton(), 'b', window, 200, 0, 100, 100)
  heard = []
})

afterEach(() => {
  // One test has disposed the root already by now, so a second call must do no harm.
  FuiRoot.inst.dispose()
  // `splice` empties the list while it is compared, so an error fails the test that caused it and
  // not the following ones as well.
  expect(errors.splice(0)).toEqual([])
})

describe('a press released', () => {
  it('on another button clicks neither: the first hears its end or its cancel', () => {
    const plain = put(new FuiGraph(), 'plain', window, 400, 0, 100, 100)
    for (const object of [a, b, plain, window]) listen(object)
    const id = input.press(50, 50)
    input.move(id, 250, 50)
    input.release(id)
    // `a` has captured the touch, so it gets the end first and wherever the finger is. Then the
    // end bubbles from `b`. The touch began and ended with only the window and the root in common,
    // neither of them a button, so there is no click.
    expect(heard).toEqual(['a begin', 'window begin', 'a end', 'b end', 'window end'])
    heard = []
    const other = input.press(450, 50)
    input.move(other, 250, 50)
    input.release(other)
    // The graph captures nothing. It hears of the release only through a cancel, which is sent
    // after the end has bubbled.
    expect(heard).toEqual(['plain begin', 'window begin', 'b end', 'window end', 'plain cancel'])
  })

  it('on another part of the same button clicks the button', () => {
    const icon = put(new FuiGraph(), 'icon', a, 0, 0, 40, 40)
    const label = put(new FuiGraph(), 'label', a, 50, 50, 40, 40)
    let click: FuiEvent | null = null
    a.onClick((event) => {
      click = event
    })
    for (const object of [icon, label, a]) listen(object, [CLICK])
    const id = input.press(20, 20)
    input.move(id, 60, 60)
    input.release(id)
    // The touch begins on the icon and ends on the label, so the start target isn't clicked. The
    // deepest object that both places share is the button, which is clicked instead.
    expect(heard).toEqual(['a click'])
    expect(click).toMatchObject({ sender: a, currentTarget: a.node, pos: { x: 60, y: 60 }, button: 0 })
  })

  it('on a link tells its value, but not after the finger came from elsewhere', () => {
    const text = put(new FuiRichText(), 'text', window, 0, 200, 200, 40)
    text.text = Tagged.of('[url=rules]rules[/url] and more')
    const links: string[] = []
    window.on(FuiEvents.LINK, (event: FuiEvent) => links.push(event.detail))
    input.tap(10, 210)
    // Hits the same text beside the link, where `fuiLinkAt` finds nothing.
    input.tap(150, 210)
    // Ends on the link but begins on button `a`. `followLink` requires both ends of the touch to
    // be on the same text.
    const id = input.press(50, 50)
    input.move(id, 10, 210)
    input.release(id)
    expect(links).toEqual(['rules'])
  })
})

it('the right mouse button touches, but never clicks', () => {
  listen(a)
  const buttons: number[] = []
  a.on(TOUCH_BEGIN, (event: FuiEvent) => buttons.push(event.button))
  // Button 2 clears `clicks` when the press is made, while begin and end are sent as for the left
  // button.
  input.release(input.press(50, 50, 2))
  expect(heard).toEqual(['a begin', 'a end'])
  expect(buttons).toEqual([2])
})

it('a click stopped on the way reaches nobody further up', () => {
  a.onClick((event: FuiEvent) => event.stopPropagation())
  listen(window)
  input.tap(50, 50)
  // The window listens for clicks too. Begin and end still reach it, because only the click event
  // was stopped.
  expect(heard).toEqual(['window begin', 'window end'])
})

it('a timer without delay that a click sets runs after everybody has heard of the click', () => {
  a.onClick(() => timers.once(() => heard.push('timer')))
  listen(window, [CLICK])
  FuiRoot.inst.node.on('touch-end', () => heard.push('anywhere'))
  input.tap(50, 50)
  // Time has to be advanced, even by 0, before the timer runs. By then the click has bubbled and
  // the raw touch-end has reached the root's node.
  clock.advance(0)
  expect(heard).toEqual(['window click', 'anywhere', 'timer'])
})

it('each finger has its own touch', () => {
  listen(a)
  listen(b)
  const first = input.press(50, 50)
  const second = input.press(250, 50)
  // Each press is kept under its touch id, so releasing the first finger leaves the press on `b`
  // as it was.
  input.release(first)
  input.release(second)
  expect(heard).toEqual(['a begin', 'b begin', 'a end', 'a click', 'b end', 'b click'])
})

describe('what happens to an object under the finger', () => {
  // The changes are functions because this table is built before `beforeEach` has assigned `a` and
  // `window`.
  const cases: [name: string, change: () => void][] = [
    ['hidden', () => (a.visible = false)],
    ['switched off', () => (a.touchable = false)],
    ['its window removed', () => window.removeFromParent()],
    ['the whole UI switched off', () => (FuiRoot.inst.touchable = false)],
  ]
  it.each(cases)('%s: one cancel by the next frame, and no click', (_, change) => {
    listen(a)
    const id = input.press(50, 50)
    change()
    // The frame runs the check for lost objects. The finger doesn't move, so no touch event would
    // trigger it.
    clock.frame()
    expect(heard).toEqual(['a begin', 'a cancel'])
    // Everything is put back before the release, so a missing click shows that the press was
    // really given up and not just that the button can't be hit.
    a.visible = true
    a.touchable = true
    FuiRoot.inst.touchable = true
    FuiRoot.inst.addChild(window)
    input.release(id)
    expect(heard).not.toContain('a click')
  })

  it('moved to another layer: who captured the touch keeps it', () => {
    listen(a, [TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL])
    const id = input.press(50, 50)
    // The new parent takes `a` out of the touch's chain, which expects the window above it. As `a`
    // has captured the touch and still takes touches, it stays among the monitors and gets move
    // and end without a cancel.
    FuiRoot.inst.addChild(a)
    clock.frame()
    input.move(id, 500, 600)
    input.release(id)
    expect(heard).toEqual(['a move', 'a end'])
  })

  const disposals: [name: string, dispose: () => void][] = [
    ['itself', () => a.dispose()],
    ['the window', () => window.dispose()],
    ['the root', () => FuiRoot.inst.dispose()],
  ]
  it.each(disposals)('a click that disposes %s ends the touch quietly', (_, dispose) => {
    // Ending a touch also updates the hover chain, so the root listens for roll-overs to show that
    // none is sent after the disposal.
    listen(FuiRoot.inst, [ROLL_OVER])
    a.onClick(dispose)
    input.tap(50, 50)
    clock.frame()
    expect(heard).toEqual([])
    expect(a.isDisposed).toBe(true)
  })
})

describe('beside raw touches', () => {
  it('an untouchable root hears nothing, nodes and its own node go on', () => {
    for (const object of [a, window]) listen(object)
    const raw: string[] = []
    a.on('touch-start', () => raw.push('a'))
    FuiRoot.inst.node.on('touch-start', () => raw.push('anywhere'))
    FuiRoot.inst.touchable = false
    input.tap(50, 50)
    expect(heard).toEqual([])
    // `down` returns before it makes a press when the root is untouchable, and doesn't stop the
    // raw touch, which goes on from the button up to the root's node.
    expect(raw).toEqual(['a', 'anywhere'])
    expect(FuiRoot.inst.input.touchPosition()).toEqual({ x: 50, y: 50 })
  })

  it('an alert keeps touches from what lies below, also when only raw touches are heard', () => {
    const raw: string[] = []
    a.on('touch-start', () => raw.push('joystick'))
    // Lies over `a`. The first tap therefore reaches no raw listener, as the alert has none yet,
    // and the second one reaches only the alert's.
    const alert = put(new FuiComponent(), 'alert', FuiRoot.inst, 0, 0, 300, 300)
    input.tap(50, 50)
    FuiRoot.inst.touchable = false
    alert.on('touch-start', () => raw.push('alert'))
    input.tap(50, 50)
    expect(raw).toEqual(['alert'])
  })
})

it('a list that is dragged takes the touch from the button in it', () => {
  addTestPackage('List', {
    Row: {
      kind: 'component',
      as: 'button',
      size: [300, 200],
      children: [],
      controllers: [
        {
          name: 'button',
          pages: [
            ['0', 'up'],
            ['1', 'down'],
          ],
        },
      ],
    },
    Box: {
      kind: 'component',
      size: [300, 300],
      scroll: { axis: 'y' },
      children: [0, 200, 400].map((y) => ({ is: 'component', item: 'Row', name: `row${y}`, at: [0, y] })),
    },
  })
  const list = window.addChild(FuiPackage.create<FuiComponent>('List', 'Box') as FuiComponent)
  list.ensureSize()
  const row = list.getChildAt<FuiButton>(0) as FuiButton
  listen(row)
  listen(window)
  for (const type of ['touch-start', 'touch-end', 'touch-cancel']) row.on(type, () => heard.push(`raw ${type}`))
  const id = input.press(50, 150)
  expect(row.buttonController?.selectedPage).toBe('down')
  // Ten moves from 150 up to 50. The content is 600 high in a box of 300, so there is room to
  // scroll.
  for (let y = 140; y > 40; y -= 10) input.move(id, 50, y)
  expect(row.buttonController?.selectedPage).toBe('up')
  input.release(id)
  // `fuiTakeTouch` sends the UI's cancel to what lies inside the list before it cancels the raw
  // touch there. The window lies above the list, so it still gets its end.
  expect(heard).toEqual(['raw touch-start', 'row0 begin', 'window begin', 'row0 cancel', 'raw touch-cancel', 'window end'])
  expect(list.scrollPane?.posY).toBeGreaterThan(50)
})

it('the mouse rolls over what it enters and out of what it leaves, up to what both lie in', () => {
  const icon = put(new FuiGraph(), 'icon', a, 0, 0, 40, 40)
  for (const object of [icon, a, b, window]) listen(object, [ROLL_OVER, ROLL_OUT])
  input.hover(20, 20)
  input.hover(60, 60)
  input.hover(250, 50)
  // Going from the icon to the rest of `a` leaves only the icon. Going on to `b` leaves `a`, but
  // the window holds both and hears nothing more.
  expect(heard).toEqual(['icon roll-over', 'a roll-over', 'window roll-over', 'icon roll-out', 'a roll-out', 'b roll-over'])
})

describe('a draggable object', () => {
  it('follows the finger once it has gone some way, and is not clicked then', () => {
    a.draggable = true
    listen(a, [CLICK, TOUCH_END])
    input.tap(50, 50)
    const id = input.press(50, 50)
    // 3 units are within the 5 that a finger may move before a drag begins.
    input.move(id, 53, 50)
    expect(a.x).toBe(0)
    // Starts the drag but doesn't move the object yet: this point becomes the origin of the
    // measurement, so the next move adds 160 − 60 = 100 and 80 − 50 = 30.
    input.move(id, 60, 50)
    input.move(id, 160, 80)
    input.release(id)
    expect([a.x, a.y]).toEqual([100, 30])
    // The tap gives the first end and click. The drag has cleared `clicks`, so it adds just an
    // end.
    expect(heard).toEqual(['a end', 'a click', 'a end'])
  })

  it('may be held within bounds, and moves with its scaled parent', () => {
    window.setScale(2, 2)
    a.draggable = true
    a.on(FuiEvents.POSITION_CHANGED, () => {
      a.x = Math.min(a.x, 30)
    })
    const id = input.press(50, 50)
    input.move(id, 60, 50)
    // The finger has gone 140 units since the drag began at 60, which is 70 in the window's
    // doubled scale. The listener cuts that to 30.
    input.move(id, 200, 50)
    expect(a.x).toBe(30)
    input.move(id, 100, 50)
    // (100 − 60) / 2 = 20, measured from the start of the drag. Counted from the last move it
    // would be 30 − 50 = −20.
    expect(a.x).toBe(20)
    input.release(id)
  })
})

describe('of two quick taps at one place, the second one', () => {
  // Covers both `a` and `b` from the moment it is added.
  const over = <T extends FuiComponent>(object: T) => put(object, 'new', window, 0, 0, 300, 100)
  let rows: FuiList

  /** What the first tap does, and who is clicked by the second. */
  const cases: [change: string, y: number, change: () => void, clicked: string[]][] = [
    ['counts like the first', 50, () => {}, ['a']],
    ['misses a button that has come there', 50, () => over(new FuiButton()), []],
    ['misses a text that has come there', 50, () => over(new FuiComponent()), []],
    ['misses a button that has got another title', 50, () => (a.text = '取消'), []],
    ['counts for a button that tells how many are left', 50, () => (a.text = '打开（4）'), ['a']],
    ['counts for a row that has moved up', 225, () => rows.removeChildAt(0), ['row 2']],
    ['misses the button in a row that has moved up', 275, () => rows.removeChildAt(0), []],
    ['counts for the button in a row that was made anew', 275, () => rows.addChild(rows.removeChildAt(0)!), ['ignore']],
  ]

  it.each(cases)('%s', (_, y, change, clicked) => {
    put(new FuiTextField(), 'title', a, 0, 0, 100, 20)
    a.text = '打开（5）'
    rows = put(new FuiList(), 'rows', window, 0, 200, 100, 200)
    // The list stacks the rows, so they take up 200 to 300 and 300 to 400 on the screen, each with
    // its inner button in the lower half. A tap at 225 hits the first row itself, one at 275 the
    // button inside it.
    for (const name of ['row 1', 'row 2']) put(new FuiButton(), 'ignore', put(new FuiButton(), name, rows, 0, 0, 100, 100), 0, 50, 100, 50)
    input.tap(50, y)
    // On a slow line it comes late.
    clock.advance(2000)
    change()
    // The time counts from the change and not from the first tap, which is 2200 back by now.
    clock.advance(200)
    // Added only now, so the click of the first tap isn't recorded.
    window.on(CLICK, (event: FuiEvent) => heard.push(event.initiator.name))
    input.tap(50, y)
    expect(heard).toEqual(clicked)
    heard = []
    clock.advance(400)
    input.tap(50, y)
    // 600 after the change, whatever lies there is clicked again.
    expect(heard).toHaveLength(1)
  })

  /** What the first tap does as soon as its finger comes down. */
  const begins: [tap: string, act: () => void][] = [
    ['brings something', () => listen(over(new FuiComponent()))],
    ['hides what it hits', () => (a.visible = false)],
    ['belongs to a battle, and opens a window', () => listen(over(new FuiComponent()))],
  ]

  it.each(begins)('goes nowhere if the first %s', (tap, act) => {
    const isBattle = tap.includes('battle')
    // In the battle case the root is untouchable, so the UI's begin event wouldn't come. The raw
    // touch does, and its listener switches the UI on before the engine's touch gets to `down`.
    a.on(isBattle ? 'touch-start' : TOUCH_BEGIN, () => {
      FuiRoot.inst.touchable = true
      act()
    })
    listen(window)
    FuiRoot.inst.touchable = !isBattle
    FuiRoot.inst.node.on('touch-start', () => heard.push('anywhere'))
    input.tap(50, 50)
    heard = []
    clock.advance(500)
    input.tap(50, 50)
    // Not even the raw listener on the root's node hears the stray tap, because `down` reports it
    // as stopped.
    expect(heard).toEqual([])
    // Brings the wait to 600 since the first tap. The stray tap at 500 doesn't start it anew.
    clock.advance(100)
    input.tap(50, 50)
    expect(heard).toContain('window click')
  })

  it('scrolls the list in which something has come, and does nothing else', () => {
    addTestPackage('Pulled', { Box: { kind: 'component', size: [300, 300], scroll: { axis: 'y' }, children: [] } })
    const list = window.addChild(FuiPackage.create<FuiComponent>('Pulled', 'Box') as FuiComponent)
    const follow = put(new FuiButton(), 'follow', list, 0, 0, 300, 900)
    input.tap(50, 150)
    follow.dispose()
    // Another button has come to the place of the tapped one, so a touch there within the waiting
    // time isn't meant for it.
    const unfollow = put(new FuiButton(), 'unfollow', list, 0, 0, 300, 900)
    for (const object of [unfollow, window]) listen(object)
    clock.advance(500)
    const thumb = input.press(50, 150)
    // `letScroll` makes a press with an empty chain and only the scrolling components as monitors,
    // so the swipe moves the list while the button and the window hear nothing.
    for (let y = 140; y > 40; y -= 10) input.move(thumb, 50, y)
    expect(list.scrollPane?.posY).toBeGreaterThan(50)
    input.release(thumb)
    input.tap(50, 150)
    expect(heard).toEqual([])
  })

  it('counts for the cross of the next window, and after a tap on something that only covered the place', () => {
    const cover = over(new FuiComponent())
    listen(a, [CLICK])
    a.name = 'btnClose'
    clock.advance(300)
    input.tap(50, 50)
    // Nothing on the cover reacts to taps, so the tap on it doesn't count as a first one, and `a`
    // can be clicked without a wait.
    cover.dispose()
    input.tap(50, 50)
    const next = over(new FuiButton())
    // The name matters: a new button would otherwise miss this tap, as in the table above. Here it
    // counts, because one closing button follows another.
    next.name = 'backBtn'
    listen(next, [CLICK])
    input.tap(50, 50)
    expect(heard).toEqual(['btnClose click', 'backBtn click'])
  })

  it('and the next ones go nowhere until there was time to see what has come, also below an alert that has closed', () => {
    const alert = over(new FuiComponent())
    // The empty listener makes the alert itself something that reacts to taps.
    alert.on(TOUCH_BEGIN, () => {})
    const sure = put(new FuiButton(), 'sure', alert, 0, 0, 100, 100)
    listen(a, [CLICK])
    // The alert goes after the second tap. The next three come 150, 300 and 450 after that and are
    // lost, and the one after the loop comes at 600 and counts.
    for (const close of [() => (sure.visible = false), () => alert.dispose(), () => {}, () => {}, () => {}]) {
      clock.advance(150)
      input.tap(50, 50)
      expect(heard).toEqual([])
      close()
    }
    clock.advance(150)
    input.tap(50, 50)
    expect(heard).toEqual(['a click'])
  })

  it('counts a moment after a popup has gone, if the button below was tapped before', () => {
    listen(a, [CLICK])
    input.tap(50, 50)
    const popup = over(new FuiButton())
    clock.advance(600)
    input.tap(50, 50)
    popup.dispose()
    clock.advance(300)
    input.tap(50, 50)
    // Still only the first click: 300 after the popup has gone is too soon. At 400 the tap counts,
    // sooner than the 600 needed for something new.
    expect(heard).toHaveLength(1)
    clock.advance(100)
    input.tap(50, 50)
    expect(heard).toHaveLength(2)
  })

  it('goes nowhere, either, if the other hand plays on meanwhile', () => {
    const match = put(new FuiWindow(), 'match', FuiRoot.inst, 0, 0, 600, 400)
    match.everyTapCounts = true
    for (const object of [a, b]) {
      match.addChild(object)
      object.on('touch-start', () => {})
    }
    // With the root switched off, the raw listeners on `a` and `b` are what takes these touches,
    // like the controls of a battle.
    FuiRoot.inst.touchable = false
    const steering = input.press(250, 50)
    input.move(steering, 330, 50)
    input.tap(50, 50)
    input.release(steering)
    const settings = put(new FuiButton(), 'settings', FuiRoot.inst, 0, 0, 100, 100)
    listen(settings, [CLICK])
    FuiRoot.inst.touchable = true
    clock.advance(200)
    // This tap by the other hand lies elsewhere. It must not make the following one at 50 look
    // like a fresh first tap on the new button.
    input.tap(250, 50)
    input.tap(50, 50)
    expect(heard).toEqual([])
    clock.advance(600)
    input.tap(50, 50)
    expect(heard).toEqual(['settings click'])
  })

  it('counts if it is on a neighbour, also where the finger has just slipped to, or if the finger was down before', () => {
    listen(a, [CLICK])
    listen(b, [CLICK])
    b.x = 100
    // The buttons now meet at x = 100, so the taps alternate between them almost at one place.
    // Each counts, because neither button is new there.
    for (const x of [90, 110, 95]) input.tap(x, 50)
    // Both fingers are down before either click happens, so no click can have come before the
    // second press.
    const fingers = [input.press(90, 50), input.press(110, 50)]
    for (const finger of fingers) input.release(finger)
    expect(heard).toEqual(['a click', 'b click', 'a click', 'a click', 'b click'])
    const slipping = input.press(95, 50)
    // Pressed on `a` and released on `b`, so neither is clicked, and the tap that follows on `b`
    // must still count.
    input.move(slipping, 110, 50)
    input.release(slipping)
    input.tap(110, 50)
    // Skips the five clicks checked above.
    expect(heard.slice(5)).toEqual(['b click'])
  })
})
