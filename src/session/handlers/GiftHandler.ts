import { MVCMgr } from '#framework/MVCMgr'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Reply } from '#net/reply'
import { showMessage } from '#net/reply'
import type { Callback } from '#session/handlers/replies'
import { passReply, withMessage } from '#session/handlers/replies'

/** Gifts between players. */
export class GiftHandler extends BaseMyHandler {
  static readonly instance = new GiftHandler()
  protected override prefix = 'WispwoldArea.giftHandler.'

  protected override initBroadcast(): void {
    // Ignored, because "msgSendGiftUpdate" contains everything that is shown.
    this.m_pClientPomelo?.Broadcast('msgSendGift', () => {})
    this.m_pClientPomelo?.Broadcast('msgUpdateGiftReceive', ({ changeInfo }) => MVCMgr.giftProxy.updateGiftReceive(changeInfo))
    this.m_pClientPomelo?.Broadcast('msgNewGiftReceive', (gift) => MVCMgr.giftProxy.newGiftReceive(gift))
  }

  /** `rid` and `returnGiftID`: the received gift for which this one is sent in return. */
  sendGift(
    giftID: number,
    receiveUserID: string,
    num: number,
    type: number | undefined,
    rid?: string | null,
    returnGiftID?: number | null,
    callback?: Callback,
  ): void {
    this.sendClientRequest('sendGift', { giftID, receiveUserID, num, type, ...(rid ? { rid, returnGiftID } : {}) }, withMessage(callback))
  }

  /** Clears the marks "new" at once, also if the server refuses. */
  clearReceiveNew(giftID: number): void {
    MVCMgr.giftProxy.clearReceiveNew(giftID)
    this.sendClientRequest('clearReceiveNew', { giftID }, withMessage())
  }

  /** Clears the flag `RECEIVE_GIFT`. */
  clearReceiveByte(): void {
    this.sendClientRequest('clearReceiveByte', null, withMessage())
  }

  getAllReceiveList(callback?: Callback): void {
    this.sendClientRequest('getAllReceiveList', null, (reply) => {
      showMessage(reply)
      if (!reply.code) MVCMgr.giftProxy.setReceiveList(reply.data)
      passReply(callback, reply)
    })
  }

  /** `data` of the reply: players of the rank lists whom the player might follow. */
  async getRankRecommendFollow(): Promise<Reply> {
    const reply = await this.request('getRankRecommendFollow')
    showMessage(reply)
    if (!reply.code) MVCMgr.giftProxy.setRankRecommendFollow(reply.data)
    return reply
  }
}
