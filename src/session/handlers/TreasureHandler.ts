import { MoneyType } from '#common/define/Enums'
import { BaseHandler } from '#net/BaseHandler'
import type { Reply } from '#net/reply'
import { replyShowingRefusal } from '#session/handlers/replies'

/** The treasure lottery. */
export class TreasureHandler extends BaseHandler {
  static readonly instance = new TreasureHandler()
  protected override prefix = 'WispwoldArea.treasureHandler.'

  /** `id`: a row of its shop. A refusal is left to the caller to show. */
  buy(id: number, amount: number): Promise<Reply> {
    return this.sendClientRequest('buy', { id, amount, priceType: MoneyType.emoney })
  }

  /** `searchType` 1 draws once, 2 several times; `useType` 1 pays with star coins, 2 with a ticket. */
  luckDraw(searchType: 1 | 2, useType: 1 | 2): Promise<Reply & { bonusIDList?: number[] }> {
    return replyShowingRefusal(this.sendClientRequest('luckDraw', { searchType, useType }))
  }

  exchange(id: number): Promise<Reply> {
    return replyShowingRefusal(this.sendClientRequest('exchange', { id }))
  }

  /** The reward for this week's number of draws. */
  getReward(id: number): Promise<Reply> {
    return replyShowingRefusal(this.sendClientRequest('getReward', { id }))
  }

  oneKeyGetReward(): Promise<Reply> {
    return replyShowingRefusal(this.sendClientRequest('oneKeyGetReward'))
  }

  /** `arr` of the reply: what other players have drawn. */
  getBro(): Promise<Reply> {
    return replyShowingRefusal(this.sendClientRequest('getBro'))
  }
}
