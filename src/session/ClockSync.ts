import { MainNotes } from '#common/define/MainNotes'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import type { TimerId } from '#platform/engine/time'
import { now, timers, wallNow } from '#platform/engine/time'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

const SYNC_INTERVAL_MS = 15_000
const CHECK_INTERVAL_MS = 1000
/** The device's clock differs by more from one check to the next only if it was set, or if the device has slept. */
const MAX_DRIFT_MS = 500

/** Keeps `ServerTime` close to the servers' clock. */
export class ClockSync {
  private m_pServerTimeCookie: TimerId = 0
  private checkTimer: TimerId = 0
  /** By how much the device's clock is ahead of the engine's, which nobody sets. */
  private lead = 0

  constructor(private readonly session: ServerLogicMediator) {}

  start(): void {
    this.m_pServerTimeCookie ||= timers.every(() => this.syncServerTime(), SYNC_INTERVAL_MS)
    this.lead = wallNow() - now()
    this.checkTimer ||= timers.every(() => this.checkDevice(), CHECK_INTERVAL_MS)
  }

  stop(): void {
    timers.clear(this.m_pServerTimeCookie)
    timers.clear(this.checkTimer)
    this.m_pServerTimeCookie = this.checkTimer = 0
  }

  /** `ServerTime` goes by the device's clock, so it is wrong when that was set. */
  private checkDevice(): void {
    const before = this.lead
    this.lead = wallNow() - now()
    if (Math.abs(this.lead - before) > MAX_DRIFT_MS) this.syncServerTime()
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
