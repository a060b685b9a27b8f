/*
 * Describes a page that invites players to a group chat. showcase takes three reasons, each with
 * an icon, a heading and a line, and then the hint and the button. It gives back several parts,
 * hence the spread.
 */
import { activityPage, mainButton } from './kit/activity'
import { ABOVE_BUTTON, showcase } from './kit/activityFamilies'
import { text, uiPackage } from './kit/index'

const MainUI = activityPage(
  {},
  ...showcase(
    { accent: 'lake', emblem: 'chat', title: '灯友会', sentence: '镇上的茶馆，随时有人', seed: 31 },
    '加入玩家群',
    [
      ['friends', '找到队友', '开黑不缺人，新手有人带'],
      ['rules', '交流攻略', '钥匙在哪、怎么躲，群里都有答案'],
      ['gift', '节日礼包', '兑换码先在群里发'],
    ],
    text('', '点一下群号即可复制', { color: 'dim', ...ABOVE_BUTTON }),
    mainButton('btnQun', ''),
  ),
)

uiPackage('Activity31', { MainUI })
