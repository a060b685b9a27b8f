/*
 * Shows its button while activity 28 is open and the player's record has a `time` but no `flag`,
 * and opens that activity's screen on a tap. A missing config or record hides the button.
 */
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { FeatureButton } from '#modules/HudMain/features/FeatureButton'
import { ActivityConfig } from '#tables/readers/ActivityConfig'

const THANKS_ACTIVITY = 28

/** The reward for those who took part in the closed test, until it is taken. */
export class InternalTestFeedbackBtn extends FeatureButton {
  updateActivityData(): void {
    this.update()
  }

  protected update(): void {
    const record = ActivityMgr.getActivityData(THANKS_ACTIVITY)?.activityData
    this.visible = ActivityConfig.inst.getTypeData(THANKS_ACTIVITY, false)?.IsOpen === 1 && !!record?.time && !record.flag
  }

  protected onFeature(): void {
    ModuleMgr.openModule(UIDefine.Activity28)
  }
}
