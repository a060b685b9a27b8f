/** Records that the server keeps for a player's features, as far as the client reads them. Times are in seconds. */

/** 1 for yes, 0 for no. */
export type Flag = number

/** The `day` of a role, skin or decoration that is owned for ever. */
export const OWNED_FOR_EVER = -1

/** How long something is owned. */
interface Owned {
  forever?: Flag
  day?: number
  endTime?: number
  /** The player hasn't looked at it yet. */
  new?: Flag
}

export interface UsedRole {
  roleID: number
  skinID: number
}

export interface GuideRecord {
  id?: number | string
  isOver?: boolean
  roerID?: number | string
}

/** The places for boxes, as keys of the player's list. */
export const BOX_PLACES = [1, 2, 3, 4]
export const BOX_SLOTS = BOX_PLACES.length

/** A box in one of the slots. */
export interface BoxInfo {
  id: number
  pos?: number
  /** 0: can be opened. */
  cd: number
  /** When the box can be opened; missing until its unlocking has begun. */
  time?: number
  /** When the box was won. */
  cTime: number
}

export type OwnedFrameInfo = Owned
export type OwnedCustomizeInfo = Owned

export interface OwnedTitleInfo extends Owned {
  /** Added by the client. */
  id?: number
  lv: number
  exp?: number
  /** The hint at its new material has been seen. Kept by the client. */
  isReadMaterialTip?: boolean
}

export interface ExpiredTitleInfo {
  time: number
}

/** How many achievements a player shows to others. */
export const MAX_SHOWN_ACHIEVEMENTS = 4

export interface AchievementInfo {
  level: number
  bonusInfo?: { bonus: number; bonusLevel: number }
  /** By achievement id. `times`: when each level was reached. */
  ach: Record<number, { num: number; times?: number[] }>
  /** By achievement id: how much of the count came last. */
  newly?: Record<number, number>
  /** Ids of the achievements that the profile shows. */
  show?: number[]
  /** Within the level. */
  exp?: number
}

export interface GiftLog {
  /** Counts by gift id. */
  totalData?: Record<number, number>
}

export interface TaskDaily {
  actNum: number
  doing: Record<number, { num: number }>
  finish: number[]
}

export interface TaskCalling {
  flag?: Flag
  nums: number[]
  con: number[]
}

export interface AdvancedTest {
  finishTask: number[]
  waitAward: number[]
  index: number
}

export interface DayFirstWin {
  flag?: Flag
  isSend?: Flag
  isReward?: Flag
  giftInfo?: { userID: string; itemID: number; leaveMessage: string }
}

export interface ShopBF {
  goods?: { shopID: number; rate: number; itemID?: number; num: number }[]
  freshCnt?: number
  freshTime: number
}

export interface Treasure {
  luckyValue: number
  weekTimes: number
  /** Bits. */
  reward: number
  /** Discounts; `value` in tenths of the price. */
  dis?: Record<number, { time: number; value: number }>
}

export interface CreditChange {
  time: number
  change: number
  value: number
  type: number
}

/** Counts by kind of limit, then by goods. */
export type BuyCounts = Record<number, Record<number, number>>
