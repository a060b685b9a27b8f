/*
 * Checks how RewardUtil turns the server's bonus records into one list of items, into a line of
 * text and into popups. The bonus has a field for each kind of reward, and the tables supply ids
 * and names that the records lack. Only the advanced passes reach the screen here, so the popups
 * are looked at in the last test alone.
 */
import { expect, it } from 'vitest'
import { closePopup, watchPlayer } from '#app/player/testing'
import { BonusType, CustomizeType, FrameType, ItemId, RewardType } from '#common/define/Enums'
import { setTables } from '#models/testing'
import { RewardUtil } from '#session/rules/RewardUtil'

const { opened } = await watchPlayer()

it('every kind of reward is shown as an item, sorted by order and then by kind', () => {
  // Gifts take their item id from this table: gift 4 is shown as item 120.
  setTables({ gift: [{ giftID: 4, itemID: 120 }] })
  const list = RewardUtil.analysisBonus(
    {
      customizeList: [{ customizeType: CustomizeType.sticker, id: 7050, forever: 1 }],
      boxs: [{ id: 2, amount: 1 }],
      frameList: [{ id: 102 }],
      titleList: [{ id: 1, order: 2 }],
      itemList: [{ id: 801, amount: 2, name: '好纱布', quality: 3 }],
      giftList: [{ id: 4, amount: 6 }],
      emoney: 5,
      emoneyOrder: 1,
      smoney: 0,
      money: 100,
      skinList: [{ id: 10102, amount: 1, forever: 1 }],
      roleList: [{ id: 103 }],
    },
    null,
    true,
  )
  // Star coins with order 1 and the title with order 2 lead; the others share 9999 and go by kind.
  // Ten filled entries give eleven items, because the permanent skin 10102 also brings its
  // portrait 40102. The 0 for smoney gives none.
  expect(list).toMatchObject([
    { id: ItemId.EMONEY, amount: 5, name: '' },
    { id: 6001, type: RewardType.title, titleID: 1, amount: 1, forever: 0 },
    { id: 30_301, type: RewardType.role, roleID: 103, amount: 1, name: '听澜' },
    { id: 30_102, type: RewardType.skin, roleID: 101, skinID: 10102, foreverLight: 1 },
    { id: 40_102, type: RewardType.head, amount: 1 },
    { id: ItemId.MONEY, type: RewardType.item, amount: 100, order: 9999 },
    { id: 120, type: RewardType.gift, giftID: 4, amount: 6 },
    { id: 801, amount: 2, name: '好纱布', qualityLight: 3, foreverLight: 0 },
    { id: 6102, type: RewardType.frame, frameType: FrameType.Head, frameID: 102 },
    { id: 902, type: RewardType.box },
    { id: 7050, type: RewardType.customize, forever: 1 },
  ])
})

// Skin 10102 is excluded, but its portrait stays; 10302 isn't permanent and has none. An unknown
// customizeType throws instead of being left out.
it('leaves out excluded rewards and those that are missing in the tables; a permanent skin keeps its portrait', () => {
  const unknown = [{ id: 777 }]
  const bonus = { roleList: unknown, titleList: unknown, frameList: unknown, boxs: unknown, skinList: [{ id: 10102, forever: 1 }, { id: 10302 }] }
  expect(RewardUtil.analysisBonus(bonus, [BonusType.SKIN], true).map(({ id }) => id)).toEqual([40_102])
  expect(RewardUtil.analysisBonusForItemGain(bonus)).toEqual([])
  expect(() => RewardUtil.analysisBonus({ customizeList: [{ id: 1, customizeType: 9 as CustomizeType }] })).toThrow('customizeType类型无效：9')
})

// Null and a bonus of nothing but zeros both give null, not an empty text. A comparison function
// replaces the usual order: 2 comes before 100.
it('describes rewards in one line, which may be empty', () => {
  const bonus = { money: 100, itemList: [{ id: 801, amount: 2 }] }
  expect([null, { money: 0 }, bonus].map((one) => RewardUtil.toString(one))).toEqual([null, null, '铜钱x100，纱布x2'])
  expect(RewardUtil.toString(bonus, null, false, (a, b) => a.amount - b.amount)).toBe('纱布x2，铜钱x100')
})

// Two passes give three popups. Each opens only after the one before is closed, so exactly one is
// found at a time.
it('an advanced pass is not listed but shown by its popups', () => {
  expect(RewardUtil.analysisBonus({ itemList: [{ id: ItemId.EXP_ADV_PASS_CHECK }, { id: ItemId.ORDINARY_ADV_PASS_CHECK }] })).toEqual([])
  for (const params of [
    { type: 1, showLockAni: false },
    { type: 0, level: 1, showLockAni: true },
    { type: 1, showLockAni: true },
  ]) {
    const open = opened()
    expect(open).toMatchObject([['UiPassCheckUpLevel', true, params]])
    closePopup(open[0])
  }
})
