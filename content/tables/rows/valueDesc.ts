import { sample } from '../sample'

export default sample('valueDesc', [
  { id: 1, desc: '移动速度', max: 40, isAffectBase: 1 },
  { id: 2, desc: '灯光范围', max: 150, isAffectBase: 1 },
  { id: 3, desc: '救援速度', unit: '%', max: 20, isAffectBase: 1 },
  { id: 4, desc: '开箱速度', unit: '%', max: 20, isAffectBase: 1 },
  { id: 5, desc: '感知范围', max: 150, isAffectBase: 1 },
  { id: 6, desc: '攻击恢复', unit: '%', max: 20, isAffectBase: 1 },
  { id: 11, desc: '金光冷却', unit: '秒', max: 8, isAffectCD: 1 },
  { id: 12, desc: '鬼手冷却', unit: '秒', max: 8, isAffectCD: 1 },
  { id: 13, desc: '技能范围', unit: '%', max: 30 },
  { id: 14, desc: '技能持续', unit: '%', max: 30 },
])
