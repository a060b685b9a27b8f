/*
 * Exercises lists in a headless app: a helper builds a list from a small test package, the tests
 * set counts, scroll and tap through a hand-driven clock and input, then compare row data and
 * places with sums based on rows of 100 by 50. One boot serves the whole run, so the root, the
 * clock, the class bindings, the common pool and the count of made cells carry over from test to
 * test. That is why tests dispose their lists and clear the common pool where its size matters.
 * Lists stay at the root's origin, so tap points and global positions read as places in the list.
 */
import { beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { countTimers } from '#platform/engine/time'
import { headlessPorts } from '#platform/headless/index'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiObjectPool } from '#platform/ui/FuiObjectPool'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { ListLayout } from '#platform/ui/placeRows'
import { addTestPackage } from '#platform/ui/testing'

const ports = headlessPorts()
const { clock, input } = ports
const ROW = 'ui://Rows/Row'

/** Rows made by code count here. */
class Cell extends FuiButton {
  /**
   * Rises through the whole run, so a test notes the value first and checks the difference.
   */
  static made = 0
  constructor() {
    super()
    Cell.made++
  }
}

interface Options {
  layout?: ListLayout
  size?: [number, number]
  virtual?: boolean | 'loop'
  gap?: number
}

function open({ layout = 'column', size = [100, 200], virtual = false, gap = 0 }: Options = {}): FuiList {
  // Column and flowRow grow downwards and need the item that scrolls along y; row, flowColumn and
  // page grow sideways and need the one that scrolls along x.
  const list = FuiPackage.create<FuiList>('Rows', layout === 'column' || layout === 'flowRow' ? 'Down' : 'Across') as FuiList
  FuiRoot.inst.addChild(list)
  list.setSize(size[0], size[1])
  list.layout = layout
  list.lineGap = list.columnGap = gap
  list.defaultItem = ROW
  // The index kept in data is what itemsOf reads back, so a test can tell which item a reused row
  // shows at the moment.
  list.itemRenderer = (index, row: FuiComponent) => {
    row.data = index
  }
  if (virtual) list.setVirtual(virtual === 'loop')
  return list
}

const itemsOf = (list: FuiList) => list.children.map((row) => row.data)
const placesOf = (list: FuiList) => list.children.map((row) => [row.x, row.y])

beforeAll(() => {
  registerScene('lists', () => {})
  app.boot(ports, 'lists')
  clock.frame()
  FuiRoot.create()
  addTestPackage('Rows', {
    Row: {
      kind: 'component',
      size: [100, 50],
      as: 'button',
      options: { mode: 'radio' },
      children: [{ is: 'graph', name: 'inner', at: [0, 0], size: [20, 20] }],
    },
    Check: { kind: 'component', size: [100, 50], as: 'button', options: { mode: 'check' }, children: [] },
    Other: { kind: 'component', size: [100, 50], children: [] },
    Down: { kind: 'component', size: [100, 200], as: 'list', scroll: { axis: 'y' }, children: [] },
    Across: { kind: 'component', size: [100, 200], as: 'list', scroll: { axis: 'x' }, children: [] },
  })
  // From here on rows of this address are built as Cell, which is what makes Cell.made count them.
  FuiPackage.bindItem(ROW, Cell)
})

// Otherwise the first tap on a new list would be the second half of a double tap on the old one.
beforeEach(() => clock.advance(6000))

