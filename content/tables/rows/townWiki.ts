/*
 * Holds one settings row and a row for each tip.
 */
import { sample } from '../sample'

const tips = ['草丛里的灯光', '五行相生，救人更快', '听心跳判断远近']

/**
 * The games needed grow by two from tip to tip: 1, 3, 5.
 */
export default sample('townWiki', [
  { id: 'config', bonus: { smoney: 30 } },
  ...tips.map((title, i) => ({
    id: String(i + 1),
    type: 2,
    index: i + 1,
    title,
    res: `strategy${i + 1}`,
    bonus: { condition: { totalGameCnt: 1 + 2 * i }, bonus: { money: 200 } },
  })),
])
