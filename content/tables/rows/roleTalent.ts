import { sample } from '../sample'

const ROLES = [101, 105, 301]

/** `talentType` is the place in this list, from 1. */
export const TALENT_KINDS = [
  { sign: 'dash', name: '移速', desc: '移动速度提高X点', values: [1, 2, 3, 4, 5] },
  { sign: 'candle', name: '灯光', desc: '灯光范围扩大X点', values: [4, 8, 12, 16, 20] },
  { sign: 'sense', name: '感知', desc: '感知范围扩大X点', values: [3, 6, 9, 12, 15] },
]

function talent(roleId: number, talentId: number) {
  const kind = (talentId - 1) % TALENT_KINDS.length
  const { name, desc, values } = TALENT_KINDS[kind]
  const texts = { talentDesc: desc, simpleTalentDesc: `${name}+X`, paramListX: values }
  return { roleId, talentId, level: 5 * talentId, talentType: kind + 1, ...texts, levelUpCost: [0, 2, 4, 6, 8] }
}

export default sample(
  'roleTalent',
  ROLES.flatMap((roleId) => Array.from({ length: 10 }, (_, i) => talent(roleId, i + 1))),
  { role: (row) => [row.roleId] },
)
