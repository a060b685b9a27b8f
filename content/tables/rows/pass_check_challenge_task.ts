/*
 * Lists the season-long challenges of the first set of pass tables, worth 9000 exp together. Each
 * desc keeps a {num} mark for the row's num, so the count is written once.
 */
import { RoleType } from '#common/define/Enums'
import { sample } from '#content/tables/sample'

/**
 * Spread into a row, this counts finished battles; a condition beside it narrows the count to one
 * side and one result.
 */
const battles = { taskType: 'finishCombat', rule: { notifyName: 'SelectMode' } }

export default sample('pass_check_challenge_task', [
  { id: 1, title: '初入萤谷', desc: '本赛季完成{num}场对战', num: 5, exp: 1000, ...battles },
  { id: 2, title: '灯火可亲', desc: '本赛季送出{num}份礼物', num: 10, exp: 1000, taskType: 'sendGift', rule: { notifyName: 'Friend' } },
  { id: 3, title: '五行同心', desc: '作为五行者获胜{num}场', num: 20, exp: 2000, ...battles, condition: { roleType: RoleType.HUMAN, result: 1 } },
  { id: 4, title: '长夜难明', desc: '作为审判者获胜{num}场', num: 20, exp: 2000, ...battles, condition: { roleType: RoleType.GHOST, result: 1 } },
  { id: 5, title: '风雨无阻', desc: '本赛季登录{num}天', num: 14, exp: 3000, taskType: 'loginDay' },
])
