import { LogId, RedDotId, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { CMD } from '#net/CMD'
import type { Notification } from '#platform/notify/Notification'
import { BaseActivityCenterIcon } from '#widgets/icons/BaseActivityCenterIcon'

/** Its dot only tells of what is new since the player last looked into the center. */
export class ActivityCenterIcon extends BaseActivityCenterIcon {
  override initView(): void {
    this.redDotId(RedDotId.ActivityCenter)
    super.initView()
  }

  override listNotificationInterests(): string[] {
    return [...super.listNotificationInterests(), MainNotes.ACTIVITY_CENTER_CLOSED]
  }

  checkRedDotTip(note?: Notification): void {
    if (MVCMgr.activityProxy.activityCenterIsOnTop || note?.name === MainNotes.ACTIVITY_CENTER_CLOSED) {
      this.cleanRed()
      return
    }
    const dots = this.withDots(note)
    const source = this.sourceOfNews(dots, note)
    if (!source) {
      // Not counted afresh: a dot that this notification doesn't concern would be marked before its own notification tells of it.
      this.markAsSeen(dots)
      return
    }
    Log.d(this.getMediatorName(), source)
    this.redDotType(RedDotType.EXCLAM)
  }

  /** Marks everything that has a dot now as seen. */
  cleanRed(): void {
    this.markAsSeen(this.withDots())
  }

  override onIconClick(): void {
    super.onIconClick()
    CMD.instance.operlog(LogId.Log_2011)
    this.cleanRed()
  }

  private markAsSeen(dots: readonly number[]): void {
    MVCMgr.inputCacheProxy.activityRed = Object.fromEntries(dots.map((id) => [id, true]))
    this.redDotType(RedDotType.NONE)
  }

  private sourceOfNews(dots: readonly number[], note?: Notification): string | undefined {
    if (note?.name === MainNotes.ANNOUNCEMENT_DATA_UPDATE && MVCMgr.activityProxy.isShowAnnouncementTip) return '红点来自 公告'
    const unseen = dots.find((id) => !MVCMgr.inputCacheProxy.activityRed[id])
    return unseen ? `红点来自 活动${unseen}` : undefined
  }

  private withDots(note?: Notification): number[] {
    const { activityProxy } = MVCMgr
    const listed = activityProxy.getAllActivityInCenter(this.activityModuleType).map((row) => row.id)
    return listed.filter((id) => activityProxy.isShowActivityTip(id, note))
  }
}
