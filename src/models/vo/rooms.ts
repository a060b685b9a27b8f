/** Team rooms as the matching server sends them. */
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'

/** All or some of a member's fields. */
export type MemberRecord = Partial<Omit<RoomMemberVo, 'itemRidList' | 'typeData' | 'muYanDay'>> & { userID: string }

/** What the creator of a room has attached to it; the server only passes it on. */
export interface RoomClientData {
  /** Starts matching as soon as the room is there. */
  matchUserId?: string
  /** The room was made for it; invitations and convene calls say so. */
  activityID?: number
}

/** What may change while a room exists. */
export interface RoomUpdate {
  roomStatus?: number
  /** Only for custom rooms. */
  mapID?: number
  /** The live battle that the spectators watch. */
  videoID?: number
  /** ms */
  battleStartTime?: number
  /** ms */
  roomStartGameTime?: number
}

/** Start and expected end of the matching, s. */
export interface MatchTimes {
  startMatchTime?: number
  endMatchTime?: number
}

export interface RoomInfo extends RoomUpdate, MatchTimes {
  roomID: number
  ownerUserID: string
  roomStatus: number
  /** The player's own. */
  camp: number
  mode?: number
  battleType?: number
  voiceID: string
  /** s */
  createTime: number
  clientData?: RoomClientData
  isHumanNewPlayerAIRoom: boolean
  userArr: MemberRecord[]
  audienceArr?: MemberRecord[]
  commentatorArr?: MemberRecord[]
}
