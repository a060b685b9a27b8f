/*
 * Checks how writes to a red dot turn into controller pages, how dots compete for places in an
 * area, and how the finger moves, fades and finds its spot. Time is moved on with clock.advance
 * instead of waiting. The clock and the tables are set up once for all tests.
 */
import { beforeAll, describe, expect, it } from 'vitest'
import { RedDotType } from '#common/define/Enums'
import { startUi } from '#framework/ui/testing'
import { setTables } from '#models/testing'
import type { HeadlessPorts } from '#platform/headless/index'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { FingerTip } from '#widgets/marks/FingerTip'
import { RedDotCom } from '#widgets/marks/RedDotCom'

let clock: HeadlessPorts['clock']

beforeAll(async () => {
  clock = (await startUi()).clock
  // Rows 1 to 3 share area 1 with the priorities 1, 2 and 2, and index 1 of the limit list gives
  // them two places. Area 7 of row 4 has no entry there.
  const redDot = [1, 2, 2].map((priority, i) => ({ id: i + 1, areaType: 1, priority }))
  setTables({ comm: [{ id: 'redDotLimit', list: [0, 2] }], redDot: [...redDot, { id: 4, areaType: 7, priority: 1 }] })
})

const form = (dot: RedDotCom) => dot.getController('type')?.selectedIndex

describe('a red dot', () => {
  const { NONE, EXCLAM, TEXT } = RedDotType
  it.each<[Partial<RedDotCom>[], [form: RedDotType, title: string, width: number]]>([
    [[{ num: 0 }], [NONE, '0', 1]],
    [[{ num: 1 }], [EXCLAM, '1', 1]],
    [[{ num: 99 }], [TEXT, '99', 2]],
    [[{ num: 100 }], [TEXT, '99+', 3]],
    [
      [{ type: TEXT }, { num: 1 }],
      [TEXT, '1', 0],
    ],
    [
      [{ num: 1 }, { num: 2 }],
      [TEXT, '2', 1],
    ],
    [
      [{ num: 5 }, { type: NONE }, { num: 5 }],
      [TEXT, '5', 1],
    ],
    [
      [{ num: 5 }, { text: '新' }],
      [TEXT, '新', 2],
    ],
    [
      [{ text: '新' }, { text: '' }],
      [NONE, '', 0],
    ],
    [
      [{ redDotId: 404 }, { num: 2 }],
      [TEXT, '2', 1],
    ],
  ])('shows %j at once', (writes, shown) => {
    // Object.assign runs the setters in the order written, so each case is a history: writing 5
    // again after type NONE must bring the number back.
    const dot = Object.assign(RedDotCom.create(), ...writes)
    expect([form(dot), dot.title, dot.getController('txtLen')?.selectedIndex]).toEqual(shown)
  })

  it('with a table row is shown only while its area has a free place', () => {
    const dots = [3, 2, 1, 4].map((redDotId) => Object.assign(RedDotCom.create(), { redDotId, num: 3 }))
    const [third, second, first] = dots
    const shownAfter = (ms: number) => {
      clock.advance(ms)
      return dots.filter((dot) => !dot.isDisposed && form(dot)).map((dot) => dot.redDotId)
    }
    // Nothing appears within 90 ms. By 120 ms row 1 has a place through its priority, and row 3
    // beats row 2 because it was created earlier.
    expect(shownAfter(90)).toEqual([])
    // Of equal priorities the first one is shown. An area without a limit shows none.
    expect(shownAfter(30)).toEqual([3, 1])
    first.num = 0
    expect(shownAfter(120)).toEqual([3, 2])
    first.num = 1
    third.dispose()
    expect(shownAfter(120)).toEqual([2, 1])
    expect([form(second), form(first)]).toEqual([TEXT, EXCLAM])
  })
})

it('a finger that gets a new target moves on from its current place; it fades out before it is disposed', () => {
  const finger = FingerTip.create(FuiRoot.inst, 0, 50)
  const arrived: string[] = []
  finger.moveTo(1000, 50, 1, () => arrived.push('far'))
  clock.advance(500)
  const { x } = finger
  expect(Math.abs(x - 500)).toBeLessThan(40)
  // The finger is about halfway through its one-second move. The new move keeps that x and adds
  // 100 to y, and the callback of the dropped move must not run.
  finger.moveBy(0, 100, undefined, () => arrived.push('below'))
  clock.advance(700)
  expect([finger.x, finger.y, arrived, finger.touchable]).toEqual([x, 150, ['below'], false])
  finger.remove()
  expect(finger.isDisposed).toBe(false)
  clock.advance(300)
  expect(finger.isDisposed).toBe(true)
})

it('the hand stands at the right edge of its target, and farther inside where it would be cut, but never beyond the middle', () => {
  const frame = new FuiComponent()
  const button = frame.addChild(new FuiComponent())
  button.setSize(200, 80)
  const spotIn = (width: number, height: number, isShown = true) => {
    if (isShown) FuiRoot.inst.addChild(frame)
    else frame.removeFromParent()
    frame.setSize(width, height)
    const { x, y } = FingerTip.on(button)
    return [x, y].map(Math.round)
  }
  expect(spotIn(200, 80)).toEqual([188, 40])
  expect(spotIn(200, 80, false)).toEqual([132, 10])
  frame.clipChildren = true
  // Near an edge the hand keeps 68 from the right and 70 from the bottom: 210 - 68 = 142, 90 - 70
  // = 20. In the small frame 120 - 68 = 52 would pass the middle, so x stays at 100.
  expect([spotIn(210, 90), spotIn(120, 30), spotIn(400, 400)]).toEqual([
    [142, 20],
    [100, 0],
    [188, 40],
  ])
  frame.dispose()
})
