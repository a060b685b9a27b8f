import { sample } from '../sample'

export default sample('valueDesc', [
  { id: 1, desc: '移动速度', max: 40, isAffectBase: 1 },
  { id: 2, desc: '灯光范围', max: 150, isAffectBase: 1 },
  { id: 11, desc: '金光冷却', unit: '秒', max: 8, isAffectCD: 1 },
  { id: 12, desc: '鬼手冷却', unit: '秒', max: 8, isAffectCD: 1 },
])
