/*
 * Lists the repeatable pass tasks and exports the helpers that the second task table shares. task
 * fills in the defaults, and its last argument adds the rule and the condition.
 */
import { RoleType, SelectModeID } from '#common/define/Enums'
import { UNLOCK } from '#content/tables/rows/mode'
import { freeLevelFrom } from '#content/tables/rows/star_2'
import { sample } from '#content/tables/sample'

export const to = (notifyName: string) => ({ notifyName })
/**
 * more is spread last so that a task can replace a default, as tasks 1 and 8 do with weekMaxCnt.
 * quotiety is a twentieth of exp: 10 for 200 and 20 for 400.
 */
export const task = (id: number, title: string, desc: string, num: number, exp: number, taskType: string, more: object) => ({
  id,
  type: id,
  title,
  desc,
  num,
  exp,
  quotiety: exp / 20,
  weekMaxCnt: 3,
  taskType,
  ...more,
})

/**
 * The text of task 7 takes its level from UNLOCK.gym through freeLevelFrom, so it follows a change
 * in the mode table.
 */
export default sample('pass_check_task', [
  task(1, '夜夜提灯', '完成{num}场对战', 1, 200, 'finishCombat', { rule: to('SelectMode'), weekMaxCnt: 0, noRefresh: 1 }),
  task(2, '逛逛集市', '在商店购物{num}次', 2, 200, 'shopBuy', { rule: to('Store') }),
  task(3, '同舟共济', '作为五行者获胜{num}场', 2, 400, 'finishCombat', {
    rule: { camp_room: RoleType.HUMAN },
    condition: { roleType: RoleType.HUMAN, result: 1 },
  }),
  task(4, '长夜巡街', '作为审判者完成{num}场对战', 2, 400, 'finishCombat', { rule: { camp_room: RoleType.GHOST }, condition: { roleType: RoleType.GHOST } }),
  task(5, '礼尚往来', '送出{num}份礼物', 3, 200, 'sendGift', { rule: to('Friend') }),
  task(6, '精益求精', '升级装备{num}次', 2, 200, 'levelUpEquip', { rule: to('RoleEquip') }),
  task(7, '勤学苦练', `在训练馆训练{num}次（${freeLevelFrom(UNLOCK.gym)}开放）`, 1, 200, 'startTrainingCamp', {
    rule: { ...to('SelectMode'), notifyParam: { selectModeId: SelectModeID.placeGameHuman } },
  }),
  task(8, '常来常往', '登录游戏{num}天', 3, 200, 'loginDay', { weekMaxCnt: 1 }),
])
