import { StatusProp } from '#common/define/Enums'
import { sample } from '../sample'

/** What equipment adds to: a property of heroes, or the cool-down of the skill that names the row in `decCD`. */
export default sample('valueDesc', [
  { id: StatusProp.MoveSpeed, desc: '移动速度', max: 40, isAffectBase: 1 },
  { id: StatusProp.BoxSpeed, desc: '开箱速度', unit: '%', max: 20 },
  { id: StatusProp.CofferSpeed, desc: '玄关速度', unit: '%', max: 10 },
  { id: StatusProp.RescueSpeed, desc: '救援速度', unit: '%', max: 35 },
  { id: StatusProp.FanScope, desc: '灯光范围', max: 175, isAffectBase: 1 },
  { id: StatusProp.DangerWarning, desc: '感知范围', max: 150 },
  { id: 11, desc: '金光冷却缩短', unit: '秒', max: 8, isAffectCD: 1 },
  { id: 12, desc: '鬼手冷却缩短', unit: '秒', max: 8, isAffectCD: 1 },
  { id: 13, desc: '挥袖冷却缩短', unit: '秒', max: 0.5, isAffectCD: 1 },
  { id: 14, desc: '技能冷却缩短', unit: '秒', max: 4, isAffectCD: 1 },
])
