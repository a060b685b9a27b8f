/*
 * Decides when the activity's icon is shown and when a finger points at it. The notification and
 * both activity callbacks lead to `updateActivityData`, which works everything out anew from the
 * tables, the user info and the activity records, so the order in which they arrive doesn't
 * matter.
 */
import { ActivityId, ActivityModuleType, GameModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { activityRecord } from '#tables/activityRecord'
import { Activity20Config } from '#tables/readers/Activity20Config'
import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'
import { FingerTip } from '#widgets/marks/FingerTip'

const MIN_STARS = 7

/** For players who have taken the reward of the factory's opening. In place of a dot it has a finger. */
export class BeStrongerIcon extends BaseActivityIconMediator {
  override get listFieldInterests(): FieldInterests {
    // The factory's record is listed as well, because its `reward` decides whether the icon is
    // visible.
    return [ActivityId.FactoryMap, this.activityId]
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE]
  }

  override checkCreateSkin(): boolean {
    return !this.typeData.isExpired && !Activity20Config.inst.finishAllTask()
  }

  /**
   * These fields hold the unbound method, so they must be called on the icon itself. They are set
   * only after the base constructor has finished.
   */
  override handleNotification = this.updateActivityData
  override onSetEmptyActivityInfo = this.updateActivityData
  override onSetUserActivityInfo = this.updateActivityData

  updateActivityData(): void {
    const hasStars = GlobalValue.userInfo.getModeData(GameModeID.free).maxStar >= MIN_STARS
    // A best of 7 stars is enough, 6 is not. A missing factory record hides the icon.
    this.visible = this.checkCreateSkin() && hasStars && activityRecord(ActivityId.FactoryMap)?.reward === 1
    const fingerBox = this.icon?.findChild<FuiComponent>('fingerBox')
    if (!fingerBox) return
    fingerBox.visible = Activity20Config.inst.canReward()
    // Updates come repeatedly, so a finger is made only while the box is empty.
    if (fingerBox.visible && fingerBox.children.length === 0) FingerTip.create(fingerBox)
  }

  override onIconClick(): void {
    ModuleMgr.openModule(UIDefine.ActivityCenter, false, { moduleType: ActivityModuleType.ACTIVITY_CENTER, gotoPage: this.activityId })
  }
}
