import { RoleType } from '#common/define/enums/roles'
import { sample } from '../sample'

const EXP_CARDS = [21, 22, 23]

const everyRole = { maxLevel: 50, isShow: 1, trainingOpen: '1', expItemIds: EXP_CARDS }
const human = { ...everyRole, type: RoleType.HUMAN, moveSpeed: 200, runSpeed: 280, viewRangeAngle: 62, fanScope: 470, centerScope: 230, power: 656 }
const ghost = { ...everyRole, type: RoleType.GHOST, moveSpeed: 240, viewRangeAngle: 90, fanScope: 520, centerScope: 260, attackDamage: 300 }

const metal = { ...human, skills: [1011], passiveSkills: [1012] }
const wood = { ...human, skills: [1021], passiveSkills: [1022] }
const water = { ...human, skills: [1031], passiveSkills: [1032] }
const fire = { ...human, skills: [1041], passiveSkills: [1042] }
const earth = { ...human, skills: [1051], passiveSkills: [1052] }
const seeker = { ...ghost, skills: [2011], passiveSkills: [2012], norAttack: 2010 }

const roles = [
  { ...metal, id: 101, name: '金铃', skinList: [10101, 10102] },
  { ...wood, id: 102, name: '青禾', skinList: [10201] },
  { ...water, id: 103, name: '听澜', skinList: [10301, 10302] },
  { ...fire, id: 104, name: '小焰', skinList: [10401] },
  { ...earth, id: 105, name: '阿岳', skinList: [10501, 10502, 10504] },
  { ...metal, id: 106, name: '霜华', skinList: [10601] },
  { ...wood, id: 108, name: '松涛', skinList: [10801, 10803] },
  { ...water, id: 109, name: '祁翔', skinList: [10901] },
  { ...fire, id: 110, name: '红绡', skinList: [11001] },
  { ...earth, id: 111, name: '石兰', skinList: [11101, 11102] },
  { ...metal, id: 112, name: '银钩', skinList: [11201] },
  { ...water, id: 115, name: '云汐', skinList: [11501] },
  { ...metal, id: 119, name: '躲藏者', skinList: [11901], isShow: 0 },
  { ...seeker, id: 301, name: '残灯', skinList: [30101, 30102] },
  { ...seeker, id: 302, name: '冷烛', skinList: [30201] },
  { ...seeker, id: 308, name: '夜巡', skinList: [30801, 30802] },
]

export default sample(
  'role',
  roles.map((role) => ({ ...role, nameRes: String(role.id), shopId: role.isShow && role.id, showSkills: [...role.skills, ...role.passiveSkills] })),
  { skin: (role) => role.skinList, skill: (role) => [...role.showSkills, role.norAttack], item: (role) => role.expItemIds, shop: (role) => [role.shopId] },
)
