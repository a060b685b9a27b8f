import { sample } from '../sample'

const tips: [type: number, tipsDesc: string][] = [
  [1, '心跳声越急，审判者离你越近。'],
  [1, '躲进草丛之前，先想想你的脚印。'],
  [2, '倒下的五行者是最好的诱饵。'],
  [4, '迷雾会一圈圈收紧，别在外面逗留。'],
  [5, '留意那些不该动的东西。'],
]

export default sample(
  'matchLoadTips',
  [
    ...tips.map(([type, tipsDesc], i) => ({ _id: i + 1, type, platType: 1, tipsDesc })),
    { _id: 101, type: 3, platType: 1, roleID: 301, tipsDesc: '残灯的鬼手只会直着飞，侧身就能躲开。' },
  ],
  { role: (row) => [row.roleID] },
)
