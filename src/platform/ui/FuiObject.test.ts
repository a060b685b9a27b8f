/*
 * Checks how UI objects map their own coordinates to the screen, how events reach their listeners,
 * how graying passes from parent to child, and what disposal leaves behind. Each test builds its
 * own small tree and reads results back through the objects themselves. The placement tests hang
 * theirs below `layer()`, so that a position set on an object is also its screen position. The
 * event tests collect calls in a `heard` array and compare its order and length, so a surplus call
 * fails them just as a missing one does.
 */
import { describe, expect, it, vi } from 'vitest'
import { current } from '#platform/engine/current'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiObject } from '#platform/ui/FuiObject'

type Point = [x: number, y: number]

/**
 * Rounds to three decimals, because `toEqual` compares numbers exactly and turning or scaling can
 * leave tiny floating-point errors.
 */
function pointOf({ x, y }: { x: number; y: number }): Point {
  return [Math.round(x * 1000) / 1000, Math.round(y * 1000) / 1000]
}

/** A layer with its top left corner on the screen's, as the root has. */
function layer(): FuiComponent {
  const top = new FuiComponent()
  top.y = -720
  return top
}

describe('place', () => {
  // An object of 100 × 50 at 200, 100, twice as large: corners on the screen.
  const cases: [name: string, pivot: [number, number, boolean], from: Point, to: Point][] = [
    ['without pivot', [0, 0, false], [200, 100], [400, 200]],
    ['about its centre', [0.5, 0.5, false], [150, 75], [350, 175]],
    ['with the centre as anchor', [0.5, 0.5, true], [100, 50], [300, 150]],
  ]
  // Doubling 100 × 50 about the centre keeps 250, 125 in place, so the corners go to 150, 75 and
  // 350, 175. As an anchor, the pivot itself lies at 200, 100, which gives 100, 50 and 300, 150.
  it.each(cases)('scales %s', (_, [pivotX, pivotY, asAnchor], from, to) => {
    const object = layer().addChild(new FuiComponent())
    const child = object.addChild(new FuiObject())
    child.setPosition(50, 25)
    object.setSize(100, 50)
    object.setPosition(200, 100)
    object.setPivot(pivotX, pivotY, asAnchor)
    object.setScale(2, 2)
    expect([object.x, object.y, object.width, object.height]).toEqual([200, 100, 100, 50])
    expect([pointOf(object.localToGlobal()), pointOf(object.localToGlobal(100, 50))]).toEqual([from, to])
    // The child sits at 50, 25, the middle of the object, so it must land halfway between the two
    // corners.
    expect(pointOf(child.localToGlobal())).toEqual([(from[0] + to[0]) / 2, (from[1] + to[1]) / 2])
    expect(pointOf(object.globalToLocal(...to))).toEqual([100, 50])
  })

  it('turns clockwise, y downward', () => {
    const object = layer().addChild(new FuiObject())
    object.setPosition(300, 200)
    object.rotation = 90
    expect(pointOf(object.localToGlobal(10, 0))).toEqual([300, 210])
  })

  it('shifts only what is drawn', () => {
    const object = layer().addChild(new FuiObject())
    object.fuiSetShift(-500, 0)
    // Written while the shift is in force: `x` reads back as 40, but the object is drawn at 40 -
    // 500 = -460.
    object.x = 40
    expect([object.x, object.localToGlobal().x]).toEqual([40, -460])
    object.fuiSetShift(0, 0)
    expect(object.localToGlobal().x).toBe(40)
  })
})

