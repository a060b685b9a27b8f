/*
 * Promotes the currency return of the advanced pass through the showcase layout. Level eighty and
 * the season's end are plain words here, so a change of those terms has to be repeated in them.
 */
import { activityPage, mainButton } from './kit/activity'
import { ABOVE_BUTTON, showcase } from './kit/activityFamilies'
import { text, uiPackage } from './kit/index'

const MainUI = activityPage(
  {},
  ...showcase(
    { accent: 'gold', emblem: 'pass', title: '通行返利', sentence: '走到八十级，花的都回来', seed: 45 },
    '进阶通行证返还朱玉',
    [
      ['pass', '开通进阶', '解锁本赛季的全部进阶奖励'],
      ['task', '完成任务', '每周任务和挑战都能提升等级'],
      ['emoney', '八十级返利', '在奖励轨道上领取返还的朱玉'],
    ],
    text('', '赛季结束前有效', { color: 'dim', ...ABOVE_BUTTON }),
    mainButton('btnGo', '前往查看'),
  ),
)

uiPackage('BackCashPassCheck', { MainUI })
