import { BaseHandler } from '#net/BaseHandler'
import type { Reply } from '#net/reply'

/** The shop whose stock changes at set times. Refusals are left to the callers to show. */
export class ShopBFHandler extends BaseHandler {
  static readonly instance = new ShopBFHandler()
  protected override prefix = 'WispwoldArea.shopBFHandler.'

  /** `pos`: its place in the stock. */
  buy(shopID: number, pos: number): Promise<Reply> {
    return this.sendClientRequest('buy', { shopID, pos })
  }

  /** Pays for a new stock with the shop's own material. */
  refresh(): Promise<Reply> {
    return this.sendClientRequest('refresh')
  }

  /** Fetches the new stock when its time has come. */
  refreshByTime(): Promise<Reply> {
    return this.sendClientRequest('refreshByTime')
  }
}
