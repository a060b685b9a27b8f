/*
 * Supplies the inherited icon with its red dot and click key.
 */
import { RedDotId } from '#common/define/Enums'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

export class Activity19Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.WeekendGift, clickKey: 'Activity19Icon_click' }
}
