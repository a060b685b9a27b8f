import { RoleType } from '#common/define/Enums'
import { sample } from '../sample'

const { HUMAN, GHOST } = RoleType

/** `name` is the column of the role table with the base value. Skins raise the first property. */
export default sample(
  'prop',
  [
    { id: 1, name: 'moveSpeed', desc: '移动速度', max: 700, affectValueDesc: [1], showType: [HUMAN, GHOST] },
    { id: 2, name: 'runSpeed', desc: '奔跑速度', showType: [HUMAN] },
    { id: 3, name: 'power', desc: '体力', showType: [HUMAN] },
    { id: 4, name: 'attackDamage', desc: '攻击伤害', showType: [GHOST] },
    { id: 5, name: 'fanScope', desc: '灯光范围', max: 620, affectValueDesc: [2], showType: [HUMAN, GHOST] },
    { id: 6, name: 'centerScope', desc: '近身视野', showType: [HUMAN, GHOST] },
  ],
  { valueDesc: (row) => row.affectValueDesc ?? [] },
)
