/*
 * Drives a scroll pane by finger, wheel and code, and checks where the content rests and which
 * events it sends. Before each test, `open` builds a new box from package data and replaces the
 * shared owner, pane and event list. The usual box holds 1000 units in a view of 300, so its last
 * position is 700. Time passes by the test's clock, so throws and glides need it to be advanced.
 */
import { beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import type { ComponentData, ObjectData, ScrollData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'

const ports = headlessPorts()
const { clock, input } = ports

/** Ten parts of 100 in a view of 300, one after another. */
function box(scroll: ScrollData, count = 10): ComponentData {
  const part = (i: number): ObjectData =>
    scroll.axis === 'x' ? { is: 'graph', at: [i * 100, 0], size: [100, 300] } : { is: 'graph', at: [0, i * 100], size: [300, 100] }
  // Three parts fill the view exactly, so nothing can scroll; twelve make four pages of 300.
  const children = Array.from({ length: count }, (_, i) => part(i))
  return { kind: 'component', size: [300, 300], scroll, children }
}

let owner: FuiComponent
let pane: FuiScrollPane
let heard: string[]

function open(scroll: ScrollData, count?: number): void {
  owner?.dispose()
  addTestPackage('Scroll', { Box: box(scroll, count) })
  owner = FuiPackage.create<FuiComponent>('Scroll', 'Box') as FuiComponent
  FuiRoot.inst.addChild(owner)
  // Brings the content's size up to date now, so that the first scroll already knows its end.
  owner.ensureSize()
  pane = owner.scrollPane as FuiScrollPane
  heard = []
  const { SCROLL_END, PULL_UP_RELEASE, REACHED_START, REACHED_MIDDLE, REACHED_END } = FuiEvents
  for (const type of [SCROLL_END, PULL_UP_RELEASE, REACHED_START, REACHED_MIDDLE, REACHED_END]) owner.on(type, () => heard.push(type.slice(3)))
}

/** A finger that stops before it leaves, or throws; answers its id while it is still down. */
function drag(dy: number, { ms = 160, dx = 0, hold = false, rest = false } = {}): number {
  // Ten equal moves, by default 10 units every 16 ms for a drag of 100. The speed of these moves
  // is what throws the content.
  const id = input.press(150, 150)
  for (let i = 1; i <= 10; i++) {
    clock.advance(ms / 10)
    input.move(id, 150 + (dx * i) / 10, 150 + (dy * i) / 10)
  }
  // A pause without moves takes the speed away, so the release doesn't throw.
  if (rest) clock.advance(200)
  if (!hold) input.release(id)
  return id
}

beforeAll(() => {
  registerScene('scrolling', () => {})
  app.boot(ports, 'scrolling')
  clock.frame()
  FuiRoot.create()
})

beforeEach(() => open({ axis: 'y' }))

describe('a finger', () => {
  it('moves the content, which stays where a resting finger leaves it', () => {
    drag(-100, { rest: true })
    // The first tenth only starts the drag.
    expect(pane.posY).toBe(90)
    expect(owner.getChildAt(0)?.localToGlobal(0, 0)).toEqual({ x: 0, y: -90 })
    expect(heard).toEqual(['reached-middle', 'scroll-end'])
  })

  it('throws it: on at the same speed, slower and slower, then one end', () => {
    drag(-100)
    const steps: number[] = []
    let before = pane.posY
    // The limit of 200 frames ends the loop if the content never comes to rest.
    while (!heard.includes('scroll-end') && steps.length < 200) {
      clock.frame()
      steps.push(pane.posY - before)
      before = pane.posY
    }
    expect(steps[0]).toBeGreaterThan(8)
    expect(steps[0]).toBeLessThan(18)
    expect(steps.every((step, i) => i === 0 || step <= steps[i - 1])).toBe(true)
    // Time for a second 'scroll-end', which must not come.
    clock.advance(1000)
    expect(heard).toEqual(['reached-middle', 'scroll-end'])
  })

  it('pulls beyond the end at a third of its way; the content comes back', () => {
    pane.scrollToBottom()
    // Of the 100 units, 90 count after the start of the drag, and a third of them shows: the last
    // part goes from 200 to 170. `posY` stays at its limit of 700 meanwhile.
    const id = drag(-100, { hold: true, rest: true })
    expect(owner.getChildAt(9)?.localToGlobal(0, 0).y).toBe(200 - 30)
    expect(pane.posY).toBe(700)
    input.release(id)
    clock.advance(1000)
    expect(owner.getChildAt(9)?.localToGlobal(0, 0).y).toBe(200)
    expect(heard).toEqual(['reached-end', 'pull-up-release', 'scroll-end'])
  })

  it('thrown against an end: over it and back, without bouncing not a unit beyond', () => {
    const farthest = () => {
      // Starts at 0, so only content pulled below the view's top edge counts; normal scrolling
      // gives values of 0 or less.
      let top = 0
      owner.on(FuiEvents.SCROLL, () => {
        top = Math.max(top, owner.getChildAt(0)?.localToGlobal(0, 0).y ?? 0)
      })
      pane.posY = 100
      drag(100, { ms: 60 })
      clock.advance(3000)
      expect([pane.posY, pane.atTop]).toEqual([0, true])
      return top
    }
    expect(farthest()).toBeGreaterThan(20)
    open({ axis: 'y', bounce: false })
    expect(farthest()).toBe(0)
  })

  it('thrown beyond what is left of the content meanwhile: rests at its new end', () => {
    drag(-250, { ms: 100 })
    clock.advance(50)
    expect(pane.posY).toBeGreaterThan(100)
    // Leaves four parts, 400 units, so the end is now at 100, which the throw has already passed.
    // The last part, at 300, then rests at 200 in the view.
    owner.removeChildren(4, -1, true)
    clock.advance(3000)
    expect([owner.getChildAt(3)?.localToGlobal(0, 0).y, heard.at(-1)]).toEqual([200, 'scroll-end'])
  })

  it.each([
    ['the other way', { axis: 'y' }, 10, 0, 100],
    ['where everything fits', { axis: 'y' }, 3, -100, 0],
    ['switched off', { axis: 'y', touch: false }, 10, -100, 0],
  ] as const)('moves nothing: %s', (_, scroll, count, dy, dx) => {
    open(scroll, count)
    drag(dy, { dx })
    clock.advance(500)
    expect([pane.posY, heard]).toEqual([0, []])
  })

  it('takes the touch from what it lies on: cancel, no click; a tap clicks', () => {
    const part = owner.getChildAt(1)
    const events: string[] = []
    for (const type of [FuiEvents.TOUCH_CANCEL, FuiEvents.TOUCH_END, FuiEvents.CLICK]) part?.on(type, () => events.push(type))
    part?.node.on('touch-cancel', () => events.push('raw'))
    drag(-50)
    // Sorted, because the order of the two cancels doesn't matter here. A TOUCH_END or CLICK in
    // the list would fail the test.
    expect(events.sort()).toEqual(['raw', FuiEvents.TOUCH_CANCEL])
    clock.advance(3000)
    pane.scrollToTop()
    input.tap(50, 150)
    expect(events.pop()).toBe(FuiEvents.CLICK)
  })

  it('moves it again after a child kept the end of a touch to itself', () => {
    owner.getChildAt(1)?.on(FuiEvents.TOUCH_END, (event) => event.stopPropagation())
    input.tap(150, 150)
    // The pane may not have heard the end of the tap, and still has to accept this touch as a new
    // one.
    drag(-100, { rest: true })
    expect(pane.posY).toBe(90)
  })

  it('stops a thrown content, and clicks nothing by that', () => {
    let clicks = 0
    owner.onClick(() => clicks++)
    drag(-100, { ms: 60 })
    clock.advance(50)
    // The content is still moving here. The tap has to hold it at this very position and send the
    // one 'scroll-end'.
    const at = pane.posY
    input.tap(150, 150)
    clock.advance(500)
    expect([pane.posY, clicks, heard.filter((type) => type === 'scroll-end').length]).toEqual([at, 0, 1])
  })
})

describe('code', () => {
  it('jumps at once and glides over frames, also one after the other', () => {
    pane.scrollToBottom()
    // A jump sends no 'scroll-end'; that event below comes from the glide.
    expect([pane.posY, pane.percY, pane.atBottom, heard]).toEqual([700, 1, true, ['reached-end']])
    pane.posY = 200
    pane.scrollDown(4, true)
    expect(pane.posY).toBe(200)
    clock.frame()
    expect(pane.posY).toBeGreaterThan(200)
    clock.advance(1000)
    expect([pane.posY, heard]).toEqual([300, ['reached-end', 'reached-middle', 'scroll-end']])
    pane.posY = 5000
    expect(pane.posY).toBe(700)
  })

  it('counts what was added just before', () => {
    const last = owner.addChild(FuiPackage.create('Scroll', 'Box') as FuiComponent)
    last.y = 1000
    // Read without `ensureSize`: the pane itself has to count the new child, which reaches from
    // 1000 to 1300.
    expect(pane.contentHeight).toBe(1300)
    pane.scrollToBottom()
    expect(pane.posY).toBe(1000)
    last.removeFromParent()
    owner.ensureSize()
    expect(pane.posY).toBe(700)
  })

  it('ends everything with `stop`', () => {
    drag(-100, { ms: 60 })
    pane.stop()
    const at = pane.posY
    clock.advance(500)
    // Unlike a throw that runs out or is caught by a finger, `stop` sends no 'scroll-end'.
    expect([pane.posY, heard.includes('scroll-end')]).toEqual([at, false])
  })
})

describe('snapping', () => {
  it('comes to rest at the begin of a part', () => {
    open({ axis: 'x', snap: true })
    // The drag moves 135, as its first tenth only starts it, and the nearest part begins at 100.
    drag(0, { dx: -150, rest: true })
    clock.advance(1000)
    expect(pane.posX).toBe(100)
    // A roll of 30 is less than half a part, but still goes on to the next one.
    pane.fuiRoll(30)
    clock.advance(1000)
    expect(pane.posX).toBe(200)
  })

  it('turns one page at a time, with its controller', () => {
    const data = box({ axis: 'x', pages: 'page' }, 12)
    data.controllers = [{ name: 'page', pages: ['0', '1', '2', '3'].map((id) => [id, id]) }]
    open({ axis: 'x' })
    addTestPackage('Pages', { Box: data })
    owner = FuiRoot.inst.addChild(FuiPackage.create<FuiComponent>('Pages', 'Box') as FuiComponent)
    owner.ensureSize()
    pane = owner.scrollPane as FuiScrollPane
    const controller = owner.getController('page') as FuiController
    // Fast enough to fly over several pages, yet it must stop at the next.
    drag(0, { dx: -290, ms: 40 })
    clock.advance(2000)
    expect([pane.posX, pane.pageIndex, controller.selectedIndex]).toEqual([300, 1, 1])
    // The controller works the other way too: page 3 is shown at once, at 3 × 300.
    controller.selectedIndex = 3
    expect(pane.posX).toBe(900)
    pane.fuiRoll(-30)
    clock.advance(1000)
    expect([pane.posX, controller.selectedIndex]).toEqual([600, 2])
  })
})

it('a wheel that is turned on at the end asks for more, once for each turn', () => {
  const turn = (dy: number) => {
    for (let i = 0; i < 10; i++) {
      input.wheel(150, 150, 0, dy)
      clock.advance(50)
    }
  }
  // Ten steps of 60 reach 600, short of the end at 700.
  turn(60)
  expect(heard).not.toContain('pull-up-release')
  // The first turn runs into the end and goes on, the second starts there: one request each. Ten
  // steps of -5 leave the end by 50, and ten of 5 come back just to it, so neither asks. The pause
  // of 300 ms separates the turns.
  for (const dy of [60, 60, -5, 5]) {
    turn(dy)
    clock.advance(300)
  }
  expect(heard.filter((event) => event === 'pull-up-release')).toHaveLength(2)
})

it('a wheel scrolls the inner pane until it ends, then the one around it', () => {
  input.wheel(150, 150, 0, 100)
  expect(pane.posY).toBe(100)
  const inner = FuiPackage.create<FuiComponent>('Scroll', 'Box') as FuiComponent
  owner.addChild(inner)
  // The outer pane stands at 100, so the inner one now fills the view and lies under the pointer.
  inner.y = 100
  inner.ensureSize()
  input.wheel(150, 150, 0, 650)
  // The inner pane has 50 left and takes the whole event; the other 50 are not passed on. Only the
  // next event, with the inner pane already at its end, moves the outer one.
  input.wheel(150, 150, 0, 100)
  expect([inner.scrollPane?.posY, pane.posY]).toEqual([700, 100])
  input.wheel(150, 150, 0, 100)
  expect([inner.scrollPane?.posY, pane.posY]).toEqual([700, 200])
})
