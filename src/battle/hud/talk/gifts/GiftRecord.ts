import type { Id } from '#battle/define/snapshot'

/** A gift that was sent in the battle's spectator room. */
export interface GiftRecord {
  sendUserID: Id
  sendName: string
  receiveUserID: Id
  giftId: number
  giftNum: number
  /** 1: the sender plays in this battle. */
  audienceType?: number
  /** True until the row has played its opening animation. */
  uiIsNew?: boolean
}
