import { GuideSeqType, RoleType } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { newUserFields } from '#server/handlers'
import { rows } from '#server/tables'

const FOREVER = -1
/** The steps at which both tutorials are over. */
const GUIDE_END = 1250

/** A fresh account that has both tutorials behind it and goes straight to the lobby. */
export function newUserInfo(userID: string, uid: string, name: string, seconds: number): Body {
  const starters = [RoleType.HUMAN, RoleType.GHOST].flatMap((camp) => rows('role').find((role) => role.type === camp) ?? [])
  const useRole = Object.fromEntries(starters.map((role) => [String(role.type), { roleID: role.id, skinID: firstSkin(role) }]))
  return {
    userID,
    uid,
    userName: name || `灯客${userID}`,
    avatar: '',
    sex: 0,
    accountID: 0,
    isWhite: 0,
    token: '',
    TencentToken: '',
    headFrameID: 1,
    chatFrameID: 1,
    chatContentFrameID: 1,
    raceFrameID: 1,
    displayType: 1,
    money: 10_000,
    smoney: 1_000,
    emoney: 100,
    firstLoginTime: seconds,
    loginTime: 0,
    totalLoginDay: 0,
    curOnlineTime: 0,
    guideSeqType: GuideSeqType.HumanFirst,
    guide: { id: GUIDE_END, isOver: true },
    guideG: { id: GUIDE_END, isOver: true },
    roleData: Object.fromEntries(starters.map((role) => [role.id, newRole(role)])),
    packData: [],
    modeData: {},
    achievement: { level: 0, bonusInfo: { bonus: 0, bonusLevel: 0 }, ach: {}, newly: {} },
    townWiki: { flag: 0, index: 0 },
    shopBF: { freshTime: 0 },
    haveCustomize: {},
    useCustomize: {},
    noble: { level: 0, setUp: 0 },
    boxList: {},
    frames: {},
    titles: {},
    treasure: { luckyValue: 0, weekTimes: 0, reward: 0 },
    feedBack: { dayCnt: 0 },
    credit: { escapeCnt: 0 },
    useRole: { ...useRole, last: useRole[String(RoleType.HUMAN)] },
    campMaxRoleLevel: { [RoleType.HUMAN]: 1, [RoleType.GHOST]: 1 },
    maxRoleLevel: 1,
    taskDaily: { actNum: 0, doing: {}, finish: [] },
    frontIndex: '',
    frontDayIndex: '',
    redIndex: '',
    // The first day's reward is taken, or its popup would greet every new player.
    sevenDaysFlag: 1,
    sevenDaysGet: 0,
    creditScore: 100,
    gagEndTime: 0,
    gmFunctionSwitch: {},
    inChina: 1,
    privilege: 0,
    isInBattle: false,
    battleServerPingInfo: [],
    newAIInviteTimes: 0,
    recNewAIInvite: 0,
    ...newUserFields(),
  }
}

type RoleRow = ReturnType<typeof rows<'role'>>[number]

function firstSkin(role: RoleRow): number | undefined {
  return (role.skinList as number[] | undefined)?.[0]
}

/** A role that is owned for ever, with its first skin. */
export function newRole(role: RoleRow): Body {
  const skin = firstSkin(role)
  return {
    id: role.id,
    level: 1,
    exp: 0,
    canUse: 1,
    day: FOREVER,
    endTime: 0,
    skins: skin ? { [skin]: { id: skin, day: FOREVER, endTime: 0, forever: 1 } } : {},
    equipList: {},
    equipsValue: 0,
    weekExp: 0,
    gameCnt: 0,
    winCnt: 0,
  }
}
