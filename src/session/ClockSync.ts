import { MainNotes } from '#common/define/MainNotes'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import type { TimerId } from '#platform/engine/time'
import { now, timers } from '#platform/engine/time'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

const SYNC_INTERVAL_MS = 15_000

/** Keeps `ServerTime` close to the servers' clock. */
export class ClockSync {
  private m_pServerTimeCookie: TimerId = 0

  constructor(private readonly session: ServerLogicMediator) {}

  start(): void {
    this.m_pServerTimeCookie ||= timers.every(() => this.syncServerTime(), SYNC_INTERVAL_MS)
  }

  stop(): void {
    timers.clear(this.m_pServerTimeCookie)
    this.m_pServerTimeCookie = 0
  }

  syncServerTime(): void {
    const sentAt = now()
    this.session.m_pClientPomelo.Request('connector.playerHandler.getCurrentTime', (reply) => {
      if (!reply || reply.code) return
      // About half of the time has passed since the server sent its answer.
      ServerTime.instance.init(reply.time + Math.floor((now() - sentAt) / 2))
      MVCMgr.roleProxy.updateOutlineRole()
      this.session.sendNotification(MainNotes.UPDATE_SERVER_TIME)
    })
  }
}
