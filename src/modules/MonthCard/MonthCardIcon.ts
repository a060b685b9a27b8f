import { LogId, RedDotId, RedDotType } from '#common/define/Enums'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { CMD } from '#net/CMD'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

/** Always there. A tap only opens the cards, whose page tells the server that the player has seen them. */
export class MonthCardIcon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.MonthCard }

  override onIconClick(): void {
    ActivityMgr.openActivity(this.activityId)
    this.redDotType(RedDotType.NONE)
    CMD.instance.operlog(LogId.Log_2038)
  }
}
