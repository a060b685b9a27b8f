/*
 * Sends a gift code to the server and hands the reply to the caller through `withRefusal`.
 */
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Callback } from '#session/handlers/replies'
import { withRefusal } from '#session/handlers/replies'

/** Gift codes. */
export class ActivatyPrizeHandler extends BaseMyHandler {
  static readonly instance = new ActivatyPrizeHandler()
  protected override prefix = 'WispwoldArea.activatyPrizeHandler.'

  getActivatyPrize(cdkey: string, activatyName?: string | null, callback?: Callback): void {
    // An empty or null `activatyName` is left out of the body altogether.
    this.sendClientRequest('getActivatyPrize', activatyName ? { cdkey, activatyName } : { cdkey }, withRefusal(callback))
  }
}
