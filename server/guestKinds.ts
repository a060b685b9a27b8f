/** What a new account begins with, by the kind of guest that the server was started for. */

import { ByteTool } from '#common/ByteTool'
import { CustomizeType, DISPLAY_TYPE, GameModeID, GuideSeqType, ItemId, ItemSubType, PRIVILEGE, RoleType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { DAY_SECONDS } from '#common/durations'
import { earned, earnedEntries } from '#content/tables/customizations'
import { avatarOf } from '#content/tables/rows/avatar'
import type { Body } from '#server/answers'
import { isPiledUp } from '#server/belongings'
import { put, withEquipment } from '#server/items/seasonedBag'
import { newItem, newRole, ownedForEver, withRoles } from '#server/newPlayer'
import type { Player } from '#server/Player'
import { rowOf, rows } from '#server/tables'
import type { TableRow } from '#tables/tableColumns'

const GUEST_KINDS = ['seasoned', 'human', 'ghost', 'manager', 'plain'] as const
export type GuestKind = (typeof GUEST_KINDS)[number]

/** Accounts that have played for a month, with something to show in every feature. */
export function isSeasoned(kind: GuestKind): boolean {
  return kind === 'seasoned' || kind === 'manager'
}

export function guestKindOf(name: string | undefined): GuestKind {
  const kind = GUEST_KINDS.find((one) => one === (name || 'seasoned'))
  if (!kind) throw new Error(`There is no guest "${name}": WISPWOLD_GUEST takes ${GUEST_KINDS.join(', ')}.`)
  return kind
}

const HOUR = 3600
/** The guest's roles and their levels. All others are left for him to buy. */
const LEVELS = { 101: 30, 102: 12, 103: 50, 104: 8, 105: 20, 106: 5, 108: 1, 109: 15, 110: 3, 301: 25, 302: 10, 308: 1 }
const SECOND_SKIN = { role: 105, skin: 10502 }
const NOBLE_LEVEL = 3
/** The customization that can be made at once. */
const ENOUGH_PIECES = earned('hallwayFx')
/** Currencies that lie in the bag. */
const SAVINGS = [
  [ItemId.STAR, 300],
  [ItemId.STONE, 3],
  [ItemId.JING_CUI, 40],
]

/** Stars as human and as ghost, with the games that it took. */
export function modeRecord(humanStar: number, ghostStar: number): Body {
  const [humanGameCnt, ghostGameCnt] = [humanStar * 2, ghostStar * 2]
  const [humanWinCnt, ghostWinCnt] = [Math.floor(humanStar * 1.2), Math.floor(ghostStar * 1.2)]
  const games = humanGameCnt + ghostGameCnt
  return {
    humanStar,
    ghostStar,
    hisHumanHightStar: humanStar,
    hisGhostHightStar: ghostStar,
    humanStarScore: 40,
    ghostStarScore: 40,
    humanGameCnt,
    ghostGameCnt,
    totalGameCnt: games,
    humanWinCnt,
    ghostWinCnt,
    winCnt: humanWinCnt + ghostWinCnt,
    humanNomalCnt: humanGameCnt,
    ghostNomalCnt: ghostGameCnt,
    completeHumanCnt: humanGameCnt,
    completeGhostCnt: ghostGameCnt,
    completeGameCnt: games,
  }
}

export function nobleRecord(level: number): Body {
  return { level, hisLevel: level, exp: rowOf('nobleLevelUpExp', level)?.levelUpExp ?? 0, setUp: 0 }
}

function flags(indices: readonly number[]): string {
  return indices.reduce((text, index) => ByteTool.setBytesBit(text, index + 1, 1), '')
}

/** Items that only represent something else in lists of rewards, that exist only in battles, or that lead to nothing. */
const NOT_CARRIED: readonly unknown[] = [ItemSubType.Money, ItemSubType.SKIN, ItemSubType.Head, ItemSubType.BattleItem, ItemSubType.SkinPiece]
const OF_NO_USE: readonly unknown[] = [ItemId.GROW_UP_POINT, ItemId.ACT, earned('knockoutFx').materialId]

function isCarried({ id, subType }: Partial<TableRow<'item'>>): boolean {
  const shownFor = [...rows('box'), ...rows('frame')].map((row) => row.itemID).concat(rows('title').map((row) => row.itemId))
  const isPass = id === ItemId.ORDINARY_ADV_PASS_CHECK || id === ItemId.EXP_ADV_PASS_CHECK
  return (
    !NOT_CARRIED.includes(subType) &&
    !OF_NO_USE.includes(id) &&
    !SAVINGS.some(([one]) => one === id) &&
    !isPass &&
    !shownFor.includes(id) &&
    !earnedEntries.some((entry) => entry.itemId === id)
  )
}

/** A stack of everything that lies in a bag; of equipment the first level, if everybody can wear it, once to wear and twice to feed. */
function fullBag(): Body[] {
  const stacks = rows('item')
    .filter(isCarried)
    .flatMap((row) => {
      const { id = 0, divDesc, level } = row
      if (isPiledUp(row)) return [[id, id === ENOUGH_PIECES.materialId ? ENOUGH_PIECES.materialRequire : 5]]
      return !divDesc || level === 1 ? Array(row.owner ? 1 : 3).fill([id, 1]) : []
    })
  const bag: Body[] = []
  for (const [id, amount] of [...stacks, ...SAVINGS]) put(bag, id, amount)
  return bag
}

/** Filled with what everybody owns. */
function slotsOf(table: 'sticker' | 'sprayPaint'): Body {
  return Object.fromEntries(
    rows(table)
      .filter((row) => row.default)
      .map(({ id }, slot) => [slot, id]),
  )
}

function seasoned(seconds: number): Body {
  const roles = Object.entries(LEVELS).map(([id, level]): Body => ({ ...newRole(rowOf('role', Number(id))!), level, gameCnt: 24, winCnt: 14 }))
  Object.assign(roles.find(({ id }) => id === SECOND_SKIN.role)?.skins ?? {}, { [SECOND_SKIN.skin]: ownedForEver(SECOND_SKIN.skin) })
  const [wood, bronze, gold] = rows('box')
  const everyFlag = Array.from({ length: FrontIndexDefine.firstOpenSpecialLoad + 1 }, (_, i) => i)
  return {
    ...withRoles(roles),
    firstLoginTime: seconds - 30 * DAY_SECONDS,
    totalLoginDay: 7,
    // Seven rewards are taken: the eighth is the only greeting.
    sevenDaysFlag: 2 ** 7 - 1,
    frontIndex: flags(everyFlag),
    money: 200_000,
    smoney: 20_000,
    emoney: 20_000,
    modeData: { [GameModeID.free]: modeRecord(60, 45), [GameModeID.match5v1]: modeRecord(32, 20) },
    packData: withEquipment(fullBag(), roles),
    boxList: {
      1: { id: wood.id, pos: 1, cd: 0, cTime: seconds - DAY_SECONDS },
      2: { id: bronze.id, pos: 2, cd: bronze.cd, cTime: seconds - HOUR, time: seconds + 2 * HOUR },
      3: { id: gold.id, pos: 3, cd: gold.cd, cTime: seconds },
    },
    noble: nobleRecord(NOBLE_LEVEL),
    useCustomize: {
      [CustomizeType.sticker]: { [RoleType.HUMAN]: slotsOf('sticker'), [RoleType.GHOST]: slotsOf('sticker') },
      [CustomizeType.sprayPaint]: slotsOf('sprayPaint'),
    },
  }
}

/** The other camp's role comes with that camp's tutorial. */
function brandNew(guideSeqType: GuideSeqType, roleID: number): Body {
  const role = rowOf('role', roleID)!
  const notBegun = () => ({ id: 0, isOver: false })
  // The card lets him change the name that the server has given him.
  const packData = [newItem(1, ItemId.RENAME_CARD, 1)]
  const nothing = { money: 0, smoney: 0, emoney: 0, packData, boxList: {}, frontIndex: '', sevenDaysFlag: 0, displayType: DISPLAY_TYPE.free }
  return { ...withRoles([newRole(role)]), ...nothing, avatar: avatarOf(role.skinList[0]), guideSeqType, guide: notBegun(), guideG: notBegun() }
}

const kinds: Record<GuestKind, (seconds: number) => Body> = {
  plain: () => ({}),
  seasoned,
  manager: (seconds) => ({ ...seasoned(seconds), privilege: PRIVILEGE.G_MANAGE, frontIndex: '' }),
  human: () => brandNew(GuideSeqType.HumanFirst, 105),
  ghost: () => brandNew(GuideSeqType.GhostFirst, 308),
}

/** The fields in which an account of this kind differs from a plain one. */
export function fieldsOfKind(kind: GuestKind, seconds: number): Body {
  return kinds[kind](seconds)
}

const DAILY_NOTICES = [FrontIndexDefine.trailerIndex, FrontIndexDefine.activity38index, FrontIndexDefine.activity39index]

/** How many days the player has been here. */
export function visitsOf(player: Player): { days: number } {
  return player.part('visits', () => ({ days: 0 }))
}

/** The day's "not today" flags: none for the manager; all for the plain guest; for others one notice in turn on every third day, never on the first. */
export function quietNotices(kind: GuestKind, visit: number): string {
  if (kind === 'manager') return ''
  const shown = kind === 'plain' || visit === 0 || visit % 3 > 0 ? undefined : DAILY_NOTICES[(visit / 3) % DAILY_NOTICES.length]
  return flags(DAILY_NOTICES.filter((notice) => notice !== shown))
}
