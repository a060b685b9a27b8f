/*
 * Checks how a controller changes pages and how gears carry an object's visibility, text, look and
 * position from page to page. One app is booted on headless ports when the module loads, and the
 * tween tests push its clock forward by hand instead of waiting. Most tests get a fresh component,
 * two controllers and one bound child from `bound`, turn a controller, and then read the child's
 * properties. The spy on `current`, `missingNames` and `building.depth` live outside a single
 * test, so whoever touches them puts them back.
 */
import { describe, expect, it, vi } from 'vitest'
import { app } from '#platform/engine/App'
import { current } from '#platform/engine/current'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { bindGears, building } from '#platform/ui/FuiGears'
import { FuiObject } from '#platform/ui/FuiObject'
import type { ObjectData } from '#platform/ui/format'
import { missingNames } from '#platform/ui/missingNames'

const ports = headlessPorts()
registerScene('stage', () => {})
app.boot(ports, 'stage')
ports.clock.frame()

/** An object with a text, so that no kind of text is needed. */
class Words extends FuiObject {
  private _text = ''
  override get text(): string {
    return this._text
  }
  override set text(value: string) {
    this._text = value
    // `FuiComponent` makes the same call after its own text is written. The test that writes
    // "steady" needs it, because a gear has to learn of the write to keep the value for the page.
    this.fuiPropertyWritten('text')
  }
}

function bound(data: Partial<ObjectData>): { component: FuiComponent; state: FuiController; other: FuiController; object: Words } {
  const component = new FuiComponent()
  const object = component.addChild(new Words())
  // The last page has index 2 but id "7", so a mix-up of index and id shows in the results.
  const pages: [string, string][] = [
    ['0', 'out'],
    ['1', 'in'],
    ['7', 'late'],
  ]
  // Both controllers exist before `bindGears` runs, because the gear data refers to them by name.
  const state = component.fuiAddController({ name: 'state', pages })
  const other = component.fuiAddController({ name: 'other', pages })
  bindGears(object, { is: 'object', at: [0, 0], ...data }, component)
  return { component, state, other, object }
}

describe('controller', () => {
  // `page` is the name expected afterwards, `changes` how often the listener must have been
  // called. Selecting the page already shown counts 0.
  const cases: [name: string, turn: (state: FuiController) => void, page: string, changes: number][] = [
    ['an index', (state) => (state.selectedIndex = 2), 'late', 1],
    ['a name', (state) => (state.selectedPage = 'in'), 'in', 1],
    ['an id', (state) => (state.selectedPageId = '7'), 'late', 1],
    ['the page it shows', (state) => (state.selectedIndex = 0), 'out', 0],
    [
      'a number as the name of an added page',
      (state) => {
        // With four pages there is no index 12, so the number 12 has to be matched as a name. The
        // count of 1 also shows that adding a page announces no change.
        state.addPage('12')
        state.selectedPage = 12
      },
      '12',
      1,
    ],
  ]
  it.each(cases)('takes %s', (_, turn, page, changes) => {
    const { state } = bound({})
    let heard = 0
    state.onChanged(() => heard++)
    turn(state)
    expect([state.selectedPage, heard]).toEqual([page, changes])
  })

  it('reports a page that it lacks, and stays where it is', () => {
    const { state } = bound({})
    const report = vi.spyOn(current, 'report').mockImplementation(() => {})
    // Valid indexes are 0 to 2, so 3 is the first one past the end.
    state.selectedIndex = 3
    state.selectedPage = 'nowhere'
    expect([state.selectedPage, report.mock.calls.join()]).toEqual(['out', expect.stringMatching(/"state" called "3".*"state" called "nowhere"/)])
    report.mockRestore()
    missingNames.clear()
  })

  it('completes an inner change first', () => {
    const { state } = bound({})
    const heard: string[] = []
    // This listener has to be registered first. It moves on to index 2 while the change to 1 is
    // still being announced, so the second listener hears "late" from the inner change, then
    // "late" again when the outer round reaches it, and never "in".
    state.onChanged(() => {
      if (state.selectedIndex === 1) state.selectedIndex = 2
    })
    state.onChanged(({ selectedPage }) => heard.push(selectedPage))
    state.selectedIndex = 1
    expect(heard).toEqual(['late', 'late'])
  })

  it('runs the actions of a page', () => {
    const component = new FuiComponent()
    const button = component.addChild(new FuiObject())
    button.name = 'button'
    const pages: [string, string][] = [
      ['0', 'a'],
      ['1', 'b'],
    ]
    const actions = [{ page: '1', set: ['second', '1'] as [string, string], touch: ['button', false] as [string, boolean] }]
    const first = component.fuiAddController({ name: 'first', pages, actions })
    // Added after the controller whose action names it, so that name can't be resolved while
    // `first` is being made.
    const second = component.fuiAddController({ name: 'second', pages })
    first.selectedIndex = 1
    expect([second.selectedPage, button.touchable]).toEqual(['b', false])
  })
})

