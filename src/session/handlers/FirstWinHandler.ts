/*
 * Sends the requests around the first win of the day, for its page, the gift, the reward and an
 * advertisement. Replies and codes reach the caller through the shared helpers that show refusals.
 */
import { GlobalValue } from '#common/GlobalValue'
import { ObjUtil } from '#common/ObjUtil'
import { BaseHandler } from '#net/BaseHandler'
import type { Reply } from '#net/reply'
import type { Code } from '#session/handlers/replies'
import { codeShowingRefusal, replyShowingRefusal } from '#session/handlers/replies'
import { Advertisement } from '#tables/readers/ShareADConfig'

interface FirstWinPage extends Reply {
  /** Lines about who gave what to whom. */
  broList?: string[]
}

const PAGE_SAMPLE: FirstWinPage = { code: 0, broList: [''], errMsg: '' }

/** The first win of a day brings a reward, and a gift for a stranger. */
export class FirstWinHandler extends BaseHandler {
  static readonly instance = new FirstWinHandler()
  /**
   * Ends after the server's name, because the requests go to two handlers there,
   * `everydayFirstWinHandler` and `shareADHandler`.
   */
  protected override prefix = 'WispwoldArea.'

  async openUi(): Promise<FirstWinPage> {
    const reply = await this.sendShowingRefusal<FirstWinPage>('openUi')
    // Only a successful reply is compared with the sample, since a refusal need not bring
    // `broList`.
    if (!reply.code) ObjUtil.checkServerDataValid('openUi', reply, PAGE_SAMPLE)
    return reply
  }

  sendGift(itemID: number, leaveMessage: string): Promise<Reply> {
    // The function reads `isSend` when it is called, not when the request is made, so it sees
    // later changes. Without `dayFirstWin` it gives false.
    return this.sendShowingRefusal('sendGift', { itemID, leaveMessage }, () => !!GlobalValue.userInfo.dayFirstWin?.isSend)
  }

  getReward(): Promise<Reply> {
    return this.sendShowingRefusal('getReward', {}, () => !!GlobalValue.userInfo.dayFirstWin?.isReward)
  }

  watchADChange(): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('shareADHandler.watchShare', { id: Advertisement.OtherReceiver }))
  }

  private sendShowingRefusal<R extends Reply>(operation: string, body?: object, isDone?: () => boolean): Promise<R> {
    return replyShowingRefusal(this.sendClientRequest<R>(`everydayFirstWinHandler.${operation}`, body, isDone))
  }
}
