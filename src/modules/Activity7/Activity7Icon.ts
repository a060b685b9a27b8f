import { RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

/** The daily tasks. Their progress is part of the player's record, not of the activity's. */
export class Activity7Icon extends BaseActivityIconMediator {
  override initView(): void {
    this.updateDot()
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE, MainNotes.UPDATE_USER_ACTIVITY_CUSTOM_DATA]
  }

  override handleNotification(): void {
    this.updateDot()
  }

  private updateDot(): void {
    this.redDotType(MVCMgr.activityProxy.isShowActivityTip(this.activityId) ? RedDotType.EXCLAM : RedDotType.NONE)
  }
}
