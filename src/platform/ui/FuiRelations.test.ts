/*
 * Checks how an object moves and grows with the target it is related to. The cases start from the
 * same parent with two children, add relations to one child, change the target and compare the
 * resulting box. Relations go in before the change because they pass on differences: adding one
 * moves nothing.
 */
import { describe, expect, it } from 'vitest'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiObject } from '#platform/ui/FuiObject'
import type { RelationKind } from '#platform/ui/FuiRelations'

type Box = [x: number, y: number, width: number, height: number]

function place<T extends FuiObject>(object: T, [x, y, width, height]: Box): T {
  object.setSize(width, height)
  object.setPosition(x, y)
  return object
}

function boxOf(object: FuiObject): Box {
  return [object.x, object.y, object.width, object.height]
}

function family(): { parent: FuiComponent; mine: FuiObject; sibling: FuiObject } {
  const parent = place(new FuiComponent(), [50, 50, 400, 200])
  const mine = parent.addChild(place(new FuiObject(), [100, 40, 200, 100]))
  const sibling = parent.addChild(place(new FuiObject(), [10, 10, 100, 50]))
  return { parent, mine, sibling }
}

describe('relations', () => {
  // The parent grows from 400 × 200 to 500 × 300 and moves, which its children must not follow.
  const toParent: [kinds: RelationKind[], percent: boolean, box: Box][] = [
    [['size'], false, [100, 40, 300, 200]],
    [['width'], false, [100, 40, 300, 100]],
    [['right-right', 'bottom-bottom'], false, [200, 140, 200, 100]],
    [['center-center', 'middle-middle'], false, [150, 90, 200, 100]],
    [['left-left', 'top-top'], false, [100, 40, 200, 100]],
    [['width', 'right-right'], false, [100, 40, 300, 100]],
    [['size'], true, [100, 40, 250, 150]],
    [['left-left', 'top-top'], true, [125, 60, 200, 100]],
    [['right-right'], true, [175, 40, 200, 100]],
  ]
  // By ratio, a point is scaled from the parent's left edge: the right edge at 300 goes to 300 ×
  // 500 / 400 = 375, so x is 175.
  it.each(toParent)('%j to the parent, by ratio: %s', (kinds, percent, box) => {
    const { parent, mine } = family()
    for (const kind of kinds) mine.addRelation(parent, kind, percent)
    parent.setSize(500, 300)
    parent.setPosition(0, 0)
    expect(boxOf(mine)).toEqual(box)
  })

  // The sibling moves by 5, 5 and grows from 100 × 50 to 120 × 50.
  const toSibling: [kind: RelationKind, x: number][] = [
    ['left-left', 105],
    ['left-center', 115],
    ['left-right', 125],
  ]
  // The move gives 5, and the growth of 20 counts by the target's edge: 'left-center' adds 5 + 0.5
  // × 20 = 15 to x.
  it.each(toSibling)('%s to a sibling counts its moves too', (kind, x) => {
    const { mine, sibling } = family()
    mine.addRelation(sibling, kind)
    sibling.setPosition(15, 15)
    sibling.width = 120
    expect(boxOf(mine)).toEqual([x, 40, 200, 100])
  })

  it('keeps the related edge in place when the object itself grows', () => {
    const { parent, mine } = family()
    mine.addRelation(parent, 'right-right')
    mine.addRelation(parent, 'middle-middle')
    mine.setSize(220, 120)
    expect(boxOf(mine)).toEqual([80, 30, 220, 120])

    const knob = parent.addChild(new FuiObject())
    // With the pivot as anchor, x is the centre. The right edge stays at 320, so a width of 60
    // puts the centre at 290.
    knob.setPivot(0.5, 0.5, true)
    place(knob, [300, 100, 40, 40])
    knob.addRelation(parent, 'right-right')
    knob.width = 60
    expect([knob.x, knob.fuiLeft + knob.width]).toEqual([290, 320])
  })

  it('keeps the distance when the parent has had no room for the object in between', () => {
    const { parent, mine } = family()
    mine.addRelation(parent, 'size')
    // The object lacks 100, then 200, then 50 while its width stays 0. Growing the parent by 300
    // first pays back those 50, which leaves 250.
    for (const width of [100, 0, 150]) parent.width = width
    expect(mine.width).toBe(0)
    parent.width = 450
    expect(mine.width).toBe(250)
  })

  it('ends in a ring, and what code wrote stands', () => {
    const { mine, sibling } = family()
    mine.addRelation(sibling, 'size')
    sibling.addRelation(mine, 'size')
    // The sibling takes over the 30, but its own change doesn't come back, because `mine` is still
    // telling its followers.
    mine.width = 230
    expect([mine.width, sibling.width]).toEqual([230, 130])
    sibling.width = 120
    expect([mine.width, sibling.width]).toEqual([220, 120])
  })

  it('is gone with its target, and after clearing', () => {
    const { parent, mine, sibling } = family()
    mine.addRelation(sibling, 'left-right')
    sibling.dispose()
    sibling.width = 500
    expect(mine.x).toBe(100)

    mine.addRelation(parent, 'size')
    mine.clearRelations()
    parent.setSize(1000, 1000)
    expect(boxOf(mine)).toEqual([100, 40, 200, 100])
  })
})
