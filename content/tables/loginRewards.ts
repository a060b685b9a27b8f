/** What each of the first eight login days gives. Day 2 is a choice between two roles, and day 3 brings the other one. */
import { ItemId, ItemSubType } from '#common/define/Enums'
import { item } from './itemRow'

interface LoginReward {
  /** The item whose picture shows the reward. */
  shownAs: number
  words: string
  bonus: object
}

const some = (id: number, amount: number): LoginReward => ({ shownAs: id, words: `×${amount}`, bonus: { itemList: [{ id, amount }] } })
const role = (id: number, shownAs: number): LoginReward => ({ shownAs, words: '永久角色', bonus: { roleList: [{ id, forever: 1 }] } })

const human = role(102, ItemId.ROLE_JIANYING)
const ghost = role(301, ItemId.ROLE_SICHU)

/** By day. The second entry is for players who chose the human on day 2. */
export const loginRewards: [usual: LoginReward, reversed?: LoginReward][] = [
  [{ shownAs: ItemId.MONEY, words: '×1000', bonus: { money: 1000 } }],
  [ghost, human],
  [human, ghost],
  [{ shownAs: ItemId.SMONEY, words: '×100', bonus: { smoney: 100 } }],
  [some(ItemId.BOX_TICKET, 3)],
  [some(ItemId.EXP_CARD2, 2)],
  [{ shownAs: 612_003, words: '30天绘卷', bonus: { itemList: [{ id: ItemId.EXP_CARD3, amount: 1 }], frameList: [{ id: 12_003, day: 30 }] } }],
  [{ shownAs: 50_102, words: '永久皮肤', bonus: { skinList: [{ id: 30102, forever: 1 }] } }],
]

function standIn(id: number, roleID: number, name: string) {
  return item(id, ItemSubType.SKIN, 3, `skin${roleID}01`, name, `永久获得角色${name}。`, { clientArg: { roleID, skinID: roleID * 100 + 1, forever: 1 } })
}

/** Item rows for these roles, under the ids that the new player's screens use. */
export const giftRoles = [standIn(ItemId.ROLE_JIANYING, 102, '青禾'), standIn(ItemId.ROLE_SICHU, 301, '残灯'), standIn(109_011, 109, '祁翔')]
