/*
 * Keeps the red dot of one activity's icon in step with the player's data. Each of the four notes
 * listed leads to the same full recomputation in initView, so the class holds no state of its own.
 * A tap only opens the activity.
 */
import { ActivityId, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { activityRecord } from '#tables/activityRecord'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

const ALL_TAKEN = 3

/** Has a red dot if the event has unclaimed rewards, until the player opens its page. */
export class NewMapIcon extends BaseModuleIconMediator {
  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE, MainNotes.UPDATE_USER_ACTIVITY_INFO, MainNotes.UPDATE_USER_ACTIVITY_CUSTOM_DATA, MainNotes.ACTIVITY_TAB_CLICK]
  }

  override handleNotification(): void {
    this.initView()
  }

  override initView(): void {
    // While the activity has no record, the comparison is undefined against 3, so the dot shows
    // unless newMapDot is set.
    const hasNews = !MVCMgr.inputCacheProxy.newMapDot && activityRecord(ActivityId.NewMapEvent)?.reward !== ALL_TAKEN
    this.redDotType(hasNews ? RedDotType.EXCLAM : RedDotType.NONE)
  }

  override onIconClick(): void {
    ActivityMgr.openActivity(ActivityId.NewMapEvent)
  }
}
