/** Records of the servers about battles, with the fields that the session reads. */
import type { BATTLE_STATUS, ClientBattleType, ScoketType } from '#common/define/Enums'
import { GameModeID } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Reply } from '#net/reply'

export interface BattleAddress {
  host: string
  port: string | number
  clientType?: ScoketType
  clientBattleType?: ClientBattleType
}

/** The two values that identify a row of the instance table. */
export interface BattleKind {
  mode: number
  battleType: number
}

export interface Participant {
  userID: string
  camp: number
}

export interface BattleData extends BattleKind {
  battleStatus: BATTLE_STATUS
  mapId?: number
  userList?: Participant[]
  audienceList?: Participant[]
  commentatorList?: Participant[]
  /** 1: the player returns to the battle. */
  reconnectType?: number
}

/** The players, for the loading screen. */
export interface LoadData {
  // biome-ignore lint/suspicious/noExplicitAny: the room model knows their fields
  usersInfo: any
}

export interface BattleReply extends Reply {
  battleData?: BattleData
  loadData?: LoadData
}

export enum RejoinAnswer {
  REJOIN = 1,
  DECLINE = 2,
}

const RATED_TYPES: readonly number[] = [TypeDefine.BATTLE_TYPE_NORMAL, TypeDefine.BATTLE_TYPE_NOVICEHUMAN, TypeDefine.BATTLE_TYPE_NOVICEGHOST]
const UNRATED_MODES: readonly number[] = [GameModeID.customRoom, GameModeID.hunting, GameModeID.battleground]

/** Whether players who leave the battle early lose credit. */
export function costsCredit({ mode, battleType }: BattleKind): boolean {
  return RATED_TYPES.includes(battleType) && !UNRATED_MODES.includes(mode)
}

/** Whether the reply means that the battle can't be entered: the server has refused it, or failed. */
export function isBattleGone({ code }: Reply): boolean {
  return code === 1 || code === 500
}
