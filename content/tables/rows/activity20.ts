/*
 * Lists five equipment tasks, each made of a text, a condition with its notification rule, and a
 * reward. Two helpers build the condition and the rule together, so a row only gives the count
 * and, for worn pieces, the kinds and the level.
 */
import { ItemId, ItemSubType } from '#common/define/Enums'
import { items } from '../activities/row'
import { sample } from '../sample'

const { Dao, ShuFive, Gui, ShuJudge } = ItemSubType

const feed = (num: number) => ({ condition: { type: 'EVENT_FEED_EQUIP', num }, rule: { notifyName: 'RoleEquip' } })
/**
 * `level` is 1 unless given: task 3 wants three pieces of level 1, task 5 two of level 3.
 */
const wear = (num: number, subType: number[], level = 1) => ({ condition: { type: 'equip', num, subType, level }, rule: { notifyName: 'RoleEquip' } })

export default sample('activity20', [
  { id: 1, desc: '投入一次升级材料', ...feed(1), bonus: { money: 500 } },
  { id: 2, desc: '投入五次升级材料', ...feed(5), bonus: { smoney: 50 } },
  { id: 3, desc: '为一名五行者穿上三件道术', ...wear(3, [Dao, ShuFive]), bonus: { money: 1000, ...items(ItemId.EXP_CARD2) } },
  { id: 4, desc: '为一名审判者穿上两件诡术', ...wear(2, [Gui, ShuJudge]), bonus: { money: 1000, ...items(ItemId.EXP_CARD2) } },
  { id: 5, desc: '为一名五行者穿上两件三级道术', ...wear(2, [Dao, ShuFive], 3), bonus: { emoney: 30 } },
])
