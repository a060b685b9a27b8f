/*
 * Lists the challenges of the second set of pass tables, worth 13200 exp together. The amounts are
 * multiples of 1200, the number that pass_check_level_1 hands to passLevels, where the first set
 * goes by 1000.
 */
import { RoleType } from '#common/define/Enums'
import { sample } from '#content/tables/sample'

/**
 * Task 3 uses this without a condition and so names no side or result, while tasks 4 and 5 each
 * ask for a win on one side.
 */
const battles = { taskType: 'finishCombat', rule: { notifyName: 'SelectMode' } }

export default sample('pass_check_challenge_task_1', [
  { id: 1, title: '重访小镇', desc: '本赛季登录{num}天', num: 7, exp: 1200, taskType: 'loginDay' },
  { id: 2, title: '精工细作', desc: '本赛季升级装备{num}次', num: 10, exp: 1200, taskType: 'levelUpEquip', rule: { notifyName: 'RoleEquip' } },
  { id: 3, title: '百战之灯', desc: '本赛季完成{num}场对战', num: 40, exp: 2400, ...battles },
  { id: 4, title: '灯不落地', desc: '作为五行者获胜{num}场', num: 25, exp: 2400, ...battles, condition: { roleType: RoleType.HUMAN, result: 1 } },
  { id: 5, title: '夜色无边', desc: '作为审判者获胜{num}场', num: 25, exp: 2400, ...battles, condition: { roleType: RoleType.GHOST, result: 1 } },
  { id: 6, title: '高朋满座', desc: '本赛季送出{num}份礼物', num: 20, exp: 3600, taskType: 'sendGift', rule: { notifyName: 'Friend' } },
])