describe('layouts', () => {
  // Each case holds layout, list size, the places in view and the content size. With five rows and
  // gaps of 10, a column is 5 * 50 + 4 * 10 = 290 high and a row 5 * 100 + 4 * 10 = 540 wide. A
  // page of 210 by 110 holds four rows, so the fifth opens a second page and the content becomes 2
  // * 210 = 420 wide.
  const cases: [ListLayout, [number, number], number[][], [number, number]][] = [
    [
      'column',
      [100, 200],
      [
        [0, 0],
        [0, 60],
        [0, 120],
        [0, 180],
      ],
      [100, 290],
    ],
    [
      'row',
      [400, 50],
      [
        [0, 0],
        [110, 0],
        [220, 0],
        [330, 0],
      ],
      [540, 50],
    ],
    [
      'flowRow',
      [210, 170],
      [
        [0, 0],
        [110, 0],
        [0, 60],
        [110, 60],
        [0, 120],
      ],
      [210, 170],
    ],
    [
      'flowColumn',
      [210, 110],
      [
        [0, 0],
        [0, 60],
        [110, 0],
        [110, 60],
      ],
      [320, 110],
    ],
    [
      'page',
      [210, 110],
      [
        [0, 0],
        [110, 0],
        [0, 60],
        [110, 60],
      ],
      [420, 110],
    ],
  ]
  it.each(cases)('%s: plain and virtual rows stand at the same places', (layout, size, places, content) => {
    for (const virtual of [false, true]) {
      const list = open({ layout, size, virtual, gap: 10 })
      list.numItems = 5
      list.ensureSize()
      expect(placesOf(list).slice(0, places.length)).toEqual(places)
      // A virtual list holds just the rows in view, for a column those at 0, 60, 120 and 180 in a
      // height of 200; the plain one keeps five children.
      expect(list.numChildren).toBe(virtual ? places.length : 5)
      expect([list.scrollPane?.contentWidth, list.scrollPane?.contentHeight]).toEqual(content)
      list.dispose()
    }
  })

  it('the rows stand in the middle while there is room, hidden ones take none', () => {
    const list = open({ size: [300, 200] })
    list.align = 'center'
    list.verticalAlign = 'middle'
    list.numItems = 3
    list.children[1].visible = false
    list.ensureSize()
    // Two visible rows take 100 of the height of 200, so they start at 50; across, (300 - 100) / 2
    // = 100. The hidden row would otherwise push the last one down to 125.
    expect([placesOf(list)[0], placesOf(list)[2]]).toEqual([
      [100, 50],
      [100, 100],
    ])
    list.dispose()
  })

  it('a column that becomes a line leaves no row below it', () => {
    const list = open()
    list.numItems = 2
    list.ensureSize()
    list.layout = 'row'
    list.ensureSize()
    // The list is still 100 wide, so the second row stands outside the view but on the same line.
    expect(placesOf(list)).toEqual([
      [0, 0],
      [100, 0],
    ])
    list.dispose()
  })

  it('fits its own length to its rows', () => {
    for (const virtual of [false, true]) {
      const list = open({ virtual, gap: 10 })
      list.numItems = 8
      list.resizeToFit()
      // Eight rows and seven gaps make 8 * 50 + 7 * 10 = 470. At that height the virtual list has
      // its eight rows in view and so must have built them too.
      expect([list.height, list.numChildren]).toEqual([470, 8])
      list.resizeToFit(2)
      // A first argument limits the rows that count: 2 * 50 + 10 = 110. With zero rows, as in the
      // next call, the second argument is the least length.
      expect(list.height).toBe(110)
      list.resizeToFit(0, 30)
      expect(list.height).toBe(30)
      list.dispose()
    }
  })
})

describe('plain lists', () => {
  it('render with every count, and take rows back from the pool', () => {
    const list = open()
    let renders = 0
    list.itemRenderer = () => renders++
    list.numItems = 5
    list.numItems = 5
    // Setting the same count again renders the five rows once more, so code can refresh a list by
    // assigning its count.
    expect(renders).toBe(10)
    const rows = [...list.children]
    list.numItems = 0
    list.numItems = 5
    expect(renders).toBe(15)
    // Compared as sets, because the rows must be the same objects but may come back in another
    // order.
    expect(new Set(list.children)).toEqual(new Set(rows))
    list.dispose()
  })

  it('without a default item, or disposed, change nothing', () => {
    const list = open()
    list.numItems = 2
    list.defaultItem = ''
    list.numItems = 4
    expect(list.numChildren).toBe(2)
    // The default item is put back so that the last check depends on the disposal alone.
    list.defaultItem = ROW
    list.dispose()
    list.numItems = 4
    expect(list.numChildren).toBe(0)
  })
})

