import { RoleType, StatusProp } from '#common/define/Enums'
import { sample } from '../sample'

const { HUMAN, GHOST } = RoleType
const { MoveSpeed, RunSpeed, FanScope } = StatusProp

/** `name` is the column of the role table with the base value. What skins and equipment raise has the number that battles know it by. */
export default sample(
  'prop',
  [
    { id: MoveSpeed, name: 'moveSpeed', desc: '移动速度', max: 700, affectValueDesc: [MoveSpeed], showType: [HUMAN, GHOST] },
    { id: RunSpeed, name: 'runSpeed', desc: '奔跑速度', showType: [HUMAN] },
    { id: 21, name: 'power', desc: '体力', showType: [HUMAN] },
    { id: 22, name: 'attackDamage', desc: '攻击伤害', showType: [GHOST] },
    { id: FanScope, name: 'fanScope', desc: '灯光范围', max: 695, affectValueDesc: [FanScope], showType: [HUMAN, GHOST] },
    { id: 23, name: 'centerScope', desc: '近身视野', showType: [HUMAN, GHOST] },
  ],
  { valueDesc: (row) => row.affectValueDesc ?? [] },
)
