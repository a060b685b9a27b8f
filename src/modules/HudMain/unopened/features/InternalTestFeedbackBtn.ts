/*
 * Shows a button while the feedback activity is open and its record has a time but no flag, and
 * opens the activity's window on a tap.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FeatureButton } from '#modules/HudMain/unopened/features/FeatureButton'
import { activityRecord } from '#tables/activityRecord'
import { ACTIVITY_OPEN, ActivityConfig } from '#tables/readers/ActivityConfig'

/** The reward for those who took part in the closed test, until it is taken. */
export class InternalTestFeedbackBtn extends FeatureButton {
  updateActivityData(): void {
    this.update()
  }

  protected update(): void {
    const record = activityRecord(ActivityId.TestFeedback)
    // A missing record or a time of 0 keeps the button hidden, and a flag other than 0 hides it
    // again.
    this.visible = ActivityConfig.inst.getTypeData(ActivityId.TestFeedback, false)?.IsOpen === ACTIVITY_OPEN && !!record?.time && !record.flag
  }

  protected onFeature(): void {
    ModuleMgr.openModule(UIDefine.Activity28)
  }
}
