import { ActivityId, LogId } from '#common/define/Enums'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { FeatureButton, hasStarsBetween } from '#modules/HudMain/unopened/features/FeatureButton'
import { CMD } from '#net/CMD'
import { activityRecord } from '#tables/activityRecord'

/** `flag`: the map is open. `reward`: its reward is taken. */
export function factoryRecord() {
  return activityRecord(ActivityId.FactoryMap)
}

/** Tells which grade unlocks the factory map. After that it opens the window with the reward. */
export class NewMapOpenBtn extends FeatureButton {
  updateActivityData(): void {
    this.update()
  }

  override needFingerTip(): boolean {
    return this.visible && !!factoryRecord()?.flag
  }

  protected update(): void {
    this.visible = hasStarsBetween(11, 15) && factoryRecord()?.reward !== 1
  }

  protected onFeature(): void {
    CMD.instance.operlog(LogId.Log_2030)
    if (factoryRecord()?.flag) ActivityMgr.openActivity(ActivityId.FactoryMap)
    else Toasts.show('任意阵营达到白银2才能开启工厂地图')
  }
}
