import { ByteTool } from '#common/ByteTool'
import { FrameType, GuideSeqType, ItemId, RoleType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { avatarOf } from '#content/tables/rows/avatar'
import { OWNED_FOR_EVER } from '#models/vo/userRecords'
import type { Body } from '#server/answers'
import { miscOfNew } from '#server/items/entries'
import { rowOf, rows } from '#server/tables'

/** How many roles of each camp a new account owns. */
const STARTERS = { [RoleType.HUMAN]: 2, [RoleType.GHOST]: 1 }

/** Something of each sort to look at and try. */
const FIRST_ITEMS: readonly [id: number, amount: number][] = [
  [ItemId.EXP_CARD, 5],
  [ItemId.DOUBLE_EXP_COUNT, 1],
  [ItemId.RENAME_CARD, 1],
  [ItemId.BOX_TICKET, 2],
  [801, 3],
  [811, 3],
  [4001, 1],
  [4201, 1],
]

/** What begins anew each day. */
export function newDay(): Body {
  return { curOnlineTime: 0, frontDayIndex: '', feedBack: { dayCnt: 0 }, dayShareAd: {}, shopLimit: {} }
}

/** A plain account. It has finished both tutorials, so it begins in the lobby. */
export function newUserInfo(userID: string, uid: string, name: string, seconds: number): Body {
  const starters = ([RoleType.HUMAN, RoleType.GHOST] as const).flatMap((camp) =>
    rows('role')
      .filter((role) => role.type === camp && role.isShow)
      .slice(0, STARTERS[camp]),
  )
  const usualFrames = rows('frame').filter((frame) => frame.isDefault)
  const usualFrame = (type: FrameType) => usualFrames.find((frame) => frame.type === type)?.id
  const [box] = rows('box')
  return {
    userID,
    uid,
    userName: name || `灯客${userID.slice(-4)}`,
    avatar: avatarOf(10101),
    sex: 0,
    accountID: 0,
    isWhite: 0,
    token: '',
    TencentToken: '',
    headFrameID: usualFrame(FrameType.Head),
    chatFrameID: usualFrame(FrameType.Chat),
    chatContentFrameID: usualFrame(FrameType.ChatColor),
    raceFrameID: usualFrame(FrameType.Barrage),
    displayType: 1,
    money: 10_000,
    smoney: 1_000,
    emoney: 100,
    firstLoginTime: seconds,
    loginTime: 0,
    totalLoginDay: 0,
    guideSeqType: GuideSeqType.HumanFirst,
    guide: { id: TypeDefine.GuideEnd, isOver: true },
    guideG: { id: TypeDefine.GuideEnd, isOver: true },
    ...withRoles(starters.map(newRole)),
    packData: FIRST_ITEMS.map(([id, amount], i) => newItem(i + 1, id, amount)),
    modeData: {},
    achievement: { level: 0, bonusInfo: { bonus: 0, bonusLevel: 0 }, ach: {}, newly: {} },
    townWiki: { flag: 0, index: 0 },
    haveCustomize: {},
    useCustomize: {},
    noble: { level: 0, setUp: 0 },
    boxList: { 1: { id: box.id, pos: 1, cd: box.cd, cTime: seconds } },
    frames: Object.fromEntries(usualFrames.map(({ id }) => [id, { forever: 1 }])),
    titles: {},
    credit: { escapeCnt: 0 },
    newEmail: 1,
    redIndex: '',
    // Marks the first day's greetings as seen, because their popups would come before every new lobby.
    frontIndex: ByteTool.setBytesBit('', FrontIndexDefine.landingTomorrowRule + 1, 1),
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
    ...newDay(),
  }
}

type RoleRow = ReturnType<typeof rows<'role'>>[number]

function firstSkin(role: RoleRow): number | undefined {
  return (role.skinList as number[] | undefined)?.[0]
}

/** The fields of an account that owns these roles; of each camp the first is in use. */
export function withRoles(roles: readonly Body[]): Body {
  const useRole: Body = {}
  const campMaxRoleLevel: Record<number, number> = {}
  for (const { id, level } of roles) {
    const row = rowOf('role', id)!
    const camp = Number(row.type)
    useRole[camp] ??= { roleID: id, skinID: firstSkin(row) }
    useRole.last ??= useRole[camp]
    campMaxRoleLevel[camp] = Math.max(campMaxRoleLevel[camp] ?? 0, level)
  }
  const roleData = Object.fromEntries(roles.map((role) => [role.id, role]))
  return { roleData, useRole, campMaxRoleLevel, maxRoleLevel: Math.max(...Object.values(campMaxRoleLevel)) }
}

/** `roles`: those that a piece of equipment may gain entries for, when the player has chosen them. */
export function newItem(rid: number, id: number, amount: number, roles?: readonly number[]): Body {
  const misc = miscOfNew(id, rid, roles)
  return { rid: String(rid), id, amount, amountChange: 0, endTime: 0, ...(misc && { misc }) }
}

export function ownedForEver(id: number): Body {
  return { id, day: OWNED_FOR_EVER, endTime: 0, forever: 1 }
}

/** A role that is owned for ever, with its first skin. */
export function newRole(role: RoleRow): Body {
  const skin = firstSkin(role)
  return {
    id: role.id,
    level: 1,
    exp: 0,
    canUse: 1,
    day: OWNED_FOR_EVER,
    endTime: 0,
    skins: skin ? { [skin]: ownedForEver(skin) } : {},
    equipList: {},
    equipsValue: 0,
    weekExp: 0,
    gameCnt: 0,
    winCnt: 0,
  }
}
