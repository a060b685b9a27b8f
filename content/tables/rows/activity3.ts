import { RoleType } from '#common/define/Enums'
import { sample } from '../sample'

export default sample('activity3', [
  { id: 1, desc: '完成3场自由赛（{num}）', condition: { completeGameCnt: 3 }, bonus: { money: 500 } },
  { id: 2, desc: '任意角色达到3级（{num}）', condition: { level: 3 }, bonus: { money: 800 } },
  { id: 3, desc: '一名五行者达到5级（{num}）', condition: { roleType: RoleType.HUMAN, level: 5 }, bonus: { smoney: 50 } },
  { id: 4, desc: '一名审判者达到5级（{num}）', condition: { roleType: RoleType.GHOST, level: 5 }, bonus: { smoney: 50 } },
])