describe('virtual lists', () => {
  it('have the rendered row in the next statement, also off the stage', () => {
    const list = open({ virtual: true })
    list.removeFromParent()
    list.numItems = 100
    list.scrollToView(80)
    expect(list.itemAt(80)?.data).toBe(80)
    // Row 80 ends at 81 * 50 = 4050, and scrolling just far enough puts that at the lower edge of
    // the 200 high view: position 3850, first row 77. With true as third argument, as below, the
    // row goes to the upper edge instead.
    expect([itemsOf(list), list.scrollPane?.posY]).toEqual([[77, 78, 79, 80], 81 * 50 - 200])
    list.scrollToView(20, false, true)
    expect([itemsOf(list), list.firstInView]).toEqual([[20, 21, 22, 23], 20])
    expect(list.itemAt(80)).toBe(null)
    list.dispose()
  })

  it('build a row when it comes into view and render no other one by that', () => {
    const list = open({ virtual: true })
    const rendered: number[] = []
    const made = Cell.made
    list.numItems = 100
    const rows = new Set(list.children)
    // Replaced after the first four rows are rendered, so the array records just what scrolling
    // adds.
    list.itemRenderer = (index) => rendered.push(index)
    for (let y = 0; y <= 200; y += 10) (list.scrollPane as NonNullable<typeof list.scrollPane>).posY = y
    expect(rendered).toEqual([4, 5, 6, 7])
    expect(list.numChildren).toBe(4)
    // Between two whole positions five rows are partly in view, for example 0 to 4 at position 10,
    // so a fifth object is needed; after that, rows that leave serve those that enter.
    expect(Cell.made - made).toBeLessThanOrEqual(5)
    expect([...list.children].filter((row) => rows.has(row)).length).toBeGreaterThan(2)
    list.dispose()
  })

  it('rest on whole rows after a snap', () => {
    const list = open({ virtual: true })
    const pane = list.scrollPane as NonNullable<typeof list.scrollPane>
    list.numItems = 100
    pane.snapToItem = true
    const id = input.press(50, 150)
    for (const y of [140, 110, 77]) {
      clock.frame()
      input.move(id, 50, y)
    }
    input.release(id)
    clock.advance(3000)
    // A rest in the middle of a row would leave a remainder and show five rows. On a whole row the
    // position divided by 50 is the first item.
    expect([pane.posY % 50, itemsOf(list)[0], list.numChildren]).toEqual([0, pane.posY / 50, 4])
    list.dispose()
  })

  it.each([false, true])('fill a list that is larger than drawn: one column or line is stretched, several columns get company (virtual: %s)', (virtual) => {
    // The drawn size is set by hand to the size the list opens with; the later, larger width or
    // height is what the rows have to fill.
    const column = Object.assign(open({ virtual }), { drawnWidth: 100 })
    column.numItems = 3
    column.width = 160
    column.ensureSize()
    expect(column.children.map(({ width }) => width)).toEqual([160, 160, 160])

    const line = Object.assign(open({ layout: 'row', size: [300, 50], virtual }), { drawnHeight: 50 })
    line.numItems = 3
    line.height = 80
    line.ensureSize()
    expect(line.children.map(({ height }) => height)).toEqual([80, 80, 80])
    line.dispose()

    const grid = Object.assign(open({ layout: 'flowRow', size: [210, 200], gap: 10, virtual }), { drawnWidth: 210 })
    grid.numItems = 4
    grid.ensureSize()
    expect(grid.children[2].x).toBe(0)
    grid.width = 300
    grid.ensureSize()
    // Three columns with gaps need 320, more than the 300 there are, yet the third row must end at
    // the right edge and the fourth begin a new line. The local x of 100 is a row's right edge, so
    // any scaling is included in the global value.
    expect([grid.children[2].localToGlobal(100).x, grid.children[3].x]).toEqual([expect.closeTo(300), 0])
    // Two lines that just fit aren't enlarged, or the second would be cut off.
    grid.fuiSetMargins(0, 5, 0, 5)
    // Margins of 5 above and below leave 110, exactly 2 * 50 + 10. The width of 240 would allow
    // more than the 210 used, but the fourth row must keep its corner at 210 and 5 + 110 = 115.
    grid.setSize(240, 120)
    grid.ensureSize()
    expect(grid.children[3].localToGlobal(100, 50)).toEqual({ x: 210, y: 115 })
    column.dispose()
    grid.dispose()
  })

  it('keep what is in view when rows above it turn out larger, and still reach both ends', () => {
    const list = open({ virtual: true })
    const pane = list.scrollPane as NonNullable<typeof list.scrollPane>
    list.itemRenderer = (index, row: FuiComponent) => {
      row.data = index
      // Heights run 50, 70, 90 and repeat, so a row's real height isn't known until it is
      // rendered.
      row.height = 50 + (index % 3) * 20
    }
    list.numItems = 30
    list.scrollToView(20, false, true)
    const top = () => list.itemAt(20)?.localToGlobal().y
    expect(top()).toBe(0)
    pane.fuiRoll(-30)
    // Row 19 is 70 high, not 50. Rolling back by 30 must still move row 20 by exactly 30, so the
    // 20 extra may not show as a jump.
    expect([top(), itemsOf(list)[0]]).toEqual([30, 19])
    pane.scrollToBottom()
    // Row 29 is 90 high, since 29 % 3 is 2, and its lower edge must meet the end of the view at
    // 200.
    expect([pane.atBottom, list.children[list.numChildren - 1].localToGlobal(0, 0).y + 90]).toEqual([true, 200])
    pane.scrollToTop()
    expect([pane.posY, itemsOf(list)[0], list.children[0].y]).toEqual([0, 0, 0])
    list.itemAt(0)?.setSize(100, 100)
    list.ensureSize()
    expect(list.itemAt(1)?.y).toBe(100)
    list.dispose()
  })

  it('never reuse rows of another kind', () => {
    const list = open({ virtual: true })
    list.numItems = 10
    list.defaultItem = 'ui://Rows/Other'
    // Assigning the count again renders the list with the new default item; the four rows in view
    // must then come from that item and not from the old ones.
    list.numItems = 10
    expect(list.children.map((row) => row.packageItem?.name)).toEqual(['Other', 'Other', 'Other', 'Other'])
    list.dispose()
  })
})

