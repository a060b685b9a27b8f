import { MoneyType } from '#common/define/Enums'
import { BaseHandler } from '#net/BaseHandler'
import type { Reply } from '#net/reply'
import { replyOf } from '#session/handlers/replies'

/** The treasure lottery. */
export class TreasureHandler extends BaseHandler {
  static readonly instance = new TreasureHandler()
  protected override prefix = 'WispwoldArea.treasureHandler.'

  /** A row of its shop. A refusal is for the caller to show. */
  buy(id: number, amount: number): Promise<Reply> {
    return this.sendClientRequest('buy', { id, amount, priceType: MoneyType.emoney })
  }

  /** `searchType` 1 draws once, 2 several times; `useType` 1 pays with star coins, 2 with a ticket. */
  luckDraw(searchType: 1 | 2, useType: 1 | 2): Promise<Reply & { bonusIDList?: number[] }> {
    return replyOf(this.sendClientRequest('luckDraw', { searchType, useType }))
  }

  exchange(id: number): Promise<Reply> {
    return replyOf(this.sendClientRequest('exchange', { id }))
  }

  /** For the draws of this week. */
  getReward(id: number): Promise<Reply> {
    return replyOf(this.sendClientRequest('getReward', { id }))
  }

  oneKeyGetReward(): Promise<Reply> {
    return replyOf(this.sendClientRequest('oneKeyGetReward'))
  }

  /** `arr`: what others have drawn. */
  getBro(): Promise<Reply> {
    return replyOf(this.sendClientRequest('getBro'))
  }
}
