import { MainNotes } from '#common/define/MainNotes'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import type { TimerId } from '#platform/engine/time'
import { now, timers } from '#platform/engine/time'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

const PERIOD = 15_000

/** Keeps `ServerTime` close to the servers' clock. */
export class ClockSync {
  private m_pServerTimeCookie: TimerId = 0

  constructor(private readonly session: ServerLogicMediator) {}

  start(): void {
    this.m_pServerTimeCookie ||= timers.every(() => this.syncServerTime(), PERIOD)
  }

  stop(): void {
    timers.clear(this.m_pServerTimeCookie)
    this.m_pServerTimeCookie = 0
  }

  syncServerTime(): void {
    const asked = now()
    this.session.m_pClientPomelo.Request('connector.playerHandler.getCurrentTime', (reply) => {
      if (!reply || reply.code) return
      // The answer has been on its way for half the time.
      ServerTime.instance.init(reply.time + Math.floor((now() - asked) / 2))
      MVCMgr.roleProxy.updateOutlineRole()
      this.session.sendNotification(MainNotes.UPDATE_SERVER_TIME)
    })
  }
}
