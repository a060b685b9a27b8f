/*
 * Supplies the inherited icon with its red dot, click key and log id.
 */
import { LogId, RedDotId } from '#common/define/Enums'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

export class Activity22Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.AdvancedGift, clickKey: 'Activity22Icon_click', log: LogId.Log_2042 }
}
