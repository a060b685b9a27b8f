/*
 * Numbers the general tips from 1 by their place in the list and adds tips about single roles,
 * which have type 3 and a roleID. Those start at 101, so the general list can grow to 100 entries
 * before ids collide.
 */
import { sample } from '../sample'

const tips: [type: number, tipsDesc: string][] = [
  [1, '心跳声越急，审判者离你越近。'],
  [1, '躲进草丛之前，先想想你的足迹。'],
  [1, '队友的灯灭了？靠近他，就能重新点亮。'],
  [2, '足迹不会说谎，跟着它走。'],
  [2, '倒下的五行者是最好的诱饵。'],
  [4, '毒雾一来，先往蓝色战术区里跑；最后一轮，哪里都不安全。'],
  [4, '和队友走在一起，倒下了才有人扶。'],
  [5, '一开始大家都是躲藏者，随后随机抽一队变回审判者。'],
  [5, '和队友分头找，比挤在一处快得多。'],
  [5, '留意那些不该动的东西。'],
]

export default sample(
  'matchLoadTips',
  [
    ...tips.map(([type, tipsDesc], i) => ({ _id: i + 1, type, platType: 1, tipsDesc })),
    { _id: 101, type: 3, platType: 1, roleID: 301, tipsDesc: '残灯的鬼手只会直着飞，侧身就能躲开。' },
    { _id: 102, type: 3, platType: 1, roleID: 302, tipsDesc: '冷烛放寒潮前要凝神片刻，趁机绕到墙后去。' },
    { _id: 103, type: 3, platType: 1, roleID: 308, tipsDesc: '别和夜巡比脚程，多拐几个弯才甩得掉他。' },
  ],
  { role: (row) => [row.roleID] },
)