describe('a list that gets shorter', () => {
  it.each([false, true])('by its own renderer (virtual: %s) renders no row that has gone', (virtual) => {
    const list = open({ virtual })
    const rendered: number[] = []
    list.itemRenderer = (index, row: FuiObject) => {
      row.data = index
      rendered.push(index)
      // Shortens the list from inside its first render. The check for 10 stops the nested render
      // from doing it again, and the outer one must not go on to row 2.
      if (list.numItems === 10) list.numItems = 2
    }
    list.numItems = 10
    expect([itemsOf(list), Math.max(...rendered)]).toEqual([[0, 1], 1])
    list.dispose()
  })

  it.each([false, true])('by a renderer that closes it (virtual: %s) renders nothing more', (virtual) => {
    const list = open({ virtual })
    const rendered: number[] = []
    list.itemRenderer = (index) => {
      rendered.push(index)
      list.dispose()
    }
    list.numItems = 10
    // The renderer disposes the list at row 0, so the loop that called it has to stop before row
    // 1.
    expect(rendered).toEqual([0])
  })

  it.each([false, true])('on its way to a row (virtual: %s) comes to rest at its new end', (virtual) => {
    const list = open({ virtual })
    list.numItems = 40
    list.scrollToView(30, true, true)
    clock.advance(100)
    list.numItems = 10
    clock.advance(2000)
    // The scroll was heading for row 30, which no longer exists; the new end is 10 * 50 less the
    // view of 200, that is 300.
    expect(list.scrollPane?.posY).toBe(10 * 50 - 200)
    list.dispose()
  })
})

