/*
 * An icon defined by data alone: the base class gets its dot, click key and log id.
 */
import { LogId, RedDotId } from '#common/define/Enums'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

export class Activity33Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.Activity33, clickKey: 'Activity33Icon_click', log: LogId.Log_2048 }
}
