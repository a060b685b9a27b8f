/** What the chat channels hold. */
import type { ChatContentType, ConveneShowType, DISPLAY_TYPE, ShareType, WORLD_CHAT_TYPE } from '#common/define/Enums'
import type { CircleID } from '#models/vo/friends'
import type { ModeDataInfo } from '#models/vo/ModeDataInfo'
import type { NobleInfo } from '#models/vo/NobleInfo'

/** How somebody looks in a chat. */
export interface Speaker {
  userID: string
  uid?: string
  userName: string
  sex?: number
  avatar?: string
  headFrameID?: number
  chatFrameID?: number
  chatContentFrameID?: number
  noble?: NobleInfo
  /** The ladder whose grades are shown. */
  displayType?: DISPLAY_TYPE
  modeData?: Record<number, Partial<ModeDataInfo>>
  humanStar?: number
  ghostStar?: number
}

/** A call to everybody to join a room. */
export interface ConveneCall {
  roomID: number
  mode: number
  battleType?: number
  camp: number
  /** Members now, and at most. */
  curNum: number
  totalNum: number
  activityID?: number | null
  /** Row of the lowest grade that may join, and the ladder that it is on. */
  minStarID: number
  minStarIDType?: DISPLAY_TYPE
  conveneShowType?: ConveneShowType
  /** The equipment score of the role that is shown; -1: not shown. */
  equipsValue?: number
  roleID?: number
  skinID?: number
  /** Titles that the sender has won in his last battle. */
  lastBattleTitles?: (number | { id: number })[]
}

/** Something that a player shows to everybody; which fields it has depends on its type. */
export interface ShareCard {
  shareType: ShareType
  titleID?: number
  titleLevel?: number
  achID?: number
  achLevel?: number
  achNum?: number
  roleID?: number
  roleLevel?: number
  skinID?: number
  /** Record ids by slot. */
  equipList?: Record<number, string>
  equipInfoList?: Record<number, object | undefined>
  equipsValue?: number
  activityID?: number | null
  actData?: { title: string; cnt: number }
}

/** What every line has that is sent to the world channel. */
export interface WorldLine {
  content: string
  chatType?: ChatContentType
  type?: WORLD_CHAT_TYPE
  noble?: NobleInfo
}

/** A line of any channel. */
export interface ChatMessage extends WorldLine, Partial<Speaker>, Partial<ConveneCall>, Partial<ShareCard> {
  /** When the server took it, s; lines that the client makes itself have none. */
  createTime?: number
  /** Only in private lines. */
  sendId?: string
  recvId?: string
  circleID?: CircleID
  /** By the game managers. 1: from the others, 2: from its sender too. */
  hide?: number
  /** For team calls: the room can't be joined any more. Set when joining it has failed. */
  expired?: boolean
  /** Only in lines about a friend's win streak. */
  misc?: IFriendWinningStreak
  /** Added on arrival, ms of the servers' clock face. */
  recvTime?: number
  isNew?: boolean
}

export interface PrivateMessage extends ChatMessage {
  sendId: string
  recvId: string
}

export interface CircleMessage extends ChatMessage {
  circleID: CircleID
}

export interface IFriendWinningStreak extends Speaker {
  status?: number
  camp: number
  /** Wins in a row. */
  cntStreak: number
  /** Came with the last list. */
  isNew?: boolean
  /** The player has congratulated. */
  zan?: boolean
  /** From when the friend's battle can be watched, s. */
  battleWatchTime?: number
}

/** A conversation with one other player. */
export interface PrivateChatEntry {
  userDetails: Speaker & { status?: number }
  /** The server holds lines that aren't in `record` yet. */
  hasOffLineMsg: boolean
  unreadNum: number
  /** The oldest first. */
  record: ChatMessage[]
}

export interface UnreadCount {
  sendId: string
  num: number
}

/** What somebody wrote while the player was away. */
export interface UnreadMessages {
  sender?: Speaker
  list?: { content: string; createTime: number }[]
}

type GiftParty = Speaker & { giftID: number; num: number }

/** A gift in the gift channel, with the red packet that it carries. */
export interface GiftChatEntry {
  sendData: GiftParty
  receiveData: GiftParty
  paperID: string | number
  /** Something is left in the packet. */
  canGrap: boolean
  /** s */
  createTime?: number
}
