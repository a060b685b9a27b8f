import { CircleTipType, DISPLAY_TYPE } from '#common/define/Enums'
import type { ModeDataInfo } from '#models/vo/ModeDataInfo'
import type { NobleInfo } from '#models/vo/NobleInfo'

/** Data of other players that lists show. */
export class BaseFriendInfo {
  userID = ''
  uid = ''
  /** See `USER_SEX`. */
  sex = 0
  userName = ''
  /** See `USER_STATUS`. */
  status = 0
  charm = 0
  displayType = DISPLAY_TYPE.dan
  humanStar: number | undefined
  ghostStar: number | undefined
  avatar: string | undefined
  headFrameID: number | undefined
  noble: NobleInfo | undefined
  declare modeData?: Record<number, Partial<ModeDataInfo>>

  get maxStar(): number {
    return Math.max(this.humanStar ?? 0, this.ghostStar ?? 0)
  }
}

/** Another player as the friend server sends one: a follow, a fan, somebody on the black list. Times are in seconds. */
export interface FriendRecord {
  userID: string
  uid?: string
  userName?: string
  sex?: number
  avatar?: string
  noble?: NobleInfo
  headFrameID?: number
  chatFrameID?: number
  chatContentFrameID?: number
  humanStar?: number
  ghostStar?: number
  humanGameCnt?: number
  ghostGameCnt?: number
  humanWinCnt?: number
  ghostWinCnt?: number
  /** See `USER_STATUS`. */
  status?: number
  lastLogoutTime?: number
  /** Bits, see `FRIENDINDEX`. */
  friendIndex?: number
  /** Each follows the other. */
  isFriend?: boolean
  roomID?: number
  /** When the relation began. */
  createTime?: number
  combatID?: number
  creditScore?: number
  displayType?: DISPLAY_TYPE
  modeData?: Record<number, Partial<ModeDataInfo>>
  /** Start of the player's present battle in ms, and the time from which it can be watched. */
  battleStartTime?: number
  battleWatchTime?: number
}

export interface RecommendRecord extends FriendRecord {
  targetId: string
  count: number
  time: number
}

/** A `FriendRecord` that the player keeps. */
export class FriendInfo extends BaseFriendInfo {
  isBlack = false
  isNew = false
  chatFrameID: number | undefined
  chatContentFrameID: number | undefined
  humanGameCnt: number | undefined
  ghostGameCnt: number | undefined
  humanWinCnt: number | undefined
  ghostWinCnt: number | undefined
  lastLogoutTime: number | undefined
  friendIndex: number | undefined
  isFriend: boolean | undefined
  roomID: number | undefined
  createTime: number | undefined
  /** `createTime` in whole days. */
  createDate: number | undefined
  combatID: number | undefined
  creditScore: number | undefined
}

/** A player who can be invited. */
export class InviteUser extends FriendInfo {}

export type CircleID = string | number

/** A member of a circle, an invitation to one (`userID` invites) or a line of its log, as the server sends them. */
export interface CircleMemberRecord extends FriendRecord {
  circleID: CircleID
  tipFlag?: CircleTipType
}

export interface CircleRecord {
  circleID: CircleID
  leaderUserID: string
  num?: number
  /** By user id. */
  users?: Record<string, CircleMemberRecord>
}

export class SmallCircleMemberInfo extends BaseFriendInfo {
  circleID!: CircleID
  createTime: number | undefined
  tipFlag = CircleTipType.tip
  declare lastLogoutTime?: number
  /** How active the member is. */
  declare actValue?: number

  /** The key of the invitation to the circle. */
  get circleKey(): string {
    return `${this.circleID}-${this.userID}`
  }
}

/** A group of friends with a chat of its own. */
export class SmallCircleInfo {
  circleID!: CircleID
  leaderUserID!: string
  /** Shown before "的小圈". */
  declare name?: string
  num: number | undefined
  /** By user id. */
  users: Record<string, SmallCircleMemberInfo> = {}

  get leaderUserInfo(): SmallCircleMemberInfo | undefined {
    return this.users[this.leaderUserID]
  }

  get userNum(): number {
    return Object.keys(this.users).length
  }

  /** The leader first. */
  getUserList(): SmallCircleMemberInfo[] {
    const leader = this.leaderUserInfo
    const others = Object.values(this.users).filter((user) => user !== leader)
    return leader ? [leader, ...others] : others
  }

  getMemberInfo(userID: string): SmallCircleMemberInfo | undefined {
    return this.users[userID]
  }

  leaveCircle(userID: string): void {
    delete this.users[userID]
  }
}

/** A player who likes this one. */
export class LikeUserInfo {
  displayType = DISPLAY_TYPE.dan
}

/** Another player's profile. */
export class UserDetails {
  /** s; -1: for ever. */
  gagEndTime = 0
  gagReason = ''
  sealEndTime = 0
  sealReason = ''
  displayType = DISPLAY_TYPE.dan
}

/** An invitation into a room, as it travels from one player to the other. */
export interface InviteRecord {
  /** User id of the player who invites. */
  sendId: string
  recvId: string
  userName: string
  sex: number
  avatar: string
  headFrameID: number
  noble?: NobleInfo
  humanStar: number
  ghostStar: number
  displayType: DISPLAY_TYPE
  roomID: number
  mode: number
  camp: number
  activityID?: number | null
  /** s; the same if the server repeats it after a lost connection. */
  createTime?: number
  /** Added on arrival, ms of the servers' clock face. */
  recvTime?: number
}

export interface InviteInfo extends InviteRecord {
  recvTime: number
  isNew: boolean
}
