import { sample } from '../sample'

/** In `desc`, m stands for the next threshold and n for the player's count. `sign` gives the medals of the three levels in "achIcon". */
function achievement(id: number, name: string, desc: string, limit: number[], sign: string, topEffect = '') {
  return { id, index: id, name, desc, limit, exp: [10, 20, 40], icon: [1, 2, 3].map((level) => `${sign}_${level}`), effect: ['', '', topEffect] }
}

export default sample('achievementID', [
  achievement(1, '灯火相传', '救起m名倒下的队友，已救起n名。', [10, 50, 200], 'relight', 'AchHalo'),
  achievement(2, '夜半敲门', '作为审判者获胜m场，已获胜n场。', [5, 30, 100], 'ghost'),
  achievement(3, '五行齐心', '作为五行者获胜m场，已获胜n场。', [5, 30, 100], 'human'),
  achievement(4, '巧手开关', '完成m次玄关的开启，已完成n次。', [10, 60, 240], 'key'),
  achievement(5, '风声鹤唳', '作为审判者击倒m名对手，已击倒n名。', [20, 100, 400], 'attack'),
  achievement(6, '小镇常客', '完成m场比赛，已完成n场。', [10, 100, 300], 'map', 'AchHalo'),
  achievement(7, '礼尚往来', '送出m份礼物，已送出n份。', [5, 30, 120], 'gift'),
  achievement(8, '百炼成钢', '升级装备m次，已升级n次。', [3, 20, 80], 'equip'),
  achievement(9, '馆中苦修', '在训练馆训练m次，已训练n次。', [3, 20, 80], 'gym'),
])
