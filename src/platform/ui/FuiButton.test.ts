/*
 * Taps, presses and hovers over buttons on a headless engine, then checks when they are selected,
 * how they follow a controller page and which look they show. The package is registered once, and
 * a new panel is built from it before each test, so no selection or gray state carries over. The
 * shared `told` gathers the names of children that send STATUS_CHANGED; an empty one shows that a
 * change stayed silent.
 */
import { beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { ComponentData, ControllerData, ObjectData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'

const ports = headlessPorts()
const { input } = ports

/**
 * A page id is its index as a string, so 'second' in TABS has the id '1'.
 */
const pages = (...names: string[]): ControllerData['pages'] => names.map((name, i) => [String(i), name])

/**
 * The given looks become the pages of the 'button' controller. Radio gets neither 'over' nor
 * 'disabled', and the test of grayed buttons depends on that.
 */
function item(mode: string, ...looks: string[]): ComponentData {
  const children: ObjectData[] = [{ is: 'text', name: 'title', at: [0, 0] }]
  return { kind: 'component', as: 'button', size: [100, 100], options: { mode }, children, controllers: [{ name: 'button', pages: pages(...looks) }] }
}

const TABS = ['first', 'second', 'third']
let panel: FuiComponent
let tab: FuiController
let told: string[]

/** Buttons of 100 × 100, one beside the other. */
function button(name: string): FuiButton {
  return panel.getChild<FuiButton>(name) as FuiButton
}

function tap(name: string): void {
  // Hits the middle of the button: 'radio' starts at 200, so it is tapped at 250, 50.
  input.tap(button(name).x + 50, 50)
}

const lookOf = (name: string) => button(name).buttonController?.selectedPage

beforeAll(() => {
  registerScene('buttons', () => {})
  app.boot(ports, 'buttons')
  ports.clock.frame()
  FuiRoot.create()
  const place = (name: string, of: string, x: number, set?: ObjectData['set']): ObjectData => ({ is: 'component', item: of, name, at: [x, 0], set })
  // A `link` holds a controller name and a page id, not a page name: ['tab', '2'] means 'third'.
  addTestPackage('Buttons', {
    Common: item('common', 'up', 'down', 'over', 'disabled'),
    Check: item('check', 'up', 'down', 'selected', 'disabled'),
    Radio: item('radio', 'up', 'down', 'selected'),
    Panel: {
      kind: 'component',
      size: [800, 100],
      controllers: [{ name: 'tab', pages: pages(...TABS) }],
      children: [
        place('common', 'Common', 0, { title: 'Go' }),
        place('check', 'Check', 100),
        place('radio', 'Radio', 200),
        place('toThird', 'Common', 300, { link: ['tab', '2'] }),
        place('isSecond', 'Check', 400, { link: ['tab', '1'] }),
        place('tabFirst', 'Radio', 500, { link: ['tab', '0'] }),
        place('tabSecond', 'Radio', 600, { link: ['tab', '1'] }),
      ],
    },
  })
})

beforeEach(() => {
  ports.clock.advance(6000)
  // There is no panel before the first test. Later the old one has to go, or its buttons would
  // stay on the stage together with the new ones.
  panel?.dispose()
  panel = FuiRoot.inst.addChild(FuiPackage.create<FuiComponent>('Buttons', 'Panel') as FuiComponent)
  tab = panel.getController('tab') as FuiController
  told = []
  for (const child of panel.children) child.on(FuiEvents.STATUS_CHANGED, () => told.push(child.name))
})

describe('selected', () => {
  // The pairs are `selected` after the first and after the second tap. A radio button ignores the
  // second one because it is already selected.
  it.each([
    ['common', [false, false]],
    ['check', [true, false]],
    ['radio', [true, true]],
  ])('%s buttons, tapped twice', (name, expected) => {
    const seen: boolean[] = []
    // The button reacts before its listeners run, so the listener reads the value after the
    // change.
    button(name).onClick(() => seen.push(button(name).selected))
    tap(name)
    tap(name)
    expect(seen).toEqual(expected)
    // One message is due for each tap that changes the value, counted from false: check [true,
    // false] gives two, radio [true, true] one and common none.
    expect(told).toEqual(expected.filter((now, i) => now !== (expected[i - 1] ?? false)).map(() => name))
  })

  it('stays when the tap must not change it', () => {
    button('check').changeStateOnClick = false
    tap('check')
    expect([button('check').selected, told]).toEqual([false, []])
  })

  it('set by code shows, without telling anyone', () => {
    // The setter refreshes the look but sends nothing; only a tap notifies. A common button
    // ignores the setter.
    button('check').selected = true
    button('common').selected = true
    expect([lookOf('check'), button('common').selected, told]).toEqual(['selected', false, []])
  })
})

describe('linked to a page', () => {
  const selected = () => ['isSecond', 'tabFirst', 'tabSecond'].filter((name) => button(name).selected)

  it('a button is selected exactly while the page is shown', () => {
    expect(selected()).toEqual(['tabFirst'])
    tab.selectedPage = 'second'
    expect(selected()).toEqual(['isSecond', 'tabSecond'])
    expect([lookOf('tabSecond'), lookOf('tabFirst'), told]).toEqual(['selected', 'up', []])
    // The radio button is deselected for a moment, but the page stays, so the controller selects
    // it again.
    button('tabSecond').selected = false
    expect(selected()).toEqual(['isSecond', 'tabSecond'])
  })

  it('the page has turned when the click listeners run', () => {
    const seen: string[] = []
    for (const name of ['toThird', 'isSecond', 'tabFirst']) {
      button(name).onClick(() => seen.push(tab.selectedPage))
      tap(name)
    }
    expect(seen).toEqual(['third', 'second', 'first'])
  })

  it('a check button that is switched off turns to the first other page; without its link it only toggles', () => {
    tap('isSecond')
    // The second tap leaves page '1' for the first id that differs, '0', which is 'first'.
    tap('isSecond')
    expect(tab.selectedPage).toBe('first')
    button('isSecond').link(null)
    tap('isSecond')
    expect([button('isSecond').selected, tab.selectedPage]).toEqual([true, 'first'])
  })
})

describe('look', () => {
  it('goes down with the press and back up after a release elsewhere', () => {
    const id = input.press(50, 50)
    expect(lookOf('common')).toBe('down')
    // The pointer is now off the button, but the look stays 'down' as long as the button is
    // pressed. The press captured the touch, so the release out here still reaches it.
    input.move(id, 50, 300)
    expect(lookOf('common')).toBe('down')
    input.release(id)
    expect(lookOf('common')).toBe('up')
    input.hover(50, 50)
    expect(lookOf('common')).toBe('over')
  })

  it('of a grayed button is that of a disabled one, but it clicks; a disabled one takes no touch', () => {
    let clicks = 0
    button('common').onClick(() => clicks++)
    button('common').grayed = true
    expect(lookOf('common')).toBe('disabled')
    button('radio').grayed = true
    expect([button('common').fuiGray, button('radio').fuiGray], 'only one without such a page loses its colours').toEqual([false, true])
    tap('common')
    expect([clicks, lookOf('common')]).toEqual([1, 'disabled'])
    button('common').enabled = false
    tap('common')
    expect(clicks).toBe(1)
    button('common').enabled = true
    // Enabling takes away the disabled look even though `grayed` was set by hand before. Whether
    // 'up' or 'over' follows is left open.
    expect(lookOf('common')).not.toBe('disabled')
  })

  it('of a button that was hidden under the mouse is fresh when it comes back', () => {
    input.hover(50, 50)
    button('common').visible = false
    // The mouse leaves while the button is hidden. If the button still counted as hovered, it
    // would come back as 'over'.
    input.hover(50, 300)
    button('common').visible = true
    expect(lookOf('common')).toBe('up')
  })
})

it('the title is the text of the child of that name', () => {
  const common = button('common')
  expect([common.title, common.text, common.getChild('title')?.text]).toEqual(['Go', 'Go', 'Go'])
  common.titleColor = '#ff0000'
  expect(common.getChild('title')?.color).toMatchObject({ r: 255, g: 0, b: 0 })
})
