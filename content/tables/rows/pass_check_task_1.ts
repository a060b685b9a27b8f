/*
 * Lists the tasks of the second pass with the helpers of the first, so a changed default in task
 * reaches both tables. An exp of 240 gives a quotiety of 12.
 */
import { RoleType, SelectModeID } from '#common/define/Enums'
import { UNLOCK } from '#content/tables/rows/mode'
import { freeLevelFrom } from '#content/tables/rows/star_2'
import { sample } from '#content/tables/sample'
import { task, to } from './pass_check_task'

/**
 * Task 1 sets weekMaxCnt to 0, while the others keep the default of 3. Tasks 2 and 3 both count
 * battles, but 2 asks for a win as a ghost and 3 names no result.
 */
export default sample('pass_check_task_1', [
  task(1, '提灯再行', '完成{num}场对战', 1, 240, 'finishCombat', { rule: to('SelectMode'), weekMaxCnt: 0, noRefresh: 1 }),
  task(2, '夜巡有功', '作为审判者获胜{num}场', 1, 400, 'finishCombat', {
    rule: { camp_room: RoleType.GHOST },
    condition: { roleType: RoleType.GHOST, result: 1 },
  }),
  task(3, '灯火相传', '作为五行者完成{num}场对战', 3, 400, 'finishCombat', { rule: { camp_room: RoleType.HUMAN }, condition: { roleType: RoleType.HUMAN } }),
  task(4, '打磨器物', '升级装备{num}次', 3, 240, 'levelUpEquip', { rule: to('RoleEquip') }),
  task(5, '赶一趟集', '在商店购物{num}次', 3, 240, 'shopBuy', { rule: to('Store') }),
  task(6, '以礼相待', '送出{num}份礼物', 2, 240, 'sendGift', { rule: to('Friend') }),
  task(7, '馆中早课', `在训练馆训练{num}次（${freeLevelFrom(UNLOCK.gym)}开放）`, 2, 400, 'startTrainingCamp', {
    rule: { ...to('SelectMode'), notifyParam: { selectModeId: SelectModeID.placeGameHuman } },
  }),
])