describe('loops', () => {
  it('turn without a gap and read within one round', () => {
    const list = open({ layout: 'row', size: [500, 50], virtual: 'loop' })
    const pane = list.scrollPane as NonNullable<typeof list.scrollPane>
    list.numItems = 5
    const before = [itemsOf(list), placesOf(list)]
    // Five items of 100 make a round of 500, so three whole rounds further the same rows must
    // stand at the same places.
    pane.posX += 3 * 500
    expect([itemsOf(list), placesOf(list)]).toEqual(before)
    pane.posX = -50
    // -50 reads as 450 in the round. Item 4 then shows at both ends, half of it each time, which
    // takes six children for five items.
    expect([pane.posX, itemsOf(list)]).toEqual([450, [4, 0, 1, 2, 3, 4]])
    expect(list.children.map((row) => row.localToGlobal(0, 0).x)).toEqual([-50, 50, 150, 250, 350, 450])
    // Of the two children showing item 4, the item index leads to the first, while both child
    // indexes lead back to the item.
    expect([list.itemIndexToChildIndex(4), list.childIndexToItemIndex(5), list.apexIndex]).toEqual([0, 4, 2])
    list.scrollToView(4, false, true)
    expect(itemsOf(list)).toEqual([4, 0, 1, 2, 3])
    list.scrollToView(1, true, true)
    clock.advance(100)
    // From 400 the near way to item 1 is forward over the seam at 500, not back through 300. It
    // ends at 600, which reads as 100.
    expect(pane.posX).toBeGreaterThan(400)
    clock.advance(1000)
    expect([pane.posX, itemsOf(list)[0]]).toEqual([100, 1])
    list.dispose()
  })

  it('stay in view under a resting finger when a round gets shorter', () => {
    const list = open({ virtual: 'loop' })
    list.numItems = 30
    list.scrollToView(25)
    const finger = input.press(50, 150)
    for (const y of [140, 130]) input.move(finger, 50, y)
    list.numItems = 10
    // The round shrinks from 1500 to 500 while the finger is down, so the position has to change
    // by whole rows: the first one still starts 10 above the view.
    expect(list.children[0].localToGlobal(0, 0).y).toBeCloseTo(-10)
    input.release(finger)
    list.dispose()
  })

  it('keep the place across that code gives a row while it scrolls', () => {
    const list = open({ layout: 'row', size: [300, 50], virtual: 'loop' })
    list.on(FuiEvents.SCROLL, () => {
      for (const row of list.children) row.y = 7
    })
    list.numItems = 8
    ;(list.scrollPane as NonNullable<typeof list.scrollPane>).posX = 130
    clock.advance(50)
    // A line sets x while it scrolls and must leave the y from the listener alone; at 130 four
    // rows are in view.
    expect(list.children.map((row) => row.y)).toEqual([7, 7, 7, 7])
    list.dispose()
  })

  it('with fewer real items than slots let a finger no farther than these', () => {
    const list = open({ layout: 'row', size: [500, 50], virtual: 'loop' })
    const pane = list.scrollPane as NonNullable<typeof list.scrollPane>
    list.numItems = 5
    pane.inertia = false
    pane.snapToItem = true
    // Items 0 to 2 may stand in the middle, which shows item 2 now.
    Object.assign(pane, { _spotOffset: 200, _norm: 500, _boundsMin: 5, _boundsMax: 195, _maxSensitive: 100 })
    const swipe = (way: number) => {
      const id = input.press(250, 25)
      for (let i = 1; i <= 20; i++) input.move(id, 250 + (way * i) / 20, 25)
      input.release(id)
      clock.advance(1000)
      return list.childIndexToItemIndex(list.apexIndex)
    }
    // The swipes build on each other. The first would pass item 2 but is held there, the second
    // goes back two items to 0, the third is held at 0, and the last moves on to 1.
    expect([swipe(-240), swipe(210), swipe(240), swipe(-120)]).toEqual([2, 0, 0, 1])
    list.dispose()
  })
})

describe('selection', () => {
  it('comes before the click is told, and only a tap tells it', () => {
    const list = open()
    const heard: unknown[] = []
    list.onItemClick((row, event) => heard.push(row.data, list.selectedIndex, event.detail === row))
    // Added after the other listener and called after it, hence the last 1 in the expected list.
    list.on(FuiEvents.ITEM_CLICK, (event) => heard.push(event.detail.data))
    list.numItems = 4
    list.ensureSize()
    list.selectedIndex = 3
    // Selecting by code changes the index but tells no listener.
    expect([list.selectedIndex, heard]).toEqual([3, []])
    input.tap(50, 75)
    expect(heard).toEqual([1, 1, true, 1])
    expect(list.children.map((row) => (row as FuiButton).selected)).toEqual([false, true, false, false])
    list.selectedIndex = 9
    // An index past the last row clears the selection instead of keeping the old one.
    expect(list.selectedIndex).toBe(-1)
    list.dispose()
  })

  it('a click stopped inside the row reaches neither selection nor list', () => {
    const list = open()
    const heard: string[] = []
    list.onItemClick(() => heard.push('item'))
    list.onClick(() => heard.push('list'))
    list.numItems = 2
    list.ensureSize()
    ;(list.children[0] as FuiComponent).getChild('inner')?.onClick((event) => event.stopPropagation())
    input.tap(10, 10)
    expect([heard, list.selectedIndex]).toEqual([[], -1])
    list.dispose()
  })

  it('a listener can keep the tap from what lies around the list', () => {
    const list = open()
    const heard: string[] = []
    list.onItemClick((_row, event) => {
      heard.push('row')
      event.stopPropagation()
    })
    list.onClick(() => heard.push('list'))
    list.numItems = 2
    input.tap(10, 10)
    expect(heard).toEqual(['row'])
    list.dispose()
  })

  it('in a virtual list returns with the item', () => {
    const list = open({ virtual: true })
    list.selectionMode = 'multiple'
    list.numItems = 50
    input.tap(50, 25)
    input.tap(50, 75)
    input.tap(50, 75)
    const on = () => list.children.map((row) => (row as FuiButton).selected)
    expect(on()).toEqual([true, false, false, false])
    list.scrollToView(30)
    expect(on()).toEqual([false, false, false, false])
    list.scrollToView(0)
    expect([on(), list.selectedIndex]).toEqual([[true, false, false, false], 0])
    list.dispose()
  })

  it.each(['single', 'multiple'] as const)('is left to rows that tick themselves (%s)', (mode) => {
    const list = open()
    list.defaultItem = 'ui://Rows/Check'
    list.selectionMode = mode
    list.numItems = 3
    for (const row of list.children as FuiButton[]) row.changeStateOnClick = true
    list.ensureSize()
    for (const y of [25, 75, 125, 75]) input.tap(50, y)
    expect(list.children.map((row) => (row as FuiButton).selected)).toEqual([true, false, true])
    list.dispose()
  })

  it('at the begin of a touch, also for rows that come later', () => {
    const list = open()
    list.numItems = 1
    list.selectedOnTouchStart()
    list.numItems = 2
    list.ensureSize()
    const id = input.press(50, 75)
    expect(list.selectedIndex).toBe(1)
    input.release(id)
    list.selectedOnCLICK()
    const second = input.press(50, 25)
    expect(list.selectedIndex).toBe(1)
    input.release(second)
    expect(list.selectedIndex).toBe(0)
    list.dispose()
  })
})

