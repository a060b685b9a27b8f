/*
 * Gives `ActivityTipIcon` the red dot and the log id for this activity.
 */
import { LogId, RedDotId } from '#common/define/Enums'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

export class Activity8Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.NeiCeZhuanShu, log: LogId.Log_2035 }
}