describe('gears', () => {
  it('show an object while all conditions hold and code does not hide it', () => {
    const { state, other, object } = bound({
      show: [
        ['state', '1', '7'],
        ['other', '0'],
      ],
    })
    const shown = [object.node.active]
    state.selectedIndex = 1
    shown.push(object.node.active)
    // Page "7" still meets the condition after the next step, so only this write keeps the object
    // hidden. At the end it is the reverse: `other` hides the node while `visible` stays true.
    object.visible = false
    state.selectedIndex = 2
    shown.push(object.node.active)
    expect(object.visible).toBe(false)
    object.visible = true
    shown.push(object.node.active)
    other.selectedIndex = 1
    shown.push(object.node.active)
    expect([shown, object.visible]).toEqual([[false, true, false, true, false], true])
  })

  it('give each page its values, and keep what code writes on it', () => {
    const { state, object } = bound({
      gears: {
        text: { by: 'state', pages: { 1: 'ready' } },
        look: { by: 'state', pages: { 1: { gray: true } }, otherwise: { alpha: 0.5 } },
      },
    })
    expect([object.text, object.alpha]).toEqual(['', 0.5])
    state.selectedIndex = 1
    expect([object.text, object.grayed, object.alpha]).toEqual(['ready', true, 0.5])
    // Written on page "1", so it replaces "ready" there and comes back after a visit to page "0".
    object.text = 'steady'
    state.selectedIndex = 0
    expect([object.text, object.grayed]).toEqual(['', false])
    state.selectedIndex = 1
    expect(object.text).toBe('steady')
  })

  it('take every page along when a relation moves the object', () => {
    const { component, state, object } = bound({ gears: { position: { by: 'state', pages: { 0: [10, 0], 1: [60, 0] } } } })
    // Sized before the relation is added, so only the growth from 100 to 300 counts. Those 200 are
    // added to both pages: 10 becomes 210, and 60 becomes 260 though that page wasn't showing.
    component.setSize(100, 100)
    object.addRelation(component, 'right-right')
    component.width = 300
    expect(object.x).toBe(210)
    state.selectedIndex = 1
    expect(object.x).toBe(260)
  })
})

describe('gears with a tween', () => {
  const moving = () => bound({ gears: { position: { by: 'state', pages: { 0: [0, 0], 1: [100, 40] }, tween: 1 } } })

  it('are half way after half the time and end exactly', () => {
    const { state, object } = moving()
    state.selectedIndex = 1
    expect(object.x).toBe(0)
    ports.clock.advance(500)
    expect(object.x).toBeGreaterThan(40)
    expect(object.x).toBeLessThan(60)
    // Makes 1100 ms in total, past the tween's one second.
    ports.clock.advance(600)
    expect([object.x, object.y]).toEqual([100, 40])
  })

  it('end at once when code writes the property', () => {
    const { state, object } = moving()
    state.selectedIndex = 1
    ports.clock.advance(500)
    // Ends the tween half way: x keeps 7 and y jumps to its target, 40. The round trip below shows
    // that page "1" now holds 7 instead of 100.
    object.x = 7
    ports.clock.advance(1000)
    expect([object.x, object.y]).toEqual([7, 40])
    state.selectedIndex = 0
    ports.clock.advance(1100)
    state.selectedIndex = 1
    ports.clock.advance(1100)
    expect([object.x, object.y]).toEqual([7, 40])
  })

  it('arrive at the new place when a relation moves it meanwhile', () => {
    const { component, state, object } = moving()
    component.setSize(500, 500)
    object.addRelation(component, 'right-right')
    state.selectedIndex = 1
    ports.clock.advance(500)
    // The width grows by 100 during the tween, so its target moves from 100 to 200.
    component.width = 600
    ports.clock.advance(600)
    expect(object.x).toBe(200)
  })

  it('are there at once while the object is built', () => {
    const { state, object } = moving()
    // While the depth is above zero the gear skips its tween, so x is 100 without any clock step.
    // The count is lowered again because the module shares it.
    building.depth++
    state.selectedIndex = 1
    building.depth--
    expect(object.x).toBe(100)
  })
})
