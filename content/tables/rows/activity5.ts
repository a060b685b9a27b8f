import { RoleType } from '#common/define/Enums'
import { sample } from '../sample'

export default sample('activity5', [
  { id: 1, days: 1, desc: '完成一场自由赛', condition: { type: 'modeData', field: 'completeGameCnt' }, bonus: { money: 300 } },
  { id: 2, days: 1, desc: '关注一位灯客', condition: { type: 'followNum' }, bonus: { money: 300 } },
  { id: 3, days: 1, desc: '读一读小镇百科', condition: { type: 'townWiki' }, bonus: { smoney: 20 } },
  { id: 4, days: 2, desc: '五行者获得3颗星', condition: { type: 'humanStar', num: 3 }, bonus: { smoney: 30 } },
  { id: 5, days: 2, desc: '一名审判者达到2级', condition: { type: 'campMaxRoleLevel', roleType: RoleType.GHOST, num: 2 }, bonus: { money: 600 } },
  { id: 6, days: 3, desc: '拥有4名五行者', condition: { type: 'ownHero', roleType: RoleType.HUMAN, num: 4 }, bonus: { smoney: 60 } },
])
