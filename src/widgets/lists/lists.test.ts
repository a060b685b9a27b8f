/*
 * Runs the two list widgets on a headless platform, where input is injected and time only moves
 * when a test advances the clock. The focus list is built from small packages registered once, the
 * scroll list directly in code, and both are added to the shared UI root, which is reset after
 * each test. The focus list tests mostly compare the recorded sequence of selected indexes, the
 * scroll list tests compare row positions and offsets.
 */
import { afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { ItemData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'
import { MyScrollList } from '#widgets/lists/MyScrollList'
import { SpotLightList } from '#widgets/lists/SpotLightList'

const ports = headlessPorts()
const { clock, input } = ports

/**
 * Moves in 40 steps with a frame after each, then gives the strip a second to snap before the
 * caller checks it.
 */
function drag(x: number, y: number, dx: number, dy: number): void {
  const id = input.press(x, y)
  for (let step = 1; step <= 40; step++) {
    input.move(id, x + (dx * step) / 40, y + (dy * step) / 40)
    clock.frame()
  }
  input.release(id)
  clock.advance(1000)
}

/**
 * Five cards of 100 fill the 500 of the view, so the focus is at child 2 and an item count below 5
 * needs fillers.
 */
function strip(axis: 'x' | 'y', inertia = false): ItemData {
  const size: [number, number] = axis === 'x' ? [500, 100] : [100, 500]
  const set = { layout: axis === 'x' ? 'row' : 'column', defaultItem: 'ui://strips/card' }
  return { kind: 'component', size, children: [{ is: 'list', name: 'list', at: [0, 0], size, scroll: inertia ? { axis } : { axis, inertia: false }, set }] }
}

beforeAll(() => {
  registerScene('lists', () => {})
  app.boot(ports, 'lists')
  clock.frame()
  FuiRoot.create()
  addTestPackage('strips', { card: { kind: 'component', size: [100, 100], children: [] }, x: strip('x'), y: strip('y'), loose: strip('x', true) })
})

afterEach(() => {
  FuiRoot.inst.removeChildren(0, -1, true)
  // The root is shared and one test switches its touches off, so they are restored even if that
  // test fails.
  FuiRoot.inst.touchable = true
})

describe('the focus list', () => {
  class Strip extends SpotLightList {
    readonly stops: number[] = []
    protected override lerpScale = false

    override onSelectedIndexChange(index: number): void {
      this.stops.push(index)
    }
  }

  // The jump to item 0 is itself reported, which is why the expected stops begin with 0.
  function show(count: number, axis = 'x'): Strip {
    const shown = FuiRoot.inst.addChild(FuiPackage.create('strips', axis, Strip)!)
    shown.numItems = count
    shown.scrollToView(0)
    clock.frame()
    return shown
  }

  it.each(['x', 'y'])('moves a clicked item to the focus, also across the end of the list, along %s', (axis) => {
    const { list, stops } = show(8, axis)
    const tapSlot = (slot: number) => (axis === 'x' ? input.tap(50 + 100 * slot, 50) : input.tap(50, 50 + 100 * slot))
    for (const slot of [2, 0, 4, 4, 1]) {
      tapSlot(slot)
      clock.advance(500)
      // Touches are ignored during the animation.
      if (slot !== 2) tapSlot(3)
      clock.advance(600)
    }
    // With 8 items, slot 0 is two before item 0, which gives 6; slot 4 is two further each time,
    // giving 0 and then 2; slot 1 is one back, giving 1.
    expect([stops, list.childIndexToItemIndex(2)]).toEqual([[0, 6, 0, 2, 1], 1])
    expect(list.children.map(({ alpha }) => Math.round(alpha * 3))).toEqual([1, 2, 3, 2, 1])
  })

  it.each([
    [8, [0, 4, 0]],
    [3, [0, 2, 0]],
    [1, [0]],
  ])('with %i items stops at %j when it is dragged four items to the left and back', (count, expected) => {
    const { stops, list } = show(count)
    drag(470, 50, -420, 0)
    drag(30, 50, 420, 0)
    expect([stops, list.numChildren]).toEqual([expected, 5])
  })

  it('with one filler stays on its first item when it is dragged beyond it', () => {
    const { stops } = show(4)
    drag(30, 50, 60, 0)
    expect(stops.at(-1)).toBe(0)
  })

  it('shrinks and fades the items beside the focus and bends the strip, and does not coast', () => {
    class Arc extends SpotLightList {
      protected override offset = 10
    }
    const arc = FuiRoot.inst.addChild(FuiPackage.create('strips', 'loose', Arc)!)
    const { list } = arc
    arc.numItems = 8
    const looks = () => list.children.map(({ scaleX, scaleY, alpha, y }) => [scaleX, scaleY, Math.round(alpha * 3), y])
    drag(250, 50, -100, 0)
    const beside = [0.75, 0.75, 2, 10]
    const outside = [0.5, 0.5, 1, 30]
    // Beside the focus the distance is 100: scale 1 - 100/400 = 0.75 and shift (100/50 - 1) * 10 =
    // 10. At the focus the shift is -10.
    expect([looks(), list.scrollPane?.inertia]).toEqual([[outside, beside, [1, 1, 3, -10], beside, outside], false])
  })

  it('reports a clicked item at once, can jump during its animation, and also reports an item that is already at the focus', () => {
    const shown = show(8)
    input.tap(450, 50)
    clock.advance(50)
    shown.scrollToView(0)
    shown.scrollToView(0)
    clock.advance(2000)
    // The second jump scrolls nothing but still reports 0. Item 0 at child 2 means that item 6
    // comes first, hence 600.
    expect([shown.stops, shown.list.touchable, shown.list.scrollPane?.posX]).toEqual([[0, 2, 0, 0], true, 600])
  })
})

describe('the scroll list', () => {
  function show(heights: number[]) {
    const list = FuiRoot.inst.addChild(new MyScrollList())
    const provider = vi.fn(() => new FuiComponent())
    list.setVisibleSize(200, 100)
    // Without a provider the count is ignored, so it stays 0.
    list.numItems = 9
    expect(list.numItems).toBe(0)
    list.itemProvider = provider
    list.itemRenderer = (index, item) => item.setSize(200, heights[index] ?? 10)
    list.numItems = heights.length
    return { list, provider }
  }

  it('places its visible rows one below another, also after a change, and reuses rows', () => {
    const { list, provider } = show([40, 50, 60])
    const layout = () => [...list.itemList.map(({ y }) => y), list.contentHeight]
    list.rowSpacing = -50
    // Row 1 starts at 40 - 50 = -10 and ends at 40, row 2 again starts at -10 and ends at 50.
    expect(layout()).toEqual([0, -10, -10, 50])
    list.itemList[0].visible = false
    // Hiding a row doesn't lay out the list; the layout deferred by the last fill does it in this
    // frame.
    clock.frame()
    expect(layout().slice(1)).toEqual([-50, -50, 10])
    const rows = [...list.itemList]
    list.numItems = 0
    list.numItems = 4
    // Three rows come back from the spare ones and only the fourth is created.
    expect(provider).toHaveBeenCalledTimes(4)
    list.numItems = 1
    list.dispose()
    // Runs the layout that is still pending after the disposal, which must do nothing.
    clock.frame()
    expect([rows.every((row) => row.isDisposed), list.contentHeight]).toEqual([true, 0])
  })

  it('can be dragged while the UI ignores touches, and does not scroll beyond its rows', () => {
    const { list } = show([80, 80, 80, 80])
    const { scrollView } = list
    const ended = vi.fn()
    FuiRoot.inst.touchable = false
    list.itemList[0].node.on('touch-end', ended)
    clock.frame()
    drag(50, 70, 0, -40)
    // The second row starts at 80 and the offset is 30, so it is at 50. The row still gets its
    // touch end although the list scrolled.
    expect([Math.round(scrollView.scrollOffset.y), Math.round(list.itemList[1].localToGlobal().y), ended.mock.calls.length]).toEqual([30, 50, 1])
    drag(50, 20, 0, 400)
    expect(scrollView.scrollOffset.y).toBe(0)
    scrollView.scrollToBottom()
    list.numItems = 4
    // Filling again keeps the offset at its maximum, 320 - 100 = 220.
    expect(scrollView.scrollOffset.y).toBe(220)
    list.numItems = 2
    clock.frame()
    // Two rows are 160 high, so the offset shrinks to 60 and the second row is at 80 - 60 = 20.
    expect(list.itemList[1].localToGlobal().y).toBe(20)
  })
})
