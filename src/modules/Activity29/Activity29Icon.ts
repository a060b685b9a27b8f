/*
 * Names the red dot and the click key for the activity's icon.
 */
import { RedDotId } from '#common/define/Enums'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

export class Activity29Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.Activity29, clickKey: 'Activity29Icon_click' }
}
