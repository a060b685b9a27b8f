import { DISPLAY_TYPE } from '#common/define/enums/ranks'
import { CircleTipType } from '#common/define/enums/social'
import type { NobleInfo } from '#models/vo/NobleInfo'

/** What is known of other players, as far as lists show it. */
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

  get maxStar(): number {
    return Math.max(this.humanStar ?? 0, this.ghostStar ?? 0)
  }
}

export class FriendInfo extends BaseFriendInfo {
  isBlack = false
  isNew = false
}

/** Somebody who can be invited. */
export class InviteUser extends FriendInfo {}

export class SmallCircleMemberInfo extends BaseFriendInfo {
  circleID!: string | number
  createTime: number | undefined
  tipFlag = CircleTipType.tip

  /** Of the invitation to the circle. */
  get circleKey(): string {
    return `${this.circleID}-${this.userID}`
  }
}

/** A group of friends with a chat of its own. */
export class SmallCircleInfo {
  circleID!: string | number
  leaderUserID!: string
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

/** Somebody who likes the player. */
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

/** An invitation into a room. */
export interface InviteInfo {
  /** Who invites. */
  sendId: string
  userName: string
  avatar: string
  headFrameID: number
  noble?: NobleInfo
  humanStar: number
  displayType: DISPLAY_TYPE
  mode: number
  camp: number
  activityID?: number
  /** Added on arrival, ms. */
  recvTime: number
  isNew: boolean
}
