/** The record that ends a player's battle. The screens that follow share the one object, and see what earlier ones wrote into it. */
import type { RoleType } from '#common/define/enums/roles'
import type { GameModeID } from '#common/define/enums/rooms'
import type { BATTLE_STATUS } from '#common/define/enums/server'

/** How a side or a player has fared. */
export enum BattleResult {
  WON = 1,
  LOST = 2,
  FLED = 5,
  CALLED_OFF = 7,
}

export interface SettlementDrops {
  winExp?: number
  /** Extra experience of a card that counts games, and of one that lasts for a time. */
  douCntExp?: number
  douTimeExp?: number
  totalExp?: number
  changeStarScore?: number
  /** For low credit; 1: no change of grade and no box, 2: no box. */
  notDropType?: number
  addMoney?: number
}

/** What the battle has changed for the receiver. Grades are total stars, and the score within the current star. */
export interface SettlementData {
  oldRoleLevel?: number
  oldExp?: number
  newRoleLevel?: number
  newExp?: number
  nowWeekExp?: number
  oldHumanStar?: number
  oldHumanStarScore?: number
  newHumanStar?: number
  newHumanStarScore?: number
  oldGhostStar?: number
  oldGhostStarScore?: number
  newGhostStar?: number
  newGhostStarScore?: number
  dropList?: SettlementDrops
}

export interface SettlementUser {
  /** The id of a bot contains "AI". */
  userID: string | number
  userName: string
  sex?: number
  /** Level of the role that was played. */
  level?: number
  roleID: number
  skinId: number
  avatar?: string
  headFrameID?: number
  backgroundFrameID?: number
  noble?: { level: number; setUp: number }
  useTitle?: { id: number; lv: number }
  /** The role type, or the team in battleground and hunting battles. */
  camp: number
  roleType: RoleType
  /** Anything but `WON` is a loss. */
  result: number
  /** 1 in play, 2 out. */
  status?: number
  overTime?: number
  fiveElemId?: number
  /** By row of the evaluation table. */
  evaluate?: Record<string, [count: number, score: number, shown?: number]>
  evaluateLevel?: string
  titleList?: { id: number; cnt?: number }[]
  /** Battleground and hunting: the final rank. */
  rankID?: number
  /** Battleground: how the player went out. */
  outType?: number
  /** Hunting. */
  roundScores?: { score: number; roleType: RoleType }[]
  /** 2: the player shows the level of free matches, else the ranked grade. */
  displayType?: number
  modeData?: Record<string, { humanStar?: number; ghostStar?: number }>
  aiLevel?: number
  combatLogLabel?: number
  mode?: GameModeID
  /** The key of the escape door that the player opened. */
  openEscapeDoor?: string | number
}

export interface IBattleSettlement {
  /** The frame that it closes. */
  frameId: number
  /** Only in a personal settlement: whom it is for. */
  settlementUserID?: string | number
  battleStatus: BATTLE_STATUS
  battleType: number
  /** Written by the battle link. */
  battleMode?: GameModeID
  /** By role type, never by team; empty in a personal settlement. */
  teamResult?: Partial<Record<RoleType, BattleResult>>
  /** Battleground: by team. */
  teamRank?: Record<string, number>
  /** The keys of the coffers in the order in which they became full. */
  completeSafes?: (string | number)[]
  videoID?: string | number
  videoIDUrl?: string
  /** How far achievements have advanced, by id. */
  achievementAddInfo?: Record<string, number>
  settlementData?: SettlementData
  /** By user id. */
  userData?: Record<string, SettlementUser>
  /** After a try-to-play battle: what was tried, for the way back to its page. */
  roleID?: number
  skinID?: number
}

/** What a screen after the battle is opened with; closing its module ends its entry of the settlement queue. */
export interface SettlementParams {
  data: IBattleSettlement
  delayCookie: number
  /** The game-over animation is the last screen and leaves the battle. */
  exitBattle?: boolean
}

export function isCalledOff({ teamResult }: IBattleSettlement): boolean {
  const results = Object.values(teamResult ?? {})
  return results.length >= 2 && results.every((result) => result === BattleResult.CALLED_OFF)
}
