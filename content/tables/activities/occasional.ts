/** Activities that are out of season are tabs of the New Year center, which only managers see. Popups belong to no center. */
import { ItemId } from '#common/define/Enums'
import { FIRST_MONDAY, RUNNING, written } from '../calendar'
import { items, running } from './row'

const DATED = 'cfg_timeRange'

const december = (first: number, last: number) => ({ startTime: 20251200 + first, endTime: 20251200 + last })
const phases = { 1: december(1, 7), 2: december(8, 14), 3: december(15, 21) }
const week = (bonus: object) => Array.from({ length: 7 }, () => bonus)

export const newYear = [
  running(43, '新春祝福', 'act_43', {
    moduleName: 'BlessNewYear',
    activityRuleArg: {
      openStar: 0,
      shareCnt: 5,
      redPacketTime: [written.digits(FIRST_MONDAY), written.digits(RUNNING.end)],
      bonus: { money: 1888, smoney: 88 },
    },
  }),
  running(8, '内测回馈', 'act_8', {
    activityRuleArg: {
      gongCeTime: { startTime: written.digits(FIRST_MONDAY) },
      neiCeTime: phases,
      firstLoginTime: phases,
      needStar: { 1: { humanStar: 15 }, 2: { humanStar: 30 }, 3: { humanStar: 45 } },
      dayBonus: { 1: week({ money: 1000, smoney: 30, ...items(ItemId.EXP_CARD2) }), 2: week({ money: 600, emoney: 10 }) },
    },
  }),
  running(9, '集结令', DATED, { moduleName: 'AssemblyOrder' }),
  running(42, '进阶礼包', DATED, { moduleName: 'TestAct' }),
]

export const alone = [
  running(17, '鸣谢点赞', '', { moduleName: 'Thanks' }),
  // It says that a role comes in three days. Open it when one does.
  running(26, '新角色预告', '', { moduleName: 'Trailer', isOpen: 0 }),
  running(28, '测试反馈', '', { activityRuleArg: { keepDays: 7, bonus: { money: 2000, smoney: 100, ...items(ItemId.RENAME_CARD) } } }),
  running(38, '新衣上架', ''),
  running(39, '充值返利', 'act_39', { activityRuleArg: { phase: 1 } }),
]
