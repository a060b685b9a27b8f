import { ActivityModuleType, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import type { Notification } from '#platform/notify/Notification'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

/** The icon of an activity center. It listens to all changes that can affect the red dot of one of its activities. */
export abstract class BaseActivityCenterIcon extends BaseModuleIconMediator {
  activityModuleType = ActivityModuleType.ACTIVITY_CENTER

  /** Called without a notification when the icon is created. */
  abstract checkRedDotTip(note?: Notification): void

  override initView(): void {
    this.checkRedDotTip()
  }

  override listNotificationInterests(): string[] {
    const own = [MainNotes.ANNOUNCEMENT_DATA_UPDATE, MainNotes.UPDATE_USER_ACTIVITY_INFO, MainNotes.UPDATE_USER_ACTIVITY_CUSTOM_DATA]
    return MVCMgr.activityProxy.concatActivityNotiInterests(own)
  }

  /** Steps of the tutorials are ignored, because they don't change red dots. */
  override handleNotification(note: Notification): void {
    const data = Object(note.body?.data)
    if (!('guide' in data || 'guideG' in data)) this.checkRedDotTip(note)
  }

  override onIconClick(): void {
    super.onIconClick()
    this.redDotType(RedDotType.NONE)
  }
}
