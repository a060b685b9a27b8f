/** Replies about other players, and their documented samples. null in a sample: any type. */
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { AchievementInfo } from '#models/vo/userRecords'
import type { Reply } from '#net/reply'

const foundUser = {
  uid: '',
  userID: null,
  userName: '',
  sex: 0,
  signature: '',
  totalGameCnt: 0,
  humanGameCnt: 0,
  ghostGameCnt: 0,
  humanWinCnt: 0,
  ghostWinCnt: 0,
  humanStar: 0,
  ghostStar: 0,
  followNum: 0,
  avatar: '',
  fansNum: 0,
  status: 0,
  headFrameID: 0,
  chatFrameID: 0,
  creditScore: 0,
  likeNum: 0,
  gagEndTime: 0,
  gagReason: '',
  sealEndTime: 0,
  sealReason: '',
  friendIndex: 0,
  noble: null,
}

const liker = {
  userID: null,
  userName: '',
  time: 0,
  sex: 0,
  avatar: '',
  headFrameID: 0,
  roleID: 0,
  ghostStar: 0,
  humanStar: 0,
  koCnt: 0,
  killCnt: 0,
  openSafeCnt: 0,
  cureCnt: 0,
  status: 0,
  lastLogoutTime: 0,
}

export const samples = {
  getUserDetails: { code: 0, userInfo: { ...foundUser, chatContentFrameID: 0, pid: 0, achievement: null }, errMsg: '' },
  getUserDetailsEx: { code: 0, tip: '', userInfos: [foundUser], errMsg: '' },
  getLikeUserInfos: { code: 0, info: [liker] },
}

export type FoundUser = Omit<typeof foundUser, 'userID' | 'noble'> & { userID: string; noble?: NobleInfo }

export type UserDetails = FoundUser & { chatContentFrameID: number; pid: number; achievement?: AchievementInfo }

export interface UserDetailsReply extends Reply {
  /** Use `userFoundIn`. */
  userInfo?: UserDetails
}

/** The code for a player who hides his details. His record is sent all the same, at least with his name and avatar. */
export const DETAILS_HIDDEN = 2

/** The record of the player, who may hide his details. undefined: the request has failed. */
export function userFoundIn({ code, userInfo }: UserDetailsReply): UserDetails | undefined {
  return !code || code === DETAILS_HIDDEN ? userInfo : undefined
}

export interface UserSearchReply extends Reply {
  userInfos?: FoundUser[]
  /** For an empty result. */
  tip?: string
}

/** A player who has liked this one after a battle, and this one's counts in that battle. */
export type Liker = Omit<typeof liker, 'userID'> & { userID: string; isNew?: boolean }

export interface LikeListReply extends Reply {
  info?: Liker[]
}

/** Order by `status`: free players first, offline ones last. */
const STATUS_RANKS = [5, 1, 3, 4, 2]

/** Marks the latest `newCount` entries as new and puts them first. The others are sorted by status. */
export function orderLikers(list: Liker[], newCount: number): void {
  if (newCount > 0) {
    list.sort((a, b) => b.time - a.time)
    for (const [index, one] of list.entries()) one.isNew = index < newCount
  }
  const rank = ({ status }: Liker) => STATUS_RANKS[status] ?? STATUS_RANKS[0]
  list.sort((a, b) => Number(!!b.isNew) - Number(!!a.isNew) || rank(a) - rank(b) || b.lastLogoutTime - a.lastLogoutTime)
}