describe('events', () => {
  it('tells of a new size from the inside out', () => {
    const heard: string[] = []
    class Told extends FuiComponent {
      override onSizeChanged(): void {
        heard.push(`hook ${this.name}`)
      }
    }
    const parent = new Told()
    const [child, beside, target] = ['child', 'beside', 'target'].map((name) => {
      const object = new Told()
      object.name = name
      return object
    })
    // This relation is made before the child's, yet the child hears first: the order follows
    // nesting, not registration.
    parent.addChild(beside).addRelation(target, 'size')
    parent.addChild(target).addChild(child).addRelation(target, 'size')
    target.on(FuiEvents.SIZE_CHANGED, () => heard.push('event'))
    target.setSize(10, -10)
    // The height of -10 was already raised to 0, so this call changes nothing and must not notify
    // again.
    target.setSize(10, 0)
    expect(heard).toEqual(['hook child', 'hook beside', 'hook target', 'event'])
    expect(target.height).toBe(0)
  })

  it('bubbles to the top; each listener keeps an event of its own', () => {
    const parent = new FuiComponent()
    const middle = parent.addChild(new FuiComponent())
    const child = middle.addChild(new FuiObject())
    const heard: { sender: FuiObject; initiator: FuiObject; detail: unknown }[] = []
    for (const object of [child, middle, parent]) object.on(FuiEvents.ITEM_CLICK, (event) => heard.push(event))
    child.emitUp(FuiEvents.ITEM_CLICK, 7)
    // Compared only after the event has passed all three objects. One event object changed on the
    // way would show the last sender three times.
    expect(heard.map(({ sender, initiator, detail }) => [sender, initiator, detail])).toEqual([child, middle, parent].map((sender) => [sender, child, 7]))

    // The listener stops its own copy, and that must still keep the event from the parent, so
    // `heard` stays at 3.
    middle.once(FuiEvents.LINK, (event) => event.stopPropagation())
    parent.on(FuiEvents.LINK, () => heard.push(parent as never))
    child.emitUp(FuiEvents.LINK)
    expect(heard).toHaveLength(3)
  })

  it('shares program events with its node and keeps its own apart', () => {
    const object = new FuiObject()
    const heard: string[] = []
    object.on('ON_ANI_PLAY_COMPLETE', () => heard.push('object'))
    object.node.on('ON_ANI_PLAY_COMPLETE', () => heard.push('node'))
    object.node.emit('ON_ANI_PLAY_COMPLETE')
    object.on(FuiEvents.CLICK, () => heard.push('click'))
    // A click is a UI event, which the object keeps on its own emitter, so sending it through the
    // node reaches nobody.
    object.node.emit(FuiEvents.CLICK)
    expect(heard).toEqual(['object', 'node'])
  })
})

describe('look', () => {
  it('hands gray down and leaves the flags of the children alone', () => {
    const parent = new FuiComponent()
    const child = parent.addChild(new FuiObject())
    parent.grayed = true
    expect([child.fuiGray, child.grayed, child.enabled]).toEqual([true, false, true])
    parent.removeChild(child)
    expect(child.fuiGray).toBe(false)
    // Disabling sets the child's own `grayed`, so it stays gray even below a parent that no longer
    // is.
    child.enabled = false
    parent.grayed = false
    parent.addChild(child)
    expect([child.fuiGray, child.touchable]).toEqual([true, false])
  })
})

describe('dispose', () => {
  it('is harmless twice, inside an own event and before further calls', () => {
    const parent = new FuiComponent()
    const object = parent.addChild(new FuiComponent())
    let destroyed = 0
    class Counting extends FuiObject {
      protected override onDestroy(): void {
        destroyed++
      }
    }
    const child = object.addChild(new Counting())
    const listener = () => object.dispose()
    object.on(FuiEvents.TOUCH_END, listener)
    // The listener disposes the object while its event is still being sent; the direct call that
    // follows must do nothing, so `destroyed` stays at 1.
    object.emitUp(FuiEvents.TOUCH_END)
    object.dispose()
    object.text = 'x'
    object.off(FuiEvents.TOUCH_END, listener)
    object.setPosition(3, 4)
    expect([object.isDisposed, object.node.isValid, child.isDisposed, parent.numChildren, destroyed]).toEqual([true, false, true, 0, 1])
    expect(pointOf(object.localToGlobal(1, 1))).toEqual([4, 5])
  })

  it('goes on when a child breaks', () => {
    const report = vi.spyOn(current, 'report').mockImplementation(() => {})
    const parent = new FuiComponent()
    const first = parent.addChild(new FuiObject())
    // Replaces `dispose` on this one child. Its error must be reported once and stop neither its
    // sibling's disposal nor the parent's.
    parent.addChild(new FuiObject()).dispose = () => {
      throw new Error('broken')
    }
    parent.dispose()
    expect([parent.isDisposed, first.isDisposed, report.mock.calls.length]).toEqual([true, true, 1])
    // `current` is shared, so the spy would otherwise go on swallowing reports.
    report.mockRestore()
  })
})
