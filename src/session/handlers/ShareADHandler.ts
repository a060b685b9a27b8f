import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Callback } from '#session/handlers/replies'
import { withMessage } from '#session/handlers/replies'

/** Rewards for sharing and for watching an advertisement; `id` is a row of the table "shareAD". */
export class ShareADHandler extends BaseMyHandler {
  static readonly instance = new ShareADHandler()
  protected override prefix = 'WispwoldArea.shareADHandler.'

  /** The socket sends this again after a reconnect, because an advertisement puts the app into the background. */
  watchShare(id: number, extra?: object | null, callback?: Callback): void {
    this.sendClientRequest('watchShare', { id, ...extra }, withMessage(callback))
  }

  getReward(id: number, callback?: Callback): void {
    this.sendClientRequest('getReward', { id }, withMessage(callback))
  }
}
