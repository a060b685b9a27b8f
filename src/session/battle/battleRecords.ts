/** What the servers say about a battle, as far as the session reads it. */
import type { BATTLE_STATUS, ClientBattleType, ScoketType } from '#common/define/Enums'
import type { Reply } from '#net/reply'

export interface BattleAddress {
  host: string
  port: string | number
  clientType?: ScoketType
  clientBattleType?: ClientBattleType
}

/** Together they name a row of the instance table. */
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
  userList?: Participant[]
  audienceList?: Participant[]
  commentatorList?: Participant[]
  /** 1: the client comes back to it. */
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

/** Refused, or the server has failed: either way the battle cannot be had. */
export function isLost({ code }: Reply): boolean {
  return code === 1 || code === 500
}
