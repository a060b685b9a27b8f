import type { NobleInfo } from '#models/vo/NobleInfo'

/** A gift, and who gave it. */
export interface ReceivedGift {
  rid: string
  giftID: number
  /** false: a special gift. */
  isComm: boolean
  isNew: boolean
  num: number
  /** What the player has done about it. */
  flag?: number
  userID: string
  userName: string
  sex: number
  avatar: string
  headFrameID: number
  memo?: { noble?: NobleInfo }
}

export interface ReceivedGifts {
  commList: ReceivedGift[]
  specialList: ReceivedGift[]
}

export type GiftChange = Pick<ReceivedGift, 'rid' | 'isComm'> & Partial<ReceivedGift>

/** A player of the rankings whom this one might follow. */
export interface RecommendFollowEntry {
  userID: string
  sex: number
  value: number
  /** Places by the id of their rank list. */
  ranks?: Record<string, number>
  userName?: string
  avatar?: string
  headFrameID?: number
  noble?: NobleInfo
  /** Added by the client: not of the player's sex, */
  opsex?: boolean
  /** among the upper seven tenths by `value`, */
  big?: boolean
  /** handed out already. */
  hasUsed?: boolean
}
