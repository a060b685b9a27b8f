/*
 * Builds the role rows in layers: what humans or ghosts have in common, then a base for each kind
 * with its skills, then id, name and skins. A later spread wins, so a base can replace what it
 * inherits. The export derives the remaining columns from each finished role, such as the shop
 * ids, the introduction and the skills to show. Last come the fields that refer to rows of other
 * tables, so an id used here needs its row there.
 */
import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { MIN_DISTANCE_TO_COFFERS } from '../battle/ghosts'
import { script, squared } from '../battle/kit'
import { withScriptLinks } from '../battle/scriptLinks'
import { roleBagOf } from '../giftBags'
import { introductions } from '../roleIntroductions'
import { OWN_BOOK } from '../roleItems'
import { sample } from '../sample'

const everyRole = { maxLevel: 50, isShow: 1, trainingOpen: '1' }
/**
 * Each ghost kind has this id among its skills; `shownSkills` filters it out by this number, so
 * screens don't list it.
 */
const KILL = 2019
/**
 * One id serves both lights, so the fan and the point light need rows with the same number.
 */
const sight = (lightId: number, viewRangeAngle: number, fanScope: number, centerScope: number) => ({
  fanLightId: lightId,
  pointLightId: lightId,
  viewRangeAngle,
  fanScope,
  centerScope,
})

/** Converts scene units a second into the table's units. */
const pace = (speed: number) => Math.ceil(speed * TypeDefine.TABLE_UNITS)

/**
 * The base with a `runSpeed`; ghosts have only `moveSpeed`. That is why `skin.ts` raises a
 * different property for each camp.
 */
const human = {
  ...everyRole,
  ...sight(1, 62, 470, 230),
  type: RoleType.HUMAN,
  moveSpeed: pace(200),
  runSpeed: pace(280),
  power: 656,
  oxygenSubtract: 10,
  showHalo: 1,
  roleShapeType: 1,
  hitScripts: [
    script('role_3001', { action_id: 7, effect_id: 20_101 }),
    script('role_3002', { times: 2000, effect_id: 8101, target_effect_id: 8102 }),
    script('role_3004', { effect_id: 20_102 }),
  ],
}
/**
 * The passive skill given here reaches each ghost kind, since none sets its own. A kind that did
 * would replace this list, not extend it.
 */
const ghost = {
  ...everyRole,
  ...sight(2, 90, 520, 260),
  type: RoleType.GHOST,
  moveSpeed: pace(240),
  attackDamage: 300,
  norAttack: 2010,
  passiveSkills: [2012],
  showHalo: 0,
  roleShapeType: 2,
}

const metal = { ...human, skills: [1011], passiveSkills: [1012] }
const wood = { ...human, skills: [1021], passiveSkills: [1022] }
const water = { ...human, skills: [1031], passiveSkills: [1032] }
const fire = { ...human, skills: [1041], passiveSkills: [1042] }
const earth = { ...human, skills: [1051], passiveSkills: [1052] }
/**
 * Made from `metal`, so passive skill 1012 stays while the active one is replaced. With `isShow` 0
 * the export sets `shopId` and `storeId` to 0, and `shop.ts` makes no bag for this role.
 */
const hider = { ...metal, skills: [1111], isShow: 0, showHalo: 0, trainingOpen: '0', battleScripts: [script('role_1004', { effect_id: 11_111 })] }
/** The seeker. Near a coffer he sees the ring inside which no web can be spun. */
const seeker = {
  ...ghost,
  skills: [2011, 2013, 2014, 2015, KILL],
  battleScripts: [script('role_1003', { effect_id: 20_134, distance: squared(MIN_DISTANCE_TO_COFFERS + 160) })],
}
const frozenCandle = { ...ghost, skills: [302_101, 302_201, 302_301, KILL] }
const watch = { ...ghost, skills: [308_101, 308_201, 308_501, KILL] }

/** By role id: the skill that screens show in place of the role's first one. */
const SHOWN_AS: Record<number, number> = { 104: 10_031, 110: 11_011, 302: 30_022 }

function shownSkills({ id, skills: [first, ...others], passiveSkills }: (typeof roles)[number]): number[] {
  return [SHOWN_AS[id] ?? first, ...others.filter((skill) => skill !== KILL), ...passiveSkills]
}

const roles = [
  { ...metal, id: 101, name: '金铃', skinList: [10101, 10102] },
  { ...wood, id: 102, name: '青禾', skinList: [10201] },
  { ...water, id: 103, name: '听澜', skinList: [10301, 10302] },
  { ...fire, id: 104, name: '小焰', skinList: [10401] },
  { ...earth, id: 105, name: '阿岳', expItemIds: [OWN_BOOK.itemID], skinList: [10501, 10502, 10504] },
  { ...metal, id: 106, name: '霜华', skinList: [10601] },
  { ...wood, id: 108, name: '松涛', skinList: [10801, 10803] },
  { ...water, id: 109, name: '祁翔', skinList: [10901] },
  { ...fire, id: 110, name: '红绡', skinList: [11001] },
  { ...earth, id: 111, name: '石兰', skinList: [11101, 11102] },
  { ...metal, id: 112, name: '银钩', skinList: [11201] },
  { ...water, id: 115, name: '云汐', skinList: [11501] },
  { ...hider, id: 119, name: '躲藏者', skinList: [11901] },
  { ...seeker, id: 301, name: '残灯', skinList: [30101, 30102] },
  { ...frozenCandle, id: 302, name: '冷烛', skinList: [30201] },
  { ...watch, id: 308, name: '夜巡', skinList: [30801, 30802] },
]

export default sample(
  'role',
  roles.map((role) => ({
    ...role,
    nameRes: String(role.id),
    information: introductions[role.id]?.[1],
    shopId: role.isShow && role.id,
    storeId: role.isShow && roleBagOf(role.id),
    showSkills: shownSkills(role),
  })),
  withScriptLinks({
    skin: (role) => role.skinList,
    // `showSkills` is linked as well, because it can hold an id that `skills` lacks, such as
    // 10031. `norAttack` is undefined for humans.
    skill: (role) => [...role.skills, ...role.showSkills, role.norAttack],
    item: (role) => role.expItemIds ?? [],
    shop: (role) => [role.shopId, role.storeId],
    fanLight: (role) => [role.fanLightId],
    pointLight: (role) => [role.pointLightId],
  }),
)
