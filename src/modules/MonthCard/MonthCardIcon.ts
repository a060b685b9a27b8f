import { LogId, RedDotId, RedDotType } from '#common/define/Enums'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { CMD } from '#net/CMD'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

/** The icon is always shown. A tap opens the cards; the server is notified by their page that the player has seen them. */
export class MonthCardIcon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.MonthCard }

  override onIconClick(): void {
    ActivityMgr.openActivity(this.activityId)
    this.redDotType(RedDotType.NONE)
    CMD.instance.operlog(LogId.Log_2038)
  }
}
