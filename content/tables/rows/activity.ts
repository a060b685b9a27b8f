import { ActivityModuleType, IconAreaType } from '#common/define/Enums'
import type { TableRow } from '#tables/tableColumns'
import { endOf, LONG_AGO, written } from '../calendar'
import { sample } from '../sample'

type Activity = Partial<TableRow<'activity'>>

/** Listed by the activity center. */
function running(id: number, activityName: string, displayRule: string, index: number, more: Activity = {}): Activity {
  const time = { startTime: written.tilde(LONG_AGO), endTime: written.tilde(endOf()) }
  return {
    id,
    activityID: id,
    activityName,
    isOpen: 1,
    ...time,
    displayRule,
    moduleType: ActivityModuleType.ACTIVITY_CENTER,
    moduleName: `Activity${id}`,
    level: 0,
    index,
    ...more,
  }
}

/** The lobby and its popups ask for these rows, also when they are over. */
function past(id: number, activityName: string, more: Activity = {}): Activity {
  return running(id, activityName, '', 0, { isOpen: 0, endTime: '2024~2~1', moduleType: ActivityModuleType.STANDALONE, ...more })
}

const left = (index: number, iconUrlData: object): Activity => ({ iconUrlData, iconPosData: { area: IconAreaType.LEFT, index } })
const alone = { moduleType: ActivityModuleType.STANDALONE }

export default sample('activity', [
  running(1, '首充好礼', 'act_1', 6, {
    ...alone,
    ...left(2, { pkgName: 'FirstChargeIcon' }),
    moduleName: 'FirstCharge',
    activityRuleArg: { maxValue: 6, bonus: [{ skinList: [{ id: 10302 }] }, { skinList: [{ id: 30102 }] }] },
  }),
  running(3, '成长之路', 'act_3', 3, { iconUrlData: { url: 'growth' }, iconPosData: { area: IconAreaType.RIGHT, index: 1, subIndex: 1 } }),
  running(5, '新手任务', 'act_5', 1, { ...left(3, { url: 'newPlayer' }), moduleName: 'NewPlayerTask' }),
  running(6, '悬赏任务', 'always_show', 4),
  running(7, '每日任务', 'always_show', 2, left(4, { url: 'daily' })),
  past(8, '内测回馈', { activityRuleArg: { neiCeTime: { 1: { startTime: 20240101, endTime: 20240131 } }, gongCeTime: { startTime: 20240201 } } }),
  running(11, '工厂开放', 'act_11', 8, { activityRuleArg: { needStar: { 1: 15, 2: 15 } } }),
  running(14, '赛季冲刺', 'act_14', 7),
  running(20, '我要变强', 'act_20', 5, { moduleName: 'BeStronger' }),
  past(26, '新角色预告', { moduleName: 'Trailer' }),
  running(35, '地宫开放', 'act_35', 9, { activityRuleArg: { needStar: { 1: 7, 2: 7 } } }),
  past(36, '结伴同行', { activityRuleArg: { openStar: [0, 30] } }),
  past(38, '上元新衣'),
  past(39, '灯会返利', { activityRuleArg: { phase: 1 } }),
])
