import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Callback } from '#session/handlers/replies'
import { withRefusal } from '#session/handlers/replies'

/** Cards for a week, a month or a season; `channel` tells them apart. */
export class MonthAndWeekCardHandler extends BaseMyHandler {
  static readonly instance = new MonthAndWeekCardHandler()
  protected override prefix = 'WispwoldArea.monthAndWeeklyCardHandler.'

  protected override initBroadcast(): void {
    // Queued, because the card's screen then shows a popup, which has to wait for those of the payment.
    this.m_pClientPomelo?.Broadcast('msgOpenMonthOrWeekLyCard', (card) => {
      MVCMgr.delayProxy.addDelayHandler((cookie) => {
        MVCMgr.delayProxy.delDelayNotice(cookie)
        MVCMgr.facade.sendNotification(MainNotes.BUY_MONTH_WEEK_SUCC, card)
      })
    })
  }

  /** Takes today's reward. */
  cmdGetReward(channel: number, callback?: Callback): void {
    this.sendClientRequest('getReward', { channel }, withRefusal(callback))
  }
}
