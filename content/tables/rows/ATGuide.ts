import { SoundEnum } from '#common/define/SoundEnum'
import { trials } from '#content/trials/trials'
import { sample } from '../sample'

/** All rewards of the graded trials together, as items. */
const invitation = Object.entries({ 1: 3900, 2: 80, 21: 3, 22: 2 }).map(([id, amount]) => ({ id: Number(id), amount }))

const settings = [
  { id: 1, param: { itemList: invitation } },
  { id: 2, param: { soundId: SoundEnum.Five_Win } },
  { id: 3, param: { soundId: SoundEnum.Five_Fail } },
  // ms until a trial can be given up
  { id: 4, param: { time: 4000 } },
]

export default sample('ATGuide', [...settings, ...trials.flatMap(({ id, steps }) => steps.map((step, i) => ({ ...step, id: 100 * id + i, atTaskId: id })))], {
  ATTask: (row) => [row.atTaskId],
  music: (row) => [row.param?.soundId],
  effect: (row) => [row.param?.effectId],
})
