/*
 * Opens combo boxes by simulated taps and checks the popup list, the chosen item and the messages
 * sent. Each test starts with a new box from `open`, which also resets `told`; both are shared by
 * the whole file. Only a pick from the list may add to `told`, while choices made by code must
 * leave it empty.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { FuiComboBox } from '#platform/ui/FuiComboBox'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { ComponentData, ObjectData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'

const ports = headlessPorts()
const { input } = ports

const looks: ComponentData['controllers'] = [
  {
    name: 'button',
    pages: [
      ['0', 'up'],
      ['1', 'down'],
    ],
  },
]
/**
 * Box and Typed differ only in the title, which decides whether a press there opens the list.
 */
const box = (title: ObjectData): ComponentData => ({
  kind: 'component',
  as: 'comboBox',
  size: [200, 50],
  options: { dropdown: 'ui://Combo/Dropdown' },
  controllers: looks,
  children: [title],
})

let combo: FuiComboBox
let told: string[]

function open(item: string): void {
  combo?.dispose()
  combo = FuiRoot.inst.addChild(FuiPackage.create<FuiComboBox>('Combo', item) as FuiComboBox)
  combo.items = ['Fire', 'Water', 'Wood']
  combo.values = ['f', 'wa', 'wo']
  told = []
  // Notes the state at the moment of the message, so 'closed' proves that the popup is gone before
  // listeners run.
  combo.on(FuiEvents.STATUS_CHANGED, () => told.push(`${combo.selectedIndex} ${combo.value} ${combo.title} ${combo.dropdown?.parent ? 'open' : 'closed'}`))
}

const look = () => combo.getController('button')?.selectedPage

beforeAll(() => {
  registerScene('combos', () => {})
  app.boot(ports, 'combos')
  ports.clock.frame()
  FuiRoot.create()
  // The list is 20 smaller than the dropdown in both directions, and this difference stays when
  // either is resized.
  addTestPackage('Combo', {
    Row: { kind: 'component', as: 'button', size: [180, 40], options: { mode: 'radio' }, children: [{ is: 'text', name: 'title', at: [0, 0] }] },
    Dropdown: {
      kind: 'component',
      size: [100, 220],
      children: [
        { is: 'list', name: 'list', at: [10, 10], size: [80, 200], set: { defaultItem: 'ui://Combo/Row' }, scroll: { axis: 'y' }, relations: [['size']] },
      ],
    },
    Box: box({ is: 'text', name: 'title', at: [0, 0] }),
    Typed: box({ is: 'inputText', name: 'title', at: [0, 0], size: [100, 50] }),
  })
})

beforeEach(() => {
  ports.clock.advance(6000)
  open('Box')
})

it('a press opens the list under the box, a pick closes it and is told', () => {
  input.tap(150, 25)
  const { dropdown, list } = combo
  expect([dropdown?.x, dropdown?.y, dropdown?.width, look()]).toEqual([0, 50, 200, 'down'])
  expect(list?.children.map((row) => [row.name, row.text])).toEqual([
    ['f', 'Fire'],
    ['wa', 'Water'],
    ['wo', 'Wood'],
  ])
  // The box is 50 high, the list starts 10 lower, and 60 is the middle of the second row, which
  // spans 40 to 80.
  input.tap(50, 50 + 10 + 60)
  expect(told).toEqual(['1 wa Water closed'])
  expect(look()).toBe('up')
  input.tap(150, 25)
  // Each opening clears the selection in the list, so the same row can be picked again.
  expect(list?.selectedIndex).toBe(-1)
})

it('a press on the box of an open list closes it for good', () => {
  const seen: boolean[] = []
  for (let i = 0; i < 3; i++) {
    input.tap(150, 25)
    // The press that closes the popup must not open it again at once, hence false for the second
    // tap.
    seen.push(combo.dropdown?.parent !== null)
  }
  expect(seen).toEqual([true, false, true])
})

it('the list is as high as its rows, up to the number that may be seen', () => {
  combo.visibleItemCount = 2
  input.tap(150, 25)
  // Two rows of 40 make 80, and the dropdown adds its 20.
  expect([combo.list?.height, combo.dropdown?.height]).toEqual([80, 100])
  FuiRoot.inst.hidePopup()
  combo.visibleItemCount = 10
  // The new array matters here: the list is filled and measured again only after the items or
  // icons have changed, not for a new `visibleItemCount` alone.
  combo.items = ['Fire', 'Water', 'Wood', 'Metal']
  input.tap(150, 25)
  expect([combo.list?.numChildren, combo.list?.height, combo.dropdown?.height]).toEqual([4, 160, 180])
})

it('code chooses by index or value and tells nobody', () => {
  const seen: unknown[] = []
  const note = () => seen.push([combo.selectedIndex, combo.value, combo.title])
  combo.value = 'wo'
  note()
  combo.selectedIndex = 0
  note()
  // Index 0 still exists, so the title is refreshed, while `value` stays 'f' because `values` is
  // untouched.
  combo.items = ['Earth']
  note()
  combo.value = 'unknown'
  note()
  expect(seen).toEqual([
    [2, 'wo', 'Wood'],
    [0, 'f', 'Fire'],
    [0, 'f', 'Earth'],
    [-1, '', ''],
  ])
  expect(told).toEqual([])
})

it('a title that is an input is typed into; the rest of the box opens the list', () => {
  open('Typed')
  // The input covers only the left 100 of 200, so x 50 hits it and x 150 hits the box beside it.
  input.tap(50, 25)
  expect([combo.dropdown?.parent, ports.edit.focused]).toEqual([null, true])
  input.type('Ether')
  expect(combo.title).toBe('Ether')
  input.tap(150, 25)
  expect(combo.dropdown?.parent).toBe(FuiRoot.inst)
})
