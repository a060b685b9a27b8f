import type { GiftRecord } from '#battle/hud/talk/gifts/GiftRecord'

const PLAYER = 1

/** A gift that was sent in a battle's spectator room. */
export class AudienceGiftInfo implements GiftRecord {
  sendUserID!: string
  sendName!: string
  receiveUserID!: string
  giftId!: number
  giftNum!: number
  audienceType: number | undefined

  /** The sender plays in the battle and doesn't only watch it. */
  get senderIsPlayer(): boolean {
    return this.audienceType === PLAYER
  }
}
