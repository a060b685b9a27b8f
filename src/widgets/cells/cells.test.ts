/*
 * Checks cells and their tips in a started client, with real table rows, pictures and touches. The
 * first group follows one cell through several items, then the badge for days and the ways a press
 * opens the tips. The second group reads the texts of the panel, checks the geometry of placeTips
 * as a pure function, and shows the panel through its manager. The client and the manager are
 * shared, so a test that opens tips must also see them closed.
 */
import { beforeAll, describe, expect, it, vi } from 'vitest'
import type { StartedClient } from '#app/testing'
import { startClient } from '#app/testing'
import { DAY_SECONDS } from '#common/durations'
import { ServerTime } from '#common/ServerTime'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { find } from '#framework/ui/testing'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { assets } from '#platform/engine/assets/assets'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import type { ItemBox } from '#widgets/cells/ItemBox'
import type { ItemTips } from '#widgets/cells/ItemTips'
import { ItemTipsMgr, placeTips } from '#widgets/cells/ItemTipsMgr'
import type { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { itemInfo, pageOf, widget } from '#widgets/testing'

const tipsMgr = ItemTipsMgr.getInstance()
let client: StartedClient
beforeAll(async () => {
  client = await startClient()
})

/**
 * The copy inherits from the table's row, so the changes hide its values without altering the row
 * that other tests read.
 */
const row = (id: number, changes: object = {}): ItemTypeData => Object.assign(Object.create(ItemConfig.inst.getTypeData(id)), changes)
/**
 * In seconds, as endTime expects; the server's time is in ms.
 */
const inDays = (days: number) => ServerTime.instance.getTimeStamp() / 1000 + days * DAY_SECONDS
/**
 * The loader is the first child of the named container.
 */
const loaderIn = (cell: FuiComponent, name: string) => find<FuiComponent>(cell, name).getChildAt<ImageLoaderCom>(0)!

function shows(cell: FuiComponent, name: string, path: string): Promise<void> {
  // Undefined until the bundle has the picture. The check below tests for that first, because two
  // missing pictures would otherwise count as equal.
  const rect = () => assets.getBundle('itemIcon')?.get(path, SpriteFrame)?.rect
  return client.tester.until(() => !!rect() && loaderIn(cell, name).sprite.spriteFrame?.rect === rect())
}

describe('a cell', () => {
  it('shows equipment with its shape and a ring of experience, and removes both for the next item', async () => {
    const box = widget<ItemBox>('ItemBox')
    const cell = box.itemBaseBox
    box.initView(itemInfo(4103, { rid: 'a', misc: { feedExp: 103 } }))
    // Must follow initView, which hides the mark for worn equipment. The rid "a" is the one given
    // to the item above.
    box.setEquipUseState(['a'])
    await shows(cell, 'equipCom', 'equip_2_3')
    await shows(cell, 'equipExpBar', 'hexagonProgress')
    await shows(box, 'typeCom', 'type_2')
    const mark = cell.children.find((child) => child.packageItem?.name === 'ItemEquipedPic')
    // The share is cut to whole hundredths, so 103 points give 0.25 if 100 * 103 / need is at
    // least 25 and below 26. The minus sign makes the ring run clockwise.
    expect([loaderIn(cell, 'equipExpBar').sprite.fillRange, cell.numTxt.visible, mark?.visible]).toEqual([-0.25, false, true])
    box.initView(itemInfo(4105))
    // A full ring, which showRing also gives when the table asks for no experience at a level.
    expect(loaderIn(cell, 'equipExpBar').sprite.fillRange).toBe(-1)

    // An endTime of 1 is one second after the epoch, so the item has long run out.
    box.initView(itemInfo(21, { amount: 2, endTime: 1 }))
    await shows(cell, 'itemIcon', 'bookLow_2')
    await shows(box, 'typeCom', 'type_expire')
    // The mark is the object found earlier: it is hidden for the next item, not removed.
    expect([pageOf(cell, 'itemType'), cell.numTxt.text, cell.numTxt.visible, mark?.visible]).toEqual([0, '2', true, false])

    box.initView(null)
    // Without a row the quality falls back to 0, so an empty cell still has a ground.
    await shows(cell, 'itemBgCom', 'quality_0')
    expect(loaderIn(cell, 'itemIcon').curTexture).toBeNull()
  })

  it.each<[string, object, number | undefined, [days: string, urgent: number] | null]>([
    ['days that it grants', {}, undefined, ['7', 0]],
    ['few days left', { misc: { vanishDay: 9 } }, 2.5, ['3', 1]],
    ['many days left', { misc: { vanishDay: 9 } }, 5.5, ['7', 0]],
    ['many days left and none granted', { misc: { vanishDay: 9 }, exData: null }, 5.5, null],
    ['an item that has run out', { misc: { vanishDay: 9 } }, -1, null],
    ['a date that has passed', { exData: { roleList: [{ date: '2001~1~1' }] } }, undefined, null],
  ])('shows %s', (_what, changes, daysLeft, expected) => {
    // Half days show the limit of setDay: 2.5 days are rounded up to 3 and count as urgent, while
    // 5.5 are past the limit of 5, so the 7 days granted are shown, or no badge if none are
    // granted.
    const cell = widget<ItemBaseBox>('ItemBaseBox')
    // An undefined daysLeft stays undefined and gives the item no end time.
    cell.initView(itemInfo(5102, { itemTypeData: row(5102, changes), endTime: daysLeft && inDays(daysLeft) }))
    cell.setDay()
    // A hidden badge counts as none, since setDay may hide it instead of never creating it.
    const badge = cell.children.find((child) => child.packageItem?.name === 'DayCom' && child.visible) as FuiComponent | undefined
    expect(badge ? [find(badge, 'dayTxt').text, pageOf(badge, 'bgC')] : null).toEqual(expected)
  })

  it.each([
    ['at the first touch', 0, 100, 0, { tips: true, taps: 1 }],
    ['not for a short tap, if a long press is required', 500, 300, 0, { tips: false, taps: 1 }],
    ['at a long press, which does not count as a tap', 500, 600, 0, { tips: true, taps: 0 }],
    ['not if the finger moves', 500, 600, 20, { tips: false, taps: 1 }],
  ])('opens its tips %s', async (_when, delay, ms, move, expected) => {
    // The delay just switches the long press on; the time itself is HOLD_MS in TipsPress. So a
    // press of 300 ms is too short and one of 600 ms is enough, unless the finger has moved 20,
    // which is more than MAX_DRIFT.
    const { ports, tester } = client
    const box = widget<ItemBox>('ItemBox', 400, 400)
    const tapped = vi.fn()
    box.initView(itemInfo(801))
    box.setShowTips(true, delay)
    box.onClick(tapped)
    // Otherwise the touch would be taken for one that was meant for the cell before.
    await tester.wait(600)
    const finger = ports.input.press(450, 450)
    ports.input.move(finger, 450 + move, 450)
    await tester.wait(ms)
    // Read while the finger is still down, because its release hides the tips.
    const tips = tipsMgr.isShowItemTips
    ports.input.release(finger)
    await tester.wait(300)
    expect({ tips, taps: tapped.mock.calls.length }).toEqual(expected)
    expect(tipsMgr.isShowItemTips).toBe(false)
    // The next case puts its own box at the same place.
    box.dispose()
  })
})

describe('tips', () => {
  function tipsOf(data: ItemInfo | ItemTypeData): ItemTips {
    // Made without the manager, so a test can have several panels at once.
    const tips = widget<ItemTips>('ItemTips')
    tips.initView(data)
    return tips
  }

  it.each<[string, number, object?]>([
    ['使用：通用', 21],
    ['使用：审判者', 811],
    ['使用：五行者-金铃', 4101],
    ['使用：永久', 30102],
    ['使用：7天', 5102],
    ['使用：2024年5月1日', 5102, { clientArg: { date: '2024~5~1' } }],
    ['使用：审判者-残灯', 5102, { clientArg: { roleID: 301 } }],
    ['随时可用', 21, { misc: { useDesc: '随时可用' } }],
  ])('say "%s"', (...[text, id, changes]) => {
    // Row 5102 shows the order of useOf: as it stands it grants 7 days, and with its clientArg
    // replaced it falls through to the date or to the role.
    expect(find(tipsOf(row(id, changes)), 'useTxt').text).toBe(text)
  })

  it('show the next level of equipment, and its active and future bonuses for roles', () => {
    // Level 4 has an entry for role 101, level 5 has none. The first row therefore describes an
    // active property and the second a chance for the same role.
    const tips = tipsOf(itemInfo(4104, { misc: { entryRoleGroup: [101], entryInfo: { 4: [[101, 1]] } } }))
    const rows = find<FuiComponent>(tips, 'attachedCom/propList').children as FuiComponent[]
    // The loose pattern leaves room for colour tags around the texts.
    expect(find(tips, 'descTxt').text).toMatch(/缩短4秒.*\n.*下一级：金光的冷却缩短5秒/)
    expect(find(rows[0], 'propTxt').text).toContain('已突破IV级，属性激活\n金铃移动速度+3')
    expect(find(rows[1], 'propTxt').text).toContain('突破V级\n可激活金铃的1条属性')
    // Page 0 has attachments, page 1 of the row shows a single role, and page 2 is for equipment
    // given as a bare table row.
    expect([pageOf(tips, 'state'), pageOf(rows[1], 'state'), pageOf(tipsOf(row(4104)), 'state')]).toEqual([0, 1, 2])
  })

  it.each([
    ['above', 600, 400, 1280, { x: 450, y: 200 }],
    ['above, clear of the notch', 0, 400, 1280, { x: 30, y: 200 }],
    ['above, inside the right edge', 1180, 400, 1280, { x: 880, y: 200 }],
    ['on the left', 600, 10, 1280, { x: 200, y: 10 }],
    ['on the right', 100, 10, 1280, { x: 200, y: 10 }],
    ['below', 100, 10, 560, { x: 100, y: 110 }],
  ])('are placed %s', (_where, x, y, width, expected) => {
    // Centred above, x is 600 - (200 - 50) = 450 and y is 400 - 200 = 200. At x = 0 this gives
    // -150, raised to the padding of 30; at 1180 it gives 1030, lowered to 1280 - 400 = 880. With
    // y = 10 there is no room above: the left side needs x - 400 >= 30, the right side x + 100 +
    // 400 <= width. At x = 100 that is 600, which fits in 1280 but not in 560.
    expect(placeTips({ x, y, width: 100, height: 100 }, { width: 400, height: 200 }, { width, height: 720 }, 30)).toEqual(expected)
  })

  it('are shown above the popup of their cell until the next touch', async () => {
    const { topBonusLayer } = MyLayerMgr.instance
    const cell = topBonusLayer.addChild(widget<ItemBaseBox>('ItemBaseBox'))
    cell.initView(row(801))
    // The panel joins the layer that contains the cell; for a cell outside topBonusLayer it would
    // be gameMessageLayer.
    expect(tipsMgr.showItemTips(cell).parent).toBe(topBonusLayer)
    await client.tester.wait(50)
    // The tap is far from the cell: a touch anywhere closes the tips.
    client.ports.input.tap(1270, 360)
    expect(tipsMgr.isShowItemTips).toBe(false)
  })
})
