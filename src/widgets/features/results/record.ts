/** What the screens after a battle read from its record. */
import type { EvaluateId } from '#common/define/Enums'
import { BattleTitleId, RoleType } from '#common/define/Enums'
import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { BattleResult } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe, isSameUser } from '#common/users'
import { BattleTitleConfig } from '#tables/readers/BattleTitleConfig'

export const MVP_TITLES = [BattleTitleId.HUMAN_MVP, BattleTitleId.GHOST_MVP]

export const isBattleground = ({ battleType }: IBattleSettlement) => battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND
export const isHunting = ({ battleType }: IBattleSettlement) => battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING
export const hasSideWon = ({ teamResult }: IBattleSettlement, side: RoleType) => teamResult?.[side] === BattleResult.WON
export const isHuman = ({ roleType }: SettlementUser) => roleType === RoleType.HUMAN

/** In the order of the record's keys: players by their number, then bots. Where players are equal, this order decides. */
export function usersOf({ userData }: IBattleSettlement): SettlementUser[] {
  return Object.values(userData ?? {})
}

export function ownEntry(record: IBattleSettlement): SettlementUser | undefined {
  return usersOf(record).find(({ userID }) => isMe(userID))
}

/** The entry of the player whom a spectator has followed, else the own one. */
export function viewedEntry(record: IBattleSettlement): SettlementUser | undefined {
  const viewed = GlobalValue.watchUserId || GlobalValue.userInfo.userID
  return usersOf(record).find(({ userID }) => isSameUser(userID, viewed))
}

/** The viewed player's team in a battleground; its rank is 0 while it has none. */
export function viewedTeam(record: IBattleSettlement): { members: SettlementUser[]; rank: number } {
  const camp = viewedEntry(record)?.camp ?? 0
  return { members: usersOf(record).filter((user) => !camp || user.camp === camp), rank: record.teamRank?.[camp] ?? 0 }
}

export function holdsTitle({ titleList }: SettlementUser, ...ids: number[]): boolean {
  return titleList?.some(({ id }) => ids.includes(id)) ?? false
}

/** The player himself if he holds one of the titles, else the first who does. */
export function firstWithTitle(record: IBattleSettlement, ...ids: number[]): SettlementUser | undefined {
  const holders = usersOf(record).filter((user) => holdsTitle(user, ...ids))
  return holders.find(({ userID }) => isMe(userID)) ?? holders[0]
}

/** Id of the most valuable title; 0 without any. */
export function bestTitleOf({ titleList }: SettlementUser): number {
  return BattleTitleConfig.inst.getMostValuableTitle(titleList)?.id ?? 0
}

export function countOf({ evaluate }: SettlementUser, id: EvaluateId): number {
  return evaluate?.[id]?.[0] ?? 0
}

export function totalScoreOf({ evaluate }: { evaluate?: Record<string, readonly (number | undefined)[]> }): number {
  return Object.values(evaluate ?? {}).reduce((sum, counts) => sum + (counts?.[1] ?? 0), 0)
}

export function roundsTotalOf({ roundScores = [] }: SettlementUser): number {
  return roundScores.reduce((sum, { score }) => sum + score, 0)
}