describe('pools', () => {
  const { common } = FuiObjectPool

  it('give the oldest first, as it was left', () => {
    common.clear()
    const pool = new FuiObjectPool()
    const [a, b, c] = [1, 2, 3].map((data) => Object.assign(pool.getObject(ROW) as FuiObject, { data }))
    pool.returnObject(a)
    common.returnObject(b)
    pool.returnObject(c)
    expect([pool.getObject(ROW), pool.getObject(ROW), pool.getObject(ROW)]).toEqual([b, a, c])
    expect([a.data, pool.getObject('ui://Rows/none')]).toEqual([1, null])
  })

  it('drop what is disposed, and what another class has replaced', () => {
    const old = FuiPackage.createFromUrl('ui://Rows/Other') as FuiObject
    common.returnObject(old)
    class Newer extends FuiButton {}
    FuiPackage.bindItem('ui://Rows/Other', Newer)
    const now = common.getObject('ui://Rows/Other') as FuiObject
    expect([now instanceof Newer, old.isDisposed]).toEqual([true, true])
    common.returnObject(now)
    now.dispose()
    expect([common.objNum('ui://Rows/Other'), common.getObject('ui://Rows/Other') === now]).toEqual([0, false])
  })

  it('take over the rows of a list that closes', () => {
    common.clear()
    const list = open()
    list.numItems = 6
    list.numItems = 4
    list.removeChildrenToCommPool(0, 100)
    expect([list.numChildren, common.objNum(ROW)]).toEqual([0, 6])
    list.dispose()
    expect(common.objNum(ROW)).toBe(6)
  })

  it('are filled between frames, and the list with them', () => {
    common.clear()
    const list = open()
    const made = Cell.made
    const counts: number[] = []
    const timers = countTimers()
    list.asyncNumItems(3, 5, () => counts.push(list.numItems))
    list.asyncNumItems(4, 5, () => counts.push(-1))
    expect([list.numItems, countTimers()]).toEqual([0, timers + 1])
    clock.advance(200)
    expect([Cell.made - made, counts, countTimers()]).toEqual([6, [4], timers])
    list.asyncNumItems(2, 5, () => counts.push(list.numItems))
    expect(counts).toEqual([4, 2])
    list.dispose()
  })

  it('stop filling for a list that is gone', () => {
    common.clear()
    const list = open()
    list.asyncNumItems(3, 5, () => expect.unreachable())
    list.dispose()
    clock.advance(100)
    expect(common.objNum(ROW)).toBe(0)
  })

  it('preload up to one more than asked for', () => {
    common.clear()
    common.preloadItem(ROW, 3)
    clock.advance(100)
    expect(common.objNum(ROW)).toBe(4)
    const timers = countTimers()
    common.preloadItem(ROW, 3)
    expect(countTimers()).toBe(timers)
  })
})
