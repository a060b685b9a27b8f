import { sample } from '../sample'

const task = (taskID: number, num: number, actNum: number, desc: string) => ({ taskID, group: 1, num, actNum, desc, bonusIcon: { money: 10 * actNum } })
const chest = (taskID: number, num: number, tipsID: number) => ({ taskID, group: 2, num, tipsID, bonusIcon: { itemList: [{ id: tipsID, amount: 1 }] } })

export default sample(
  'taskDaily',
  [
    task(1, 1, 20, '完成一场对战（{num}）'),
    task(2, 3, 30, '为队友点灯三次（{num}）'),
    task(3, 5, 20, '打开五个宝箱（{num}）'),
    task(4, 1, 30, '赢得一场对战（{num}）'),
    chest(101, 20, 120),
    chest(102, 50, 901),
    chest(103, 80, 902),
    chest(104, 100, 903),
  ],
  { item: (row) => [row.tipsID] },
)
