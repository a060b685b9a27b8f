/*
 * Gives two item entries whose bonus stands both as text and as a prop id with a value, so the two
 * must be changed together.
 */
import { StatusProp } from '#common/define/Enums'
import { sample } from '../sample'

export default sample(
  'itemEntry',
  [
    { id: 1, desc: '移动速度+3', divDesc: { descList: [{ id: StatusProp.MoveSpeed, value: 3 }] } },
    { id: 2, desc: '灯光范围+15', divDesc: { descList: [{ id: StatusProp.FanScope, value: 15 }] } },
  ],
  { valueDesc: (row) => [row.divDesc.descList[0].id] },
)
