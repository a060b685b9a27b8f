/*
 * Decides when the entry to the improvement tasks is visible, and opens their page in the activity
 * centre on a tap. Visibility is computed only in update, so updateActivityData has to be called
 * when the activity, the stars or the factory record change; needFingerTip builds on the result.
 */
import { ActivityId, ActivityModuleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FeatureButton, starCount } from '#modules/HudMain/unopened/features/FeatureButton'
import { factoryRecord } from '#modules/HudMain/unopened/features/NewMapOpenBtn'
import { Activity20Config } from '#tables/readers/Activity20Config'

const FIRST_STARS = 6

/** Opens the tasks that help the player to improve. Shown after the reward of the factory map has been claimed. */
export class HudBeStrongerCom extends FeatureButton {
  updateActivityData(): void {
    this.update()
  }

  override needFingerTip(): boolean {
    return this.visible && Activity20Config.inst.canReward()
  }

  protected update(): void {
    const isRunning = !MVCMgr.activityProxy.isActivityExpired(ActivityId.BeStronger, false) && !Activity20Config.inst.finishAllTask()
    // With 5 stars the button is hidden, with 6 it can show. A missing factory record gives
    // undefined, which is not 1, and hides it too.
    this.visible = isRunning && starCount() >= FIRST_STARS && factoryRecord()?.reward === 1
  }

  protected onFeature(): void {
    ModuleMgr.openModule(UIDefine.ActivityCenter, false, { moduleType: ActivityModuleType.ACTIVITY_CENTER, gotoPage: ActivityId.BeStronger })
  }
}
