/** The data that loading screens get. */
import { GlobalValue } from '#common/GlobalValue'
import { isMe, isSameUser } from '#common/users'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { BattleData } from '#session/battle/battleRecords'

type Looks = 'avatar' | 'headFrameID' | 'backgroundFrameID' | 'emakiFrameID' | 'noble' | 'useTitle' | 'displayType' | 'humanStar' | 'ghostStar' | 'aiLevel'

/** A player of the battle, or a member of the room while the match is still being made. */
export interface LoadUser extends Pick<RoomMemberVo, 'userID' | 'userName' | 'roleID' | 'skinID'>, Partial<Pick<RoomMemberVo, Looks>> {
  camp?: number
  teamID?: number
  roomID?: number
  /** The player's seat within his camp, from 1. */
  showPos?: number
  /** By display type. */
  modeData?: Record<number, { humanStar?: number } | undefined>
}

export interface LoadProgress {
  userID: string
  progress: number
}

export interface NamedProgress extends LoadProgress {
  userName: string
}

/** A battle that has begun without this client: after a reconnect, or in a record. */
export interface LoadInfo {
  battleData?: BattleData
  loadData?: { usersInfo?: LoadUser[] }
}

/** Without `loadType` a match is being made, and players and battle follow in pushes. */
export interface BattleLoadOpenParams {
  /** 1: with `loadInfo`; 2: with `usersInfo` and `battleData`. */
  loadType?: number
  loadInfo?: LoadInfo
  usersInfo?: LoadUser[]
  battleData?: BattleData
}

/** Sent by the seat of a computer player that has pretended to load for long enough. */
export const AI_LOAD_COMPLETE = 'AI_LOAD_COMPLETE'

declare module '#platform/notify/Notification' {
  interface NoteBodies {
    AI_LOAD_COMPLETE: NamedProgress
  }
}

/** The player, or the one whom he watches. */
export function viewerAmong(users: readonly LoadUser[]): LoadUser | undefined {
  return users.find((user) => (GlobalValue.isAudience ? isSameUser(user.userID, GlobalValue.watchUserId) : isMe(user.userID)))
}
