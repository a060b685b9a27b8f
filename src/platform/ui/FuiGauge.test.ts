/*
 * Checks progress bars and sliders end to end on a headless platform. The set-up registers a
 * package of small gauges; each test then creates fresh ones on the UI root, writes their members
 * and reads back the bar's length, the title and the value. The clock and the input of the same
 * ports that booted the app drive tweens and touches, so time passes only when a test advances it.
 */
import { beforeAll, describe, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiImage } from '#platform/ui/FuiImage'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { FuiSlider } from '#platform/ui/FuiSlider'
import type { ComponentData, ObjectData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'

const ports = headlessPorts()
const { clock, input } = ports

/** The bar is 200 long, 10 from either end. */
function gauge(as: 'progressBar' | 'slider', more: ObjectData[] = [], bar: Partial<ObjectData> = {}): ComponentData {
  // `bar` is spread last, so a gauge can replace the name, place and size. The bar leaves 220 -
  // 200 = 20 of the gauge's width free, which the resize test relies on.
  const children: ObjectData[] = [{ is: 'image', name: 'bar', at: [10, 10], size: [200, 20], ...bar }, { is: 'text', name: 'title', at: [0, 0] }, ...more]
  return { kind: 'component', as, size: [220, 40], children }
}

/**
 * Members are written through the setters one by one, in the order of the literal. A value may
 * come before its limits, as in `{ value: 3, max: 4 }`, because the gauge stores it unclamped.
 */
function make<T extends FuiComponent>(name: string, members: Partial<T> = {}): T {
  return Object.assign(FuiRoot.inst.addChild(FuiPackage.create<T>('Gauges', name) as T), members)
}

beforeAll(() => {
  registerScene('gauges', () => {})
  app.boot(ports, 'gauges')
  clock.frame()
  FuiRoot.create()
  // The grip's centre, 200 + 20 / 2 = 210, lies on the right end of the full bar, and the relation
  // keeps it on that end as the bar shrinks.
  const grip: ObjectData = { is: 'graph', name: 'grip', at: [200, 10], size: [20, 20], relations: [['center-right', 'bar']] }
  addTestPackage('Gauges', {
    Progress: gauge('progressBar'),
    Upright: gauge('progressBar', [], { name: 'bar_v', at: [10, 5], size: [20, 30] }),
    Pie: gauge('progressBar', [], { set: { fill: ['radial'] } }),
    Slider: gauge('slider', [grip]),
  })
})

describe('a progress bar', () => {
  // Lengths are 200 × fraction: 150 between 100 and 300 gives 0.25, so 50. 0.29 × 100 is slightly
  // below 29 in floating point and must still read 29%, while 99.9 must not read 100%. An empty
  // range counts as fraction 0.
  const cases: [members: Partial<FuiProgressBar>, length: number, title: string][] = [
    [{ value: 25 }, 50, '25%'],
    [{ value: 3, max: 4, titleType: 'valueAndMax' }, 150, '3/4'],
    [{ max: 1, value: 0.29 }, 58, '29%'],
    [{ min: 100, max: 300, value: 150, titleType: 'value' }, 50, '150'],
    [{ value: 99.9 }, 199.8, '99%'],
    [{ value: 120, titleType: 'max' }, 200, '100'],
    [{ min: 5, max: 5, value: 5 }, 0, '0%'],
  ]
  it.each(cases)('%j', (members, length, title) => {
    const progress = make<FuiProgressBar>('Progress', members)
    expect(progress.getChild('bar')?.width).toBeCloseTo(length)
    expect(progress.text).toBe(title)
    // The value stays as written even where the bar is capped: 120 of 100 fills the bar but still
    // reads 120.
    expect(progress.value).toBe(members.value)
  })

  // The upright bar is 30 of 40 high, so half is 15. A pie changes its fill and keeps its width.
  // At 420 wide the full bar is 420 - 20 = 400, and half of it 200.
  it('fills upward bars, pies and its own new size', () => {
    expect(make<FuiProgressBar>('Upright', { value: 50 }).getChild('bar_v')?.height).toBe(15)
    const pie = make<FuiProgressBar>('Pie', { value: 50 }).getChild<FuiImage>('bar')
    expect([pie?.fillAmount, pie?.width]).toEqual([0.5, 200])
    const wide = make<FuiProgressBar>('Progress', { value: 50 })
    wide.width = 420
    expect(wide.getChild('bar')?.width).toBe(200)
  })

  // The limits at half time are wide, so the easing may change. The last advance goes past the end
  // of the second tween, which would show if it were still running.
  it('moves to a value in time, unless code sets another one', () => {
    const progress = make<FuiProgressBar>('Progress')
    progress.tweenValue(80, 1)
    clock.advance(500)
    expect(progress.value).toBeGreaterThan(20)
    expect(progress.value).toBeLessThan(60)
    clock.advance(600)
    expect(progress.value).toBe(80)
    progress.tweenValue(0, 1)
    clock.advance(100)
    progress.value = 70
    clock.advance(1000)
    expect(progress.value).toBe(70)
  })
})

describe('a slider', () => {
  interface Case {
    members?: Partial<FuiSlider>
    /** x of the press and of the moves after it; the grip's centre stands at 10 + 2 × value. */
    way: number[]
    value: number
    changes: number
  }
  // A press on the bar sets (x - 10) / 2: 60 gives 25. A drag counts the distance instead: from
  // 105 to 125 is 20, so 50 becomes 60. With whole numbers and a maximum of 4, 90 gives 1.6,
  // rounded to 2. In reverse, x is measured from 210: 50 gives 80.
  const cases: [name: string, Case][] = [
    ['jumps to a press on its bar', { way: [60], value: 25, changes: 1 }],
    ['goes on from there with the finger', { way: [60, 90], value: 40, changes: 2 }],
    ['is dragged by its grip without a jump', { members: { value: 50 }, way: [105, 125], value: 60, changes: 1 }],
    ['ends at its ends', { members: { value: 50 }, way: [110, 500, -300], value: 0, changes: 2 }],
    ['takes whole numbers', { members: { wholeNumbers: true, max: 4 }, way: [90], value: 2, changes: 1 }],
    ['stands still for a press', { members: { changeOnClick: false, value: 50 }, way: [30], value: 50, changes: 0 }],
    ['but not for a drag', { members: { changeOnClick: false, value: 50 }, way: [30, 50], value: 60, changes: 1 }],
    ['runs backwards', { members: { reverse: true, value: 25 }, way: [30, 50], value: 80, changes: 2 }],
  ]
  it.each(cases)('%s', (_, { members, way, value, changes }) => {
    const slider = make<FuiSlider>('Slider', members)
    // A reversed bar keeps its right end at 210 and moves its left one, at 25 to 10 + 200 - 50 =
    // 160. The grip, 20 wide, is centred there by hand.
    if (members?.reverse) slider.getChild('grip')?.setPosition(150, 10)
    let told = 0
    let released = 0
    slider.on(FuiEvents.STATUS_CHANGED, () => told++)
    slider.getChild('grip')?.on(FuiEvents.TOUCH_END, () => released++)
    clock.advance(600)
    const id = input.press(way[0], 20)
    for (const x of way.slice(1)) input.move(id, x, 20)
    input.release(id)
    expect(slider.value).toBeCloseTo(value)
    // The grip must get exactly one touch end, also when the press was on the bar away from it.
    expect([told, released]).toEqual([changes, 1])
  })

  // The press at 84 gives 37, which the listener rounds to 40. Its own write must not send the
  // event again, and the release must not bring back the finger's value over the 35 set by code.
  it('keeps what a listener makes of the value, in the same moment or later', () => {
    const slider = make<FuiSlider>('Slider')
    let told = 0
    slider.on(FuiEvents.STATUS_CHANGED, () => {
      told++
      slider.value = Math.round(slider.value / 10) * 10
    })
    const id = input.press(84, 20)
    expect(slider.value).toBe(40)
    slider.value = 35
    input.release(id)
    expect([slider.value, slider.getChild('bar')?.width, told]).toEqual([35, 70, 1])
  })
})
