import { MVCMgr } from '#framework/MVCMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { GiftChatEntry } from '#models/vo/chat'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Code } from '#session/handlers/replies'

/** Red packets in the gift channel of the chat. */
export class RedPaperHandler extends BaseMyHandler {
  static readonly instance = new RedPaperHandler()
  protected override prefix = 'pubActivity.redPaperHandler.'

  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('msgAppearRedPaper', (packet) => this.appear(packet))
    this.m_pClientPomelo?.Broadcast('msgGrabRedPaper', (status) => MVCMgr.chatingProxy.updateGrabStatus(status))
  }

  /** A new login brings the day's packet again, also to a client that has kept it. */
  private appear(packet: GiftChatEntry): void {
    const { chatingProxy } = MVCMgr
    const isKnown = chatingProxy.giftDataList.some(({ paperID }) => String(paperID) === String(packet.paperID))
    if (isKnown) chatingProxy.updateGrabStatus(packet)
    else chatingProxy.updateRedPaper(packet)
  }

  /** A refusal isn't shown: the packet was empty already. */
  async grabRedPaper(paperID: number | string): Promise<Code> {
    const { code = 0, data } = await this.request('grabRedPaper', { paperID })
    if (!code && data?.tip) Toasts.show(data.tip)
    return code
  }
}
