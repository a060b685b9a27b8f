import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Callback } from '#session/handlers/replies'
import { withRefusal } from '#session/handlers/replies'

export class SevenDaysLoginHandler extends BaseMyHandler {
  static readonly instance = new SevenDaysLoginHandler()
  protected override prefix = 'WispwoldArea.sevenDaysLoginHandler.'

  /** `flag`: the reward that was chosen, on a day that offers a choice. */
  getReward(day: number, flag?: number | null, callback?: Callback): void {
    this.sendClientRequest('getReward', flag ? { day, flag } : { day }, withRefusal(callback))
  }
}
