/*
 * Defines the sample calling tasks in two shapes: one with a single goal, and one with two goals
 * for a chosen role.
 */
import { ItemId } from '#common/define/Enums'
import { items } from '../activities/row'
import { sample } from '../sample'

const BATTLE = 'finishCombat'

/**
 * Wraps the single goal in arrays, so that its columns have the same form as those of `ofRole`,
 * where equal positions belong together.
 */
const plain = (taskID: number, num: number, taskType: string, desc: string, bonus: object) => ({
  taskID,
  nums: [num],
  taskType: [taskType],
  desc: [desc],
  bonus,
})

/** A task for a role that the server chooses: battles played with it, and battles won. */
const ofRole = (taskID: number, nums: number[], finishAllNums: boolean, bonus: object) => ({
  taskID,
  nums,
  finishAllNums,
  bonus,
  taskType: [BATTLE, BATTLE],
  condition: [{}, { result: 1 }],
  desc: ['用{role}完成{num}场对战', `${finishAllNums ? '并且' : '或者'}用其获胜{num}场`],
})

/**
 * Task 2 asks for 5 battles or 3 wins, task 3 for 3 battles and 1 win: `finishAllNums` also
 * chooses the joining word.
 */
export default sample('taskCalling', [
  plain(1, 2, BATTLE, '完成{num}场对战', { money: 400 }),
  ofRole(2, [5, 3], false, { smoney: 30, ...items(ItemId.EXP_CARD2) }),
  ofRole(3, [3, 1], true, { smoney: 40, ...items(ItemId.EXP_CARD2) }),
  plain(4, 1, 'shopBuy', '在商店购物{num}次', { money: 300 }),
  plain(5, 2, 'sendGift', '送出{num}份礼物', { money: 300 }),
  plain(6, 2, 'inviteFriend', '邀请好友组队{num}次', { money: 300 }),
])
