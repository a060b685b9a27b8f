/*
 * Lists nine goals with their rewards, which count either finished games or the level of a role. A
 * level goal without a `roleType` accepts either camp. The `{num}` in a text stays as it is here,
 * and the number belonging to it stands in `completeGameCnt`.
 */
import { ItemId, RoleType } from '#common/define/Enums'
import { items } from '../activities/row'
import { sample } from '../sample'

const { HUMAN, GHOST } = RoleType
/**
 * Brings both `arg` and `bonusArg`, so a row that spreads this must not set an `arg` of its own
 * before it, or it would be lost.
 */
const special = (bonusArg: object) => ({ arg: { specReward: 1 }, bonusArg })
/**
 * The first goal uses this object twice, in its reward and in its `bonusArg`, so that both name
 * the same role.
 */
const role = { roleList: [{ id: 106, forever: 1 }] }

export default sample('activity3', [
  // The page sorts by id, so the easiest goals come first.
  { id: 1, desc: '完成{num}场自由赛', condition: { completeGameCnt: 3 }, bonus: { money: 500, ...role }, ...special(role) },
  { id: 2, desc: '任意角色达到2级', condition: { level: 2 }, bonus: { money: 800, ...items(ItemId.EXP_CARD, 3) }, arg: { needGuide: 1 } },
  { id: 3, desc: '任意五行者达到5级', condition: { roleType: HUMAN, level: 5 }, bonus: { smoney: 50, ...items(ItemId.BOX_TICKET) } },
  { id: 4, desc: '任意审判者达到5级', condition: { roleType: GHOST, level: 5 }, bonus: { smoney: 50, ...items(ItemId.EXP_CARD2) } },
  { id: 5, desc: '完成{num}场自由赛', condition: { completeGameCnt: 20 }, bonus: { money: 1000, ...items(ItemId.EXP_CARD2) } },
  { id: 6, desc: '任意审判者达到15级', condition: { roleType: GHOST, level: 15 }, bonus: { smoney: 60, ...items(ItemId.BOX_TICKET) } },
  { id: 7, desc: '完成{num}场自由赛', condition: { completeGameCnt: 80 }, bonus: { money: 2000, smoney: 60 } },
  { id: 8, desc: '完成{num}场自由赛', condition: { completeGameCnt: 212 }, bonus: { money: 3000, smoney: 100 } },
  { id: 9, desc: '任意审判者达到40级', condition: { roleType: GHOST, level: 40 }, bonus: { emoney: 30, ...items(ItemId.EXP_CARD3) } },
])
