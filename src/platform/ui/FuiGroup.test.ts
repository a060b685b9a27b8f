/*
 * Checks how a group and its members act on each other: the group takes its box from the members
 * or sets them in a row, and passes its moves, visibility and opacity on to them. Each test builds
 * a fresh set through `grouped`, changes the group or a member and reads the results back. Where a
 * change only requests a layout, `ensureSize` has to come before the result is read.
 */
import { describe, expect, it } from 'vitest'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiGroup } from '#platform/ui/FuiGroup'
import { FuiObject } from '#platform/ui/FuiObject'

/** Three members of 50, 60 and 70 × 20, with room between them. */
function grouped(): { parent: FuiComponent; group: FuiGroup; members: FuiObject[] } {
  const parent = new FuiComponent()
  parent.setSize(800, 400)
  const members = [50, 60, 70].map((width, i) => {
    const member = parent.addChild(new FuiObject())
    member.setSize(width, 20)
    // x becomes 100, 200 and 300, y 30, 31 and 32, so the box around them is 300 + 70 − 100 = 270
    // wide and 32 + 20 − 30 = 22 high.
    member.setPosition(100 + i * 100, 30 + i)
    return member
  })
  const group = parent.addChild(new FuiGroup())
  // The members join in another order than they are drawn.
  for (const member of [...members].reverse()) member.group = group
  group.ensureSize()
  return { parent, group, members }
}

const xs = (members: FuiObject[]) => members.map((member) => member.x)

describe('groups', () => {
  it('lie around their members and move them', () => {
    const { parent, group, members } = grouped()
    expect([group.x, group.y, group.width, group.height]).toEqual([100, 30, 270, 22])
    group.setPosition(110, 0)
    expect(members.map((member) => [member.x, member.y])).toEqual([
      [110, 0],
      [210, 1],
      [310, 2],
    ])
    members[2].x = 400
    group.ensureSize()
    expect([group.x, group.width]).toEqual([110, 360])

    // A box that merely follows its members pushes them nowhere.
    group.addRelation(parent, 'right-right')
    // The right edge goes from 470 to 500. The relation would shift the group for this growth, but
    // `fuiFollowPlace` is ignored while it fits itself to its members.
    members[2].width += 30
    group.ensureSize()
    expect([xs(members), group.width]).toEqual([[110, 210, 400], 390])
  })

  it('hide and fade their members, whose own state stays', () => {
    const { group, members } = grouped()
    const [first, second] = members
    first.visible = false
    second.alpha = 0.5
    group.visible = false
    group.alpha = 0.5
    expect(members.map((member) => member.node.active)).toEqual([false, false, false])
    group.visible = true
    expect(members.map((member) => member.node.active)).toEqual([false, true, true])
    // Both alphas multiply: 0.5 × 0.5 × 255.
    expect([second.alpha, second.node.opacity]).toEqual([0.5, 255 / 4])
    second.group = null
    expect(second.node.opacity).toBe(255 / 2)
  })

  it('set their members in a row, in the order of the children', () => {
    const { parent, group, members } = grouped()
    group.layout = 'row'
    group.columnGap = 10
    group.ensureSize()
    // 50 + 10 + 60 + 10 + 70 = 200, laid out from the group's left edge at 100.
    expect([xs(members), group.width]).toEqual([[100, 160, 230], 200])

    members[1].visible = false
    parent.ensureSize()
    expect(xs(members)).toEqual([100, 160, 230])
    group.skipHidden = true
    parent.ensureSize()
    expect([members[0].x, members[2].x, group.width]).toEqual([100, 160, 130])

    // Adding a child again puts it last among the children, so the row now begins with the third
    // member, and this one follows at 100 + 70 + 10.
    parent.addChild(members[0])
    parent.ensureSize()
    expect([members[2].x, members[0].x]).toEqual([100, 180])
  })

  it('keep to the right while they grow', () => {
    const { parent, group, members } = grouped()
    group.layout = 'row'
    group.ensureSize()
    group.addRelation(parent, 'right-right')
    members[0].width += 40
    group.ensureSize()
    // The row grows from 180 to 220 with its right edge held, so its left edge goes from 100 to 60
    // before the members are placed.
    expect(xs(members)).toEqual([60, 150, 210])
    parent.width += 100
    expect(xs(members)).toEqual([160, 250, 310])
  })

  it('let their members go when they are disposed', () => {
    const { group, members } = grouped()
    group.visible = false
    group.dispose()
    expect(members.map((member) => [member.group, member.node.active])).toEqual(members.map(() => [null, true]))
  })
})
