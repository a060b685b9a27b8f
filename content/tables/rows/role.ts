import { RoleType } from '#common/define/enums/roles'
import { sample } from '../sample'

const EXP_CARDS = [21, 22, 23]

const everyRole = { maxLevel: 50, isShow: 1, trainingOpen: '1', expItemIds: EXP_CARDS }
const human = { ...everyRole, type: RoleType.HUMAN, moveSpeed: 200, runSpeed: 280, viewRangeAngle: 62, fanScope: 470, centerScope: 230, power: 100 }
const ghost = { ...everyRole, type: RoleType.GHOST, moveSpeed: 240, viewRangeAngle: 90, fanScope: 520, centerScope: 260, attackDamage: 50 }

/** One human for each element, and the ghost. The first skin of role 101 is 1001, its skills are 1011 and 1012. */
const roles = [
  { ...human, id: 101, name: '金铃', skinList: [1001, 1101], skills: [1011], passiveSkills: [1012] },
  { ...human, id: 102, name: '青禾', skinList: [1002], skills: [1021], passiveSkills: [1022] },
  { ...human, id: 103, name: '听澜', skinList: [1003, 1103], skills: [1031], passiveSkills: [1032] },
  { ...human, id: 104, name: '小焰', skinList: [1004], skills: [1041], passiveSkills: [1042] },
  { ...human, id: 105, name: '阿岳', skinList: [1005], skills: [1051], passiveSkills: [1052] },
  { ...ghost, id: 201, name: '残灯', skinList: [2001, 2101], skills: [2011], passiveSkills: [2012], norAttack: 2010 },
]

export default sample(
  'role',
  roles.map((role) => ({ ...role, nameRes: String(role.id), shopId: role.id, showSkills: [...role.skills, ...role.passiveSkills] })),
  { skin: (role) => role.skinList, skill: (role) => [...role.showSkills, role.norAttack], item: (role) => role.expItemIds, shop: (role) => [role.shopId] },
)
