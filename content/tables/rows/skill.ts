import { SkillType } from '#common/define/enums/roles'
import { sample } from '../sample'

const active = { skillType: Number(SkillType.DRIVING_SKILL) }
const passive = { skillType: Number(SkillType.PASSIVE_SKILL), CD: 0 }
const values = (...bases: number[]) => bases.map((base) => ({ base }))
/** The effect of an active skill has its id. */
const withEffect = (skill: { id: number; skillType: number }) => (skill.skillType === active.skillType ? { ...skill, effects: [skill.id] } : skill)

/** An `icon` is a meaning of `ui/kit/icons.ts`. */
export default sample(
  'skill',
  [
    { ...active, id: 1011, name: '金光', icon: 'flash', CD: 30_000, decCD: [11], desc: '灯笼骤然大亮，使面前的审判者失明%s秒。', descArgs: values(2) },
    { ...passive, id: 1012, name: '巧手', icon: 'key', desc: '开启宝箱的速度提高%s%。', descArgs: values(15) },
    { ...active, id: 1021, name: '回春', icon: 'heal', CD: 40_000, desc: '为身边的队友恢复%s点生命。', descArgs: values(50) },
    { ...passive, id: 1022, name: '藏叶', icon: 'hide', desc: '在草丛中静止%s秒后，灯光不再泄露。', descArgs: values(2) },
    { ...active, id: 1031, name: '踏浪', icon: 'dash', CD: 25_000, desc: '%s秒内移动速度提高%s点。', descArgs: [{ base: 3 }, { base: 80, upgrade: [1] }] },
    { ...passive, id: 1032, name: '听潮', icon: 'sense', desc: '更早听见审判者靠近。' },
    { ...active, id: 1041, name: '火弹', icon: 'bolt', CD: 35_000, desc: '掷出一团火，使命中的审判者减速%s秒。', descArgs: values(3) },
    { ...passive, id: 1042, name: '余烬', icon: 'burn', desc: '救起队友的速度提高%s%。', descArgs: values(20) },
    { ...active, id: 1051, name: '护身', icon: 'guard', CD: 45_000, desc: '%s秒内抵挡一次攻击。', descArgs: values(4) },
    { ...passive, id: 1052, name: '厚土', icon: 'shield', desc: '倒地后可以多坚持%s秒。', descArgs: values(10) },
    { id: 2010, skillType: Number(SkillType.NOR_ATTACK), name: '挥袖', icon: 'attack', CD: 2000, desc: '挥袖攻击面前的五行者。' },
    { ...active, id: 2011, name: '鬼手', icon: 'grasp', CD: 20_000, decCD: [12], desc: '伸出鬼手，把命中的五行者定住%s秒。', descArgs: values(1.5) },
    { ...passive, id: 2012, name: '寻光', icon: 'track', desc: '看得见五行者%s秒内留下的足迹。', descArgs: values(4) },
  ].map(withEffect),
  { valueDesc: (row) => row.decCD ?? [], skill_item_effect: (row) => row.effects ?? [] },
)
