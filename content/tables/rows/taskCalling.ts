import { sample } from '../sample'

export default sample('taskCalling', [
  { taskID: 1, nums: [2], taskType: [1], desc: ['完成两场对战'], bonus: { money: 400 } },
  { taskID: 2, nums: [5, 3], taskType: [2, 3], desc: ['为队友点灯五次', '淘汰三名五行者'], bonus: { smoney: 30 } },
])
