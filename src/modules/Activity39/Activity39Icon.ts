/*
 * Runs an icon that leads to the rebate's page rather than to this activity's own, and that takes
 * itself away when the display rule isn't met.
 */
import { ActivityId, RedDotId, RedDotType } from '#common/define/Enums'
import { Log } from '#common/Log'
import { ActivityCenterDisplayRule } from '#models/activity/ActivityCenterDisplayRule'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

/** Opens the rebate's page. The display rule in this activity's row also refers to the rebate. */
export class Activity39Icon extends BaseActivityIconMediator {
  override checkCreateSkin(): boolean {
    const { displayRule, isExpired } = this.typeData
    const rebate = ActivityConfig.inst.getTypeData(ActivityId.Rebate, false)
    // Without a rule the icon stays, even after expiry. With one, this activity must not be
    // expired, the rebate must have a row, and that row must pass the rule.
    const isWanted = !displayRule || (!isExpired && !!rebate && ActivityCenterDisplayRule.passes(displayRule, rebate))
    if (!isWanted) this.removeIcon()
    return isWanted
  }

  override initView(): void {
    Log.i('Activity39Icon', 'initView')
    this.redDotId(RedDotId.Trailer)
    // The result isn't needed here; the call matters because it removes an unwanted icon.
    this.checkCreateSkin()
  }

  override onIconClick(): void {
    ActivityHandler.instance.clearNewActivityFlag(ActivityId.Rebate)
    ActivityMgr.openActivity(ActivityId.Rebate)
    this.redDotType(RedDotType.NONE)
  }
}
