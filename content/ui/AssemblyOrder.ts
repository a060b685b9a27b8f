/*
 * Fills the showcase layout with a headline, three rows of icon, title and sentence, a group
 * number and a copy button. The number is a {group} slot in the rich text.
 */
import { activityPage, mainButton } from './kit/activity'
import { ABOVE_BUTTON, showcase } from './kit/activityFamilies'
import { rich, uiPackage } from './kit/index'

const MainUI = activityPage(
  {},
  ...showcase(
    { accent: 'jade', emblem: 'gong', title: '集结令', sentence: '锣声一响，灯客到齐', seed: 9 },
    '小镇正在召集灯客',
    [
      ['call', '组队集结', '每晚八点，群里喊一声就能开局'],
      ['service', '直达镇长', '建议和问题，当天有人回'],
      ['firework', '新春抽奖', '除夕夜在群里送出朱玉'],
    ],
    rich('labQun', 'QQ群号 [color=#FFCB62]{group}[/color]', ABOVE_BUTTON),
    mainButton('btnCopy', '复制群号'),
  ),
)

uiPackage('AssemblyOrder', { MainUI })
